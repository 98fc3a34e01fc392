using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// The voice that speaks to the child, one line at a time. Lines are paths below the language's folder of the sounds: "CARROT", "3",
/// "_LETTERS/B". If "APPLE_GREEN" has no line of its own, "APPLE" is said. When the scene changes, lines that still wait are dropped.
/// </summary>
public static class Narrator
{
    public static readonly string[] PraiseLines =
        ["R_011", "R_022", "R_033", "R_044", "R_055", "R_066", "R_077", "R_088", "R_099", "R_100"];

    public static readonly string[] TryAgainLines = ["W_011", "W_022", "W_033", "W_044", "W_055", "W_066", "W_077", "W_088"];

    private const float Pause = 0.4f;

    private static readonly List<Line> waiting = [];

    /// <summary>The line that was begun last.</summary>
    private static string spoken = "";
    private static Routine? instruction, speech;
    private static bool lastWasSentence = true;

    /// <summary>A sentence was broken off, and no other has been said since.</summary>
    private static bool isBrokenOff;

    /// <summary>The next line waits for a pause, whatever was said before it.</summary>
    private static bool isPauseDue;

    static Narrator() => Statics.OnReset(() =>
    {
        Forget();
        speech = null;
        isPauseDue = false;
    });

    /// <summary>Is also true while other code plays a line in the voice group.</summary>
    public static bool IsSpeaking => waiting.Count > 0 || IsBusy;

    /// <summary>Whether other lines wait for the line that is being said.</summary>
    public static bool HasMoreToSay => waiting.Count > 0;

    private static AudioController.Group Group => AudioController.GetGroup(Audio.GroupName_Voice);
    private static bool IsHeard => Group.isPlaying;
    private static bool IsInstructing => instruction is { Done: false };
    private static bool IsBusy => IsHeard || IsInstructing;

    /// <summary>Tells whether the current language has this line.</summary>
    public static bool Knows(string line) => Find(line) is not null;

    /// <summary>Whether the narrator is saying the first of these lines.</summary>
    public static bool HasBegun(params ReadOnlySpan<string> lines) => IsHeard && lines is [var first, ..] && first == spoken;

    /// <summary>Whether the line is being said, or waits to be said.</summary>
    public static bool HasYetToSay(string line) => (IsHeard && spoken == line) || waiting.Any(next => next.Text == line);

    /// <summary>
    /// Stops what is being said and says the lines at once. Only an instruction is heard to its end first. If the first line is being said
    /// already, the narrator goes on from there. Otherwise a child who taps quickly would only hear how the word begins, again and again.
    /// </summary>
    public static void Say(params ReadOnlySpan<string> lines)
    {
        var hasBegun = HasBegun(lines);
        if (hasBegun || IsInstructing) waiting.Clear();
        else Hush();
        SayNext(hasBegun ? lines[1..] : lines);
    }

    /// <summary>
    /// Says what to do as soon as the child can see the scene, which is when <paramref name="covered"/> returns false. All other lines wait
    /// until the instruction has been said.
    /// </summary>
    public static void Instruct(string line, Func<bool> covered)
    {
        Hush();
        instruction = VnRoutineHelper.StartRoutine(SpeakWhenSeen(line, covered, Scenes.Active));
        // SpeakInTurn keeps a pause between the instruction and the next remark. So it must already run when the instruction ends.
        StartSpeech();
    }

    /// <summary>Says the lines after all lines that still wait. Reminders that still wait are dropped.</summary>
    public static void SayNext(params ReadOnlySpan<string> lines)
    {
        isBrokenOff = false;
        waiting.RemoveAll(line => line.Kind == Kind.Reminder);
        Add(lines, Kind.Sentence);
    }

    /// <summary>Says the lines after all lines that still wait, unless another sentence comes in their place until then.</summary>
    public static void Remind(params ReadOnlySpan<string> lines) => Add(lines, Kind.Reminder);

    /// <summary>
    /// Says what the child's last move has brought, such as a number or a name. The line being said is heard to its end, but remarks that
    /// still wait are dropped. If the first line of the remark is being said already, only the others follow. After
    /// <see cref="TakeBack"/>, a remark would sound like the end of the broken sentence. Remarks are therefore left out until the next
    /// sentence.
    /// </summary>
    public static void Remark(params ReadOnlySpan<string> lines)
    {
        if (isBrokenOff) return;
        waiting.RemoveAll(line => line.Kind == Kind.Remark);
        var hasBegun = !lastWasSentence && !HasMoreToSay && HasBegun(lines);
        Add(hasBegun ? lines[1..] : lines, Kind.Remark);
    }

    /// <summary>
    /// Counts aloud. Every number is said, even when the child is fast. If the child puts things back and counts them again, the same
    /// number may still wait to be said. This number and all lines after it are then dropped, and the number is added anew. After
    /// <see cref="TakeBack"/> has broken off a sentence, numbers are left out like remarks until the next sentence.
    /// </summary>
    public static void Count(string number)
    {
        if (isBrokenOff) return;
        var same = waiting.FindIndex(line => line.Kind == Kind.Number && line.Text == number);
        if (same >= 0) waiting.RemoveRange(same, waiting.Count - same);
        Add([number], Kind.Number);
    }

    /// <summary>Counts aloud without waiting for a sentence. The sentence is taken back, but every number is said.</summary>
    public static void CountAtOnce(string number)
    {
        TakeBack();
        isBrokenOff = false;
        // The number comes in place of the sentence, so no pause has to separate the two.
        if (!IsInstructing) lastWasSentence = false;
        Count(number);
    }

    /// <summary>
    /// Drops the sentences that a move has made untrue. If one of them is just being said, it is broken off, and all lines that wait are
    /// dropped. If an instruction, a remark or a number is being said, it is heard to its end.
    /// </summary>
    public static void TakeBack()
    {
        waiting.RemoveAll(line => line.IsSentence);
        if (!IsHeard || IsInstructing || !lastWasSentence) return;
        Hush();
        isBrokenOff = true;
    }

    /// <summary>Drops the sentences that a move has made untrue before the narrator has begun them.</summary>
    public static void TakeBackUnsaid()
    {
        var hasBegun = IsHeard && !IsInstructing && lastWasSentence;
        if (!hasBegun) waiting.RemoveAll(line => line.IsSentence);
    }

    /// <summary>
    /// Takes back a question that the child has answered before hearing all of it. Whatever the narrator says before the question is heard
    /// to its end.
    /// </summary>
    public static void TakeBack(params string[] question)
    {
        if (IsHeard && question.Contains(spoken)) TakeBack();
        else waiting.RemoveAll(line => question.Contains(line.Text));
    }

    /// <summary>Drops a "try again" that still waits. After a right move, it would sound as if that move were wrong too.</summary>
    public static void TakeBackTryAgain() => waiting.RemoveAll(line => TryAgainLines.Contains(line.Text));

    /// <summary>
    /// Stops what is being said. The next line comes after a pause, so that it does not sound like the end of the broken sentence.
    /// </summary>
    public static void Interrupt()
    {
        Hush();
        isPauseDue = true;
    }

    public static void Hush()
    {
        instruction?.Stop();
        Forget();
        Group.StopAll();
    }

    private static void Forget()
    {
        waiting.Clear();
        instruction = null;
        isBrokenOff = false;
    }

    private static void Add(ReadOnlySpan<string> lines, Kind kind)
    {
        foreach (var line in lines) waiting.Add(new(line, kind, Scenes.Active));
        StartSpeech();
    }

    private static void StartSpeech()
    {
        if (speech is not { Done: false }) speech = VnRoutineHelper.StartRoutine(SpeakInTurn());
    }

    private static IEnumerator SpeakWhenSeen(string line, Func<bool> covered, Scene? scene)
    {
        while (covered()) yield return null;
        lastWasSentence = true;
        if (scene == Scenes.Active) Speak(line);
        while (IsHeard && scene == Scenes.Active) yield return null;
    }

    /// <summary>
    /// Says the waiting lines. After the last line the routine runs on until the pause is over, because a new line may have to wait until
    /// then.
    /// </summary>
    private static IEnumerator SpeakInTurn()
    {
        var pauseLeft = 0f;
        while (waiting.Count > 0 || IsBusy || pauseLeft > 0)
        {
            if (IsBusy) pauseLeft = Pause;
            if (IsNextDue(pauseLeft))
            {
                SpeakNext();
                continue;
            }
            yield return null;
            pauseLeft -= Time.Delta;
        }
    }

    private static bool IsNextDue(float pauseLeft)
    {
        if (waiting.Count == 0 || IsBusy) return false;
        // A pause separates a sentence from a remark or a number. Otherwise "please give me three" and "one" would sound like one sentence.
        var needsPause = isPauseDue || waiting[0].IsSentence != lastWasSentence;
        return !needsPause || pauseLeft <= 0;
    }

    private static void SpeakNext()
    {
        var next = waiting[0];
        waiting.RemoveAt(0);
        isPauseDue = false;
        if (next.Scene != Scenes.Active) return;
        lastWasSentence = next.IsSentence;
        Speak(next.Text);
    }

    private static void Speak(string line)
    {
        spoken = line;
        var withoutColour = line.Split('_')[0];
        var clip = Find(line) ?? Find(withoutColour);
        Audio.PlaySound(clip, group_name: Audio.GroupName_Voice);
    }

    /// <summary>Returns null for an empty text. The text is empty when the name of a line begins with "_" and is cut there.</summary>
    private static AudioClip? Find(string line) => line == "" ? null : JW_SoundLoader.GetAudioclip($"{GameLanguage.Name}/{line}");

    private enum Kind { Sentence, Reminder, Remark, Number }

    private sealed record Line(string Text, Kind Kind, Scene? Scene)
    {
        public bool IsSentence => Kind is Kind.Sentence or Kind.Reminder;
    }
}
