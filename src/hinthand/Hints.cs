using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// How a game tells the hint hand the next right move. The hand comes into the scene with the first hint, and shows it
/// again and again while the child does nothing. See docs/hint-hand.md.
/// </summary>
public sealed class Hints : Script
{
    public const string Template = "Prefabs/HAND/Hints";

    private static Hints? inScene;

    internal Func<Hint?>? Source;

    /// <summary>What the game has said since the hand's last frame. The hand takes each back once it has heard it.</summary>
    internal bool Succeeded, Withdrawn, Urgent;

    /// <summary>The number of the frame in which the last hint was cleared, or −1.</summary>
    private int clearedIn = -1;

    static Hints() => Statics.OnReset(() => inScene = null);

    /// <summary>The parents have not switched hints off.</summary>
    public static bool AreAllowed => JollyDishes.PlayerPrefs.GetInt(AdaptiveHand.SettingKey, 1) == 1;

    /// <summary>The game waits for the child: it names a hint, or has asked for something since it cleared the last one.</summary>
    public static bool AwaitMove => !inScene || inScene.Source != null || Wish.AskedIn >= inScene.clearedIn;

    public static bool IsShowing => inScene && XJ_HelpHandControl.instanc is { } hand && hand.GetProces();

    /// <summary>The hint holds until the next one, or until it is cleared.</summary>
    public static void Next(Hint hint) => Next(() => hint);

    /// <summary>
    /// The source is asked each time a hint is due, so one call serves a whole game. It returns null while there is nothing to show.
    /// </summary>
    public static void Next(Func<Hint?> source)
    {
        if (!inScene && Assets.Load<SceneObject>(Template) is { } template) Clone(template);
        if (inScene) inScene.Source = source;
    }

    /// <summary>Hides the hand until there is a next hint.</summary>
    public static void Clear()
    {
        if (!inScene) return;
        inScene.Source = null;
        inScene.clearedIn = Time.FrameCount;
        inScene.Withdrawn = true;
        inScene.Urgent = false;
    }

    /// <summary>The child made a right move: the wait begins anew, and grows when such moves follow quickly.</summary>
    public static void Success()
    {
        if (!inScene) return;
        inScene.Succeeded = true;
        inScene.Withdrawn = true;
    }

    /// <summary>Skips the wait, as at the start of a game or after several wrong moves.</summary>
    public static void ShowNow()
    {
        if (inScene) inScene.Urgent = true;
    }

    /// <summary>Clears only if no other hint has taken this one's place.</summary>
    internal static void Withdraw(Func<Hint?> source)
    {
        if (inScene && inScene.Source == source) Clear();
    }

    protected override void OnWake() => inScene = this;
}
