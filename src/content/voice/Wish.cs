using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>What the child was last asked to do. A child who did not listen can hear the wish again.</summary>
public static class Wish
{
    /// <summary>When nobody has touched anything for so many repeats, nobody seems to be there, and the voice falls silent.</summary>
    private const int MostRepeats = 5;

    private static readonly List<string> lines = [];
    private static Scene? scene;

    /// <summary>How often the wish was said again since the child last touched something.</summary>
    public static int Repeats { get; private set; }

    /// <summary>
    /// The number of the frame of the last <see cref="Add"/>. After <see cref="Set"/> and <see cref="Forget"/>, it is −1.
    /// </summary>
    public static int AddedInFrame { get; private set; } = -1;

    /// <summary>Whether the narrator is saying the wish, or has yet to say a part of it.</summary>
    public static bool IsBeingSaid => lines.Any(Narrator.HasYetToSay);

    static Wish() => Statics.OnReset(() =>
    {
        Forget();
        Repeats = 0;
    });

    /// <summary>Replaces the last wish. The line is a path as for <see cref="Narrator"/>.</summary>
    public static void Set(string line)
    {
        Forget();
        Keep(line);
    }

    /// <summary>
    /// Adds parts to a wish, such as "Find the letter" and "B". All parts that are added in the same frame make one wish, which replaces
    /// the last one.
    /// </summary>
    public static void Add(params ReadOnlySpan<string> parts)
    {
        if (AddedInFrame != Time.FrameCount) Forget();
        AddedInFrame = Time.FrameCount;
        Keep(parts);
    }

    public static void Forget()
    {
        lines.Clear();
        AddedInFrame = -1;
    }

    /// <summary>Says the wish, but not while the narrator is speaking. Returns false when nothing is said.</summary>
    public static bool SayAgain()
    {
        if (lines.Count == 0 || scene != Scenes.Active || Narrator.IsSpeaking) return false;
        Narrator.SayNext([.. lines]);
        return true;
    }

    /// <summary>Says the wish to a child who waits, but only a few times until she touches something.</summary>
    public static void Repeat()
    {
        if (Repeats < MostRepeats && SayAgain()) Repeats++;
    }

    /// <summary>Called while the child touches something, whatever it is.</summary>
    public static void NoteTouch() => Repeats = 0;

    /// <summary>Says the wish after all lines that wait, unless the game itself goes on speaking.</summary>
    public static void Remind() => Narrator.Remind([.. lines]);

    private static void Keep(params ReadOnlySpan<string> parts)
    {
        lines.AddRange(parts);
        scene = Scenes.Active;
    }
}
