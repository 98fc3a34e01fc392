namespace Kelvo.Engine;

/// <summary>
/// Mixes all sounds that play. Without an audio device nothing is heard, but every sound still ends after its usual time.
/// </summary>
internal static class SoundMix
{
    private static readonly List<Voice> Voices = [];

    static SoundMix() => Statics.OnReset(() => { lock (Voices) Voices.Clear(); });

    /// <summary>The audio device advances the sounds when this is true; otherwise the frame loop does.</summary>
    public static volatile bool HasDevice;

    /// <summary>While this is true all sounds stand still, for example during a full-screen ad.</summary>
    public static volatile bool Held;

    public static void Start(Voice voice, double position)
    {
        lock (Voices)
        {
            voice.Begin(position);
            if (!Voices.Contains(voice)) Voices.Add(voice);
        }
    }

    public static void Stop(Voice voice)
    {
        lock (Voices)
        {
            voice.Playing = false;
            Voices.Remove(voice);
        }
    }

    public static bool Plays(string clip)
    {
        lock (Voices) return Voices.Exists(v => v.ClipName == clip);
    }

    public static bool Plays(AudioClip clip)
    {
        lock (Voices) return Voices.Exists(v => v.Clip == clip);
    }

    public static void AddNamesTo(HashSet<string> clips)
    {
        lock (Voices)
        {
            foreach (var voice in Voices)
                if (voice.ClipName is { } name) clips.Add(name);
        }
    }

    public static void NextFrame()
    {
        if (HasDevice || Held) return;
        lock (Voices)
        {
            foreach (var voice in Voices) voice.Skip(Time.FrameLength);
            Voices.RemoveAll(static v => !v.Playing);
        }
    }

    /// <summary>Fills the buffer with samples for the left and the right side in turn.</summary>
    public static void Fill(Span<float> stereo, int rate)
    {
        stereo.Clear();
        if (Held) return;
        lock (Voices)
        {
            // The loop runs backwards because IsCovered compares a voice with earlier ones, which must not have moved on yet.
            for (var i = Voices.Count - 1; i >= 0; i--) Voices[i].Mix(stereo, rate, silent: IsCovered(i));
            Voices.RemoveAll(static v => !v.Playing);
        }
    }

    /// <summary>
    /// True when an earlier voice already makes the same sound. When many things appear together, their chimes would otherwise add up to a
    /// bang.
    /// </summary>
    private static bool IsCovered(int index)
    {
        for (var i = 0; i < index; i++)
            if (Voices[i].Covers(Voices[index])) return true;
        return false;
    }
}
