using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// The voice that speaks to the child, one line at a time. Lines are paths below the language's folder of the sounds: "CARROT", "3",
/// "_LETTERS/B". A food id is said without its colour. What has not been said when the scene changes is dropped.
/// A pause keeps remarks and sentences apart, or "please give me", "three" and "one" would be heard as one.
/// </summary>
public static class Narrator
{
    public static readonly string[] PraiseLines =
        ["R_011", "R_022", "R_033", "R_044", "R_055", "R_066", "R_077", "R_088", "R_099", "R_100"];

    public static readonly string[] TryAgainLines = ["W_011", "W_022", "W_033", "W_044", "W_055", "W_066", "W_077", "W_088"];

    private const float Pause = 0.4f;

    private static readonly List<Line> waiting = [];
    private static Routine? instruction, speech;
    private static bool lastWasRemark;

    /// <summary>A sentence was broken off, and no other has been said since.</summary>
    private static bool isBrokenOff;

    static Narrator() => Statics.OnReset(() =>
    {
        Forget();
        speech = null;
    });

    /// <summary>This also holds while somebody else's line is heard in the voice group.</summary>
    public static bool IsSpeaking => waiting.Count > 0 || IsBusy;

    private static AudioController.Group Group => AudioController.GetGroup(Audio.GroupName_Voice);
    private static bool IsHeard => Group.isPlaying;
    private static bool IsInstructing => instruction is { Done: false };
    private static bool IsBusy => IsHeard || IsInstructing;

    /// <summary>Says the lines at once and cuts short whatever is being said; only an instruction is heard to its end first.</summary>
    public static void Say(params ReadOnlySpan<string> lines)
    {
        if (IsInstructing) waiting.Clear();
        else Hush();
        SayNext(lines);
    }

    /// <summary>Says what to do as soon as the child can see the scene. All other lines wait for it.</summary>
    public static void Instruct(string line, Func<bool> covered)
    {
        Hush();
        instruction = VnRoutineHelper.StartRoutine(SpeakWhenSeen(line, covered, Scenes.Active));
    }

    /// <summary>Says the lines after all that is being said.</summary>
    public static void SayNext(params ReadOnlySpan<string> lines)
    {
        isBrokenOff = false;
        Add(lines, Kind.Sentence);
    }

    /// <summary>
    /// Says what the child's last move has brought, such as a number or a name. It cuts nothing short, but takes the place of remarks that
    /// still wait. After <see cref="TakeBack"/> it would seem to end the broken sentence, so remarks are left out until the next sentence.
    /// </summary>
    public static void Remark(params ReadOnlySpan<string> lines)
    {
        if (isBrokenOff) return;
        waiting.RemoveAll(line => line.Kind == Kind.Remark);
        Add(lines, Kind.Remark);
    }

    /// <summary>
    /// Counts aloud. No number is left out, however fast the child is, but a child who goes to and fro does not make it lag behind:
    /// when a number that still waits comes again, what was to be said since then is dropped.
    /// </summary>
    public static void Count(string number)
    {
        if (isBrokenOff) return;
        var same = waiting.FindIndex(line => line.Kind == Kind.Number && line.Text == number);
        if (same >= 0) waiting.RemoveRange(same, waiting.Count - same);
        Add([number], Kind.Number);
    }

    /// <summary>Breaks off the sentences that a move has made untrue. The instruction and remarks are heard to their end.</summary>
    public static void TakeBack()
    {
        waiting.RemoveAll(line => !line.IsRemark);
        if (!IsHeard || IsInstructing || lastWasRemark) return;
        Hush();
        isBrokenOff = true;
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
        if (speech is not { Done: false }) speech = VnRoutineHelper.StartRoutine(SpeakInTurn());
    }

    private static IEnumerator SpeakWhenSeen(string line, Func<bool> covered, Scene? scene)
    {
        while (covered()) yield return null;
        lastWasRemark = false;
        if (scene == Scenes.Active) Speak(line);
        while (IsHeard && scene == Scenes.Active) yield return null;
    }

    /// <summary>Goes on until the last line has died away, to know how long the voice has been silent.</summary>
    private static IEnumerator SpeakInTurn()
    {
        var silence = Pause;
        while (waiting.Count > 0 || silence < Pause)
        {
            if (IsBusy) silence = 0;
            if (IsNextDue(silence)) SpeakNext();
            else yield return null;
            silence += Time.Delta;
        }
    }

    private static bool IsNextDue(float silence)
    {
        if (waiting.Count == 0 || IsBusy) return false;
        return silence >= Pause || waiting[0].IsRemark == lastWasRemark;
    }

    private static void SpeakNext()
    {
        var next = waiting[0];
        waiting.RemoveAt(0);
        if (next.Scene != Scenes.Active) return;
        lastWasRemark = next.IsRemark;
        Speak(next.Text);
    }

    private static void Speak(string line)
    {
        var withoutColour = line.Split('_')[0];
        var clip = Find(line) ?? Find(withoutColour);
        Audio.PlaySound(clip, group_name: Audio.GroupName_Voice);
    }

    /// <summary>An empty text, such as "_LETTERS/B" without its colour, has no clip.</summary>
    private static AudioClip? Find(string line) => line == "" ? null : JW_SoundLoader.GetAudioclip($"{GameLanguage.Name}/{line}");

    private enum Kind { Sentence, Remark, Number }

    private sealed record Line(string Text, Kind Kind, Scene? Scene)
    {
        public bool IsRemark => Kind != Kind.Sentence;
    }
}
