using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// The voice that speaks to the child, one line at a time. Lines are paths below the language's folder of the sounds: "CARROT", "3",
/// "_LETTERS/B". A food id is said without its colour. What has not been said when the scene changes is dropped.
/// </summary>
public static class Narrator
{
    public static readonly string[] PraiseLines =
        ["R_011", "R_022", "R_033", "R_044", "R_055", "R_066", "R_077", "R_088", "R_099", "R_100"];

    public static readonly string[] TryAgainLines = ["W_011", "W_022", "W_033", "W_044", "W_055", "W_066", "W_077", "W_088"];

    private static readonly Queue<(string line, Scene? scene)> waiting = [];
    private static Routine? instruction;

    static Narrator() => Statics.OnReset(Forget);

    /// <summary>This also holds while somebody else's line is heard in the voice group.</summary>
    public static bool IsSpeaking => waiting.Count > 0 || IsHeard || IsInstructing;

    private static AudioController.Group Group => AudioController.GetGroup(Audio.GroupName_Voice);
    private static bool IsHeard => Group.isPlaying;
    private static bool IsInstructing => instruction is { Done: false };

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
        var idle = waiting.Count == 0;
        foreach (var line in lines) waiting.Enqueue((line, Scenes.Active));
        if (idle) VnRoutineHelper.StartRoutine(SpeakInTurn());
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
    }

    private static IEnumerator SpeakWhenSeen(string line, Func<bool> covered, Scene? scene)
    {
        while (covered()) yield return null;
        if (scene == Scenes.Active) Speak(line);
        while (IsHeard && scene == Scenes.Active) yield return null;
    }

    private static IEnumerator SpeakInTurn()
    {
        while (waiting.Count > 0)
        {
            if (IsHeard || IsInstructing)
            {
                yield return null;
                continue;
            }
            var (line, scene) = waiting.Dequeue();
            if (scene == Scenes.Active) Speak(line);
        }
    }

    private static void Speak(string line)
    {
        var clip = Find(line) ?? Find(line.Split('_')[0]);
        Audio.PlaySound(clip, group_name: Audio.GroupName_Voice);
    }

    private static AudioClip? Find(string line) => line == "" ? null : JW_SoundLoader.GetAudioclip($"{GameLanguage.Name}/{line}");
}
