using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>What the child was last asked to do. Whoever missed it can hear it again.</summary>
public static class Wish
{
    private static readonly List<string> lines = [];
    private static Scene? scene;

    /// <summary>
    /// The number of the frame in which <see cref="Add"/> last made a wish; −1 when there is none or <see cref="Set"/> made it.
    /// </summary>
    public static int AskedIn { get; private set; } = -1;

    static Wish() => Statics.OnReset(Forget);

    /// <summary>Takes the place of the last wish. The lines are those of <see cref="Narrator"/>.</summary>
    public static void Set(string line)
    {
        Forget();
        Keep(line);
    }

    /// <summary>A wish may have several parts, such as "Find the letter" and "B"; what is added in one frame belongs together.</summary>
    public static void Add(params ReadOnlySpan<string> parts)
    {
        if (AskedIn != Time.FrameCount) Forget();
        AskedIn = Time.FrameCount;
        Keep(parts);
    }

    public static void Forget()
    {
        lines.Clear();
        AskedIn = -1;
    }

    /// <summary>Never speaks over an answer, praise or the wish itself. The result is false when nothing is said.</summary>
    public static bool SayAgain()
    {
        if (lines.Count == 0 || scene != Scenes.Active || Narrator.IsSpeaking) return false;
        Narrator.SayNext([.. lines]);
        return true;
    }

    private static void Keep(params ReadOnlySpan<string> parts)
    {
        lines.AddRange(parts);
        scene = Scenes.Active;
    }
}
