namespace Kelvo.Sounds;

/// <summary>One speech sound, by the name that its voice gives it.</summary>
public sealed record Phone(string Name, bool IsVowel, double Seconds)
{
    public bool IsPause => Name == "pau";
}

/// <summary>
/// A text as Festival reads it, in a voice cut from recordings. Festival ignores wishes for pitch and pace, so Praat bends the sound.
/// </summary>
public sealed class Reading
{
    private const string Marked = "marked", Unmarked = "unmarked";

    private readonly Recipe line;
    private readonly Scratch scratch;

    public Reading(string text, Recipe line, Scratch scratch)
    {
        this.line = line;
        this.scratch = scratch;
        Programs.Run("festival", "-b", scratch.Write("read.scm", Script(text)));
        Phones = ReadPhones(Marked);
        if (Phones.All(phone => phone.IsPause)) throw new FormatException($"this voice cannot say \"{text}\"");
        if (!Consonants(Phones).SequenceEqual(Consonants(ReadPhones(Unmarked))))
            throw new FormatException($"without its stress mark, a word of \"{text}\" has other consonants: take the mark away");
        if (Phones is [.., { IsVowel: true }, { IsPause: true }]) EndLastVowel();
    }

    public Phone[] Phones { get; }

    /// <summary>The text in the line's pitch and melody, with the phones as long as given.</summary>
    public float[] Speak(Phone[] timed)
    {
        var pitch = line.Number("pitch", 0);
        var melody = line.Number("melody", 1);
        if (pitch != 0 || melody != 1 || !timed.SequenceEqual(Phones)) Bend(timed, pitch, melody);
        return Spoken();
    }

    private float[] Spoken()
    {
        Programs.Run("sox", "-R", "-v", "0.5", scratch["spoken.wav"], "-b", "16", "-c", "1", "-r", $"{OggFile.Rate}", scratch["even.wav"]);
        return WaveFile.Read(scratch["even.wav"]);
    }

    /// <summary>The recording of a last vowel may be half silence, which belongs to the pause.</summary>
    private void EndLastVowel()
    {
        var samples = Spoken();
        var faint = samples.Max(Math.Abs) / 10;
        var end = Phones[..^1].Sum(p => p.Seconds);
        var lastHeard = Array.FindLastIndex(samples, s => Math.Abs(s) > faint) / (double)OggFile.Rate;
        var silent = Math.Clamp(end - lastHeard, 0, Phones[^2].Seconds * 0.6);
        Phones[^2] = Phones[^2] with { Seconds = Phones[^2].Seconds - silent };
        Phones[^1] = Phones[^1] with { Seconds = Phones[^1].Seconds + silent };
    }

    /// <summary>
    /// Reads the text without its stress marks, too: a marked word is not looked up in the voice's dictionary, which alone knows that
    /// "того" is said with a "v".
    /// </summary>
    private string Script(string text)
    {
        var words = line.Lines.Select(word => word.Split(':')).Select(w => $"""(lex.add.entry '("{w[0]}" nn ((({w[1].Trim()}) 1))))""");
        return $"""
            (voice_{line.Options["voice"]}) {string.Concat(words)}
            {Read(text.Replace("+", ""), Unmarked)}
            {Read(text, Marked)}
            (utt.save.wave utt "{scratch["spoken.wav"]}" 'riff)
            """;
    }

    private string Read(string text, string phones) => $"""
        (set! utt (utt.synth (Utterance Text "{text.Replace("\\", "")}")))
        (set! out (fopen "{scratch[phones]}" "w"))
        (mapcar (lambda (s) (format out "%s %s %f\n" (item.name s) (item.feat s "ph_vc") (item.feat s "segment_duration")))
          (utt.relation.items utt 'Segment))
        (fclose out)
        """;

    private Phone[] ReadPhones(string file)
    {
        var rows = File.ReadAllLines(scratch[file]).Select(row => row.Split(' '));
        return [.. rows.Select(row => new Phone(row[0], row[1] == "+", double.Parse(row[2])))];
    }

    private static IEnumerable<string> Consonants(Phone[] phones) =>
        phones.Where(phone => !phone.IsVowel && !phone.IsPause).Select(phone => phone.Name);

    private void Bend(Phone[] timed, double pitch, double melody)
    {
        var points = new List<string>();
        var time = 0.0;
        foreach (var (read, wanted) in Phones.Zip(timed).Where(pair => pair.First.Seconds > 0))
        {
            var stretch = wanted.Seconds / read.Seconds;
            points.Add($"Add point: {time + 0.001:F4}, {stretch:F3}");
            time += read.Seconds;
            points.Add($"Add point: {time - 0.001:F4}, {stretch:F3}");
        }
        Programs.Run("praat_nogui", "--run", "--no-pref-files", scratch.Write("bend.praat", $"""
            random_initializeWithSeedUnsafelyButPredictably (1)
            Read from file: "spoken.wav"
            speech = To Manipulation: 0.01, 65, 350
            tones = Extract pitch tier
            mean = Get mean (points): 0, 0
            Formula: "mean * (self / mean) ^ {melody} * 2 ^ ({pitch} / 12)"
            plusObject: speech
            Replace pitch tier
            selectObject: speech
            Extract duration tier
            {string.Join('\n', points)}
            plusObject: speech
            Replace duration tier
            selectObject: speech
            Get resynthesis (overlap-add)
            Save as WAV file: "spoken.wav"
            """));
    }
}
