using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// With this class a game tells the hint hand the next right move. The first hint creates the hand in the scene. The hand then shows the
/// hint again and again while the child does nothing. See docs/hint-hand.md.
/// </summary>
public sealed class Hints : Script
{
    public const string Template = "Prefabs/HAND/Hints";

    /// <summary>After this many wrong moves in a row, a child who goes on trying without a pause sees the right one.</summary>
    private const int MistakesToHint = 3;

    private static Hints? inScene;

    internal Func<Hint?>? Source;

    /// <summary>
    /// Messages from the game to the hand. Withdrawn only hides the hand, which comes again later if there still is a hint. The hand resets
    /// each flag after reading it.
    /// </summary>
    internal bool Succeeded, Withdrawn, Urgent;

    private int mistakes;

    /// <summary>The number of the frame in which the last hint was cleared. It is null before the first <see cref="Clear"/>.</summary>
    private int? clearedInFrame;

    static Hints() => Statics.OnReset(() => inScene = null);

    /// <summary>Whether the parents allow hints.</summary>
    public static bool AreAllowed => PlayerPrefs.GetInt(AdaptiveHand.SettingKey, 1) == 1;

    /// <summary>
    /// Whether the game waits for a move of the child. It does not wait after <see cref="Clear"/>, until the game sets a new hint or calls
    /// <see cref="Wish.Add"/>.
    /// </summary>
    public static bool AwaitMove
    {
        get
        {
            if (!inScene || inScene.Source != null || inScene.clearedInFrame == null) return true;
            // A wish that was added in the same frame counts too, even if the game called Clear after Wish.Add.
            return Wish.AddedInFrame >= inScene.clearedInFrame;
        }
    }

    public static bool IsShowing => inScene && XJ_HelpHandControl.instanc is { } hand && hand.GetProces();

    /// <summary>Sets the hint that the hand shows until the game sets another hint or calls <see cref="Clear"/>.</summary>
    public static void Next(Hint hint) => Next(() => hint);

    /// <summary>
    /// Sets a function that describes the hint each time the hand is about to come, so one call is enough for a whole game. The function
    /// returns null while there is nothing to show.
    /// </summary>
    public static void Next(Func<Hint?> source)
    {
        // The clone stores itself in inScene when it wakes up.
        if (!inScene && Assets.Load<SceneObject>(Template) is { } template) Clone(template);
        if (inScene) inScene.Source = source;
    }

    /// <summary>Hides the hand until there is a next hint.</summary>
    public static void Clear()
    {
        if (!inScene) return;
        inScene.Source = null;
        inScene.clearedInFrame = Time.FrameCount;
        inScene.Withdrawn = true;
        inScene.Urgent = false;
    }

    /// <summary>
    /// Tells the hand that the child made a right move. The waiting time before the next hint starts anew, and gets longer when right moves
    /// follow each other quickly.
    /// </summary>
    public static void Success()
    {
        if (!inScene) return;
        inScene.Succeeded = true;
        inScene.mistakes = 0;
        inScene.Withdrawn = true;
        inScene.Urgent = false;
    }

    /// <summary>Tells the hand that the child made a wrong move.</summary>
    public static void Mistake()
    {
        if (!inScene) return;
        inScene.mistakes++;
        if (inScene.mistakes % MistakesToHint == 0) ShowNow();
    }

    /// <summary>Shows the hint without waiting, for example at the start of a game or after several wrong moves.</summary>
    public static void ShowNow()
    {
        if (inScene) inScene.Urgent = true;
    }

    /// <summary>Clears the hint of this source. Does nothing when the game has set another hint since.</summary>
    internal static void Withdraw(Func<Hint?> source)
    {
        if (inScene && inScene.Source == source) Clear();
    }

    protected override void OnWake() => inScene = this;
}
