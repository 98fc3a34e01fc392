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

    private static readonly Line Nothing = new("", Kind.Sentence, Scene: null);
    private static readonly List<Line> waiting = [];

    /// <summary>The line that was begun last.</summary>
    private static Line spoken = Nothing;
    private static Func<bool> isSceneCovered = () => false;
    private static Routine? speech;

    static Narrator() => Statics.OnReset(() =>
    {
        waiting.Clear();
        spoken = Nothing;
        speech = null;
    });

    /// <summary>Is also true while other code plays a line in the voice group.</summary>
    public static bool IsSpeaking => HasMoreToSay || IsHeard;

    /// <summary>Whether other lines wait for the line that is being said.</summary>
    public static bool HasMoreToSay => waiting.Count > 0;

    private static AudioController.Group Group => AudioController.GetGroup(Audio.GroupName_Voice);
    private static bool IsHeard => Group.isPlaying;
    private static bool IsInstructing => waiting is [{ Kind: Kind.Instruction }, ..] || IsInstructionHeard;
    private static bool IsInstructionHeard => IsHeard && spoken.Kind == Kind.Instruction && spoken.Scene == Scenes.Active;

    /// <summary>Tells whether the current language has this line.</summary>
    public static bool Knows(string line) => Find(line) is not null;

    /// <summary>Whether the narrator is saying the first of these lines.</summary>
    public static bool HasBegun(params ReadOnlySpan<string> lines) => IsHeard && lines is [var first, ..] && first == spoken.Text;

    /// <summary>Whether the line is being said, or waits to be said.</summary>
    public static bool HasYetToSay(string line) => (IsHeard && spoken.Text == line) || waiting.Any(next => next.Text == line);

    /// <summary>
    /// Stops what is being said and says the lines at once. Only an instruction is heard to its end first. If the first line is being said
    /// already, the narrator goes on from there. Otherwise a child who taps quickly would only hear how the word begins, again and again.
    /// </summary>
    public static void Say(params ReadOnlySpan<string> lines)
    {
        var hasBegun = HasBegun(lines);
        if (hasBegun || IsInstructing) waiting.RemoveAll(line => line.Kind != Kind.Instruction);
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
        isSceneCovered = covered;
        Add([line], Kind.Instruction);
    }

    /// <summary>Says the lines after all lines that still wait. Reminders that still wait are dropped.</summary>
    public static void SayNext(params ReadOnlySpan<string> lines)
    {
        waiting.RemoveAll(line => line.Kind == Kind.Reminder);
        Add(lines, Kind.Sentence);
    }

    /// <summary>Says the lines after all lines that still wait, unless another sentence comes in their place until then.</summary>
    public static void Remind(params ReadOnlySpan<string> lines) => Add(lines, Kind.Reminder);

    /// <summary>
    /// Says what the child's last move has brought, such as a number or a name. The line being said is heard to its end, but remarks that
    /// still wait are dropped. If the first line of the remark is being said already, only the others follow. After a sentence that was
    /// broken off, a remark would sound like its end, and is left out.
    /// </summary>
    public static void Remark(params ReadOnlySpan<string> lines)
    {
        waiting.RemoveAll(line => line.Kind == Kind.Remark);
        var followsSpoken = !HasMoreToSay;
        if (followsSpoken && spoken.Kind == Kind.Fragment) return;
        var hasBegun = followsSpoken && !spoken.IsSentence && HasBegun(lines);
        Add(hasBegun ? lines[1..] : lines, Kind.Remark);
    }

    /// <summary>
    /// Counts aloud. Every number is said, even when the child is fast. If the child puts things back and counts them again, the same
    /// number may still wait to be said. This number and all lines after it are then dropped, and the number is added anew.
    /// </summary>
    public static void Count(string number)
    {
        var same = waiting.FindIndex(line => line.Kind == Kind.Number && line.Text == number);
        if (same >= 0) waiting.RemoveRange(same, waiting.Count - same);
        Add([number], Kind.Number);
    }

    /// <summary>
    /// Drops the sentences that a move has made untrue. If one of them is just being said, it is broken off, and all lines that wait are
    /// dropped. With <paramref name="onlyUnsaid"/>, a sentence that has begun is heard to its end, and nothing is dropped.
    /// </summary>
    public static void TakeBack(bool onlyUnsaid = false)
    {
        var hasBegun = IsHeard && spoken.MayBecomeUntrue;
        if (hasBegun && onlyUnsaid) return;
        waiting.RemoveAll(line => line.MayBecomeUntrue);
        if (hasBegun) BreakOff();
    }

    /// <summary>
    /// Takes back a question that the child has answered before hearing all of it. Whatever the narrator says before the question is heard
    /// to its end.
    /// </summary>
    public static void TakeBack(string[] question)
    {
        if (IsHeard && question.Contains(spoken.Text)) TakeBack();
        else waiting.RemoveAll(line => question.Contains(line.Text));
    }

    /// <summary>Drops a "try again" that still waits. After a right move, it would sound as if that move were wrong too.</summary>
    public static void TakeBackTryAgain() => waiting.RemoveAll(line => TryAgainLines.Contains(line.Text));

    /// <summary>Stops what is being said. A pause follows, so that the next sentence does not sound like its end.</summary>
    public static void BreakOff()
    {
        Hush();
        spoken = spoken with { Kind = Kind.Fragment };
    }

    public static void Hush()
    {
        waiting.Clear();
        Group.StopAll();
    }

    private static void Add(ReadOnlySpan<string> lines, Kind kind)
    {
        foreach (var line in lines) waiting.Add(new(line, kind, Scenes.Active));
        if (speech == null || speech.Done) speech = VnRoutineHelper.StartRoutine(SpeakInTurn());
    }

    /// <summary>
    /// Says the waiting lines. After the last line the routine runs on until the pause is over, because a new line may have to wait until
    /// then.
    /// </summary>
    private static IEnumerator SpeakInTurn()
    {
        var pauseLeft = 0f;
        while (IsSpeaking || pauseLeft > 0)
        {
            if (IsHeard) pauseLeft = Pause;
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
        if (IsHeard || waiting is not [var next, ..]) return false;
        if (next.Kind == Kind.Instruction && isSceneCovered()) return false;
        // A pause separates a sentence from anything else. Otherwise "please give me three" and "one" would sound like one sentence.
        var needsPause = next.IsSentence != spoken.IsSentence;
        return !needsPause || pauseLeft <= 0;
    }

    private static void SpeakNext()
    {
        var next = waiting[0];
        waiting.RemoveAt(0);
        if (next.Scene != Scenes.Active) return;
        spoken = next;
        var withoutColour = next.Text.Split('_')[0];
        var clip = Find(next.Text) ?? Find(withoutColour);
        Audio.PlaySound(clip, group_name: Audio.GroupName_Voice);
    }

    /// <summary>Returns null if there is no such line. The line is empty when a text like "_LETTERS/B" is cut at its first "_".</summary>
    private static AudioClip? Find(string line) => line == "" ? null : JW_SoundLoader.GetAudioclip($"{GameLanguage.Name}/{line}");

    /// <summary>Decides when a line is dropped or broken off.</summary>
    private enum Kind
    {
        /// <summary>A sentence that is heard to its end, unless the answer to a move breaks it off.</summary>
        Instruction,

        /// <summary>A sentence that is taken back when a move makes it untrue.</summary>
        Sentence,

        /// <summary>A sentence that gives way to any other sentence while it waits.</summary>
        Reminder,

        /// <summary>The name or number that a move has brought. It gives way to the next remark while it waits.</summary>
        Remark,

        /// <summary>A number that the child has counted. It is always said.</summary>
        Number,

        /// <summary>The beginning of a line that was broken off.</summary>
        Fragment,
    }

    private sealed record Line(string Text, Kind Kind, Scene? Scene)
    {
        public bool MayBecomeUntrue => Kind is Kind.Sentence or Kind.Reminder;
        public bool IsSentence => Kind == Kind.Instruction || MayBecomeUntrue;
    }
}
