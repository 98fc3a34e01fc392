using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;
using static JollyDishes.QX_AnalyticsActions.MiniGamesAction;

namespace Kelvo.ToolKit.Games;

/// <summary>How every game answers a move. Graphs use the actions <see cref="Right"/> and <see cref="Wrong"/>.</summary>
public static class Answers
{
    /// <summary>Small children often tap twice. Until this time is over, another tap on a refused thing is not another mistake.</summary>
    private const float DoubleTapSeconds = 0.7f;

    /// <summary>A praise is not said again before so many others. Then each round of a game ends with other words.</summary>
    private const int OthersBetween = 2;

    private static readonly Queue<string> lastPraises = [];
    private static SceneObject? refused;
    private static float refusedAt;

    static Answers() => Statics.OnReset(() =>
    {
        refused = null;
        lastPraises.Clear();
    });

    /// <summary>
    /// Plays a chime, sparkles and a glad character. Leave out the praise for small steps of a task, so that praise stays special.
    /// </summary>
    public static void Right(SceneObject? target, bool praise = true)
    {
        CountAsStarted();
        Audio.PlaySound(praise ? "SUCCESS" : "COLLECT");
        Hints.Success();
        Sparkles.At(target);
        Narrator.TakeBackTryAgain();
        PuppetOf(target)?.Play(praise ? "PERS_URA" : "PERS_RADOST");
        if (praise) Narrator.SayNext(Praise());
    }

    /// <summary>Plays a soft sound and a friendly "try again". A character shakes its head, and any other object wobbles.</summary>
    public static void Wrong(SceneObject? target, bool tryAgain = true)
    {
        CountAsStarted();
        Audio.PlaySound("WRONG");
        Hints.Mistake();
        refused = target;
        refusedAt = Time.Seconds;
        if (PuppetOf(target) is { } puppet) puppet.Play("PERS_NEDOVOLEN");
        else target?.Transform.Wobble();
        if (tryAgain) Narrator.SayNext(Rng.Pick(Narrator.TryAgainLines));
    }

    /// <summary>Returns whether a thing, or a part of it, was refused just now.</summary>
    public static bool HasJustRefused(SceneObject thing)
    {
        if (!refused || Time.Seconds - refusedAt > DoubleTapSeconds) return false;
        return refused.Transform.IsChildOf(thing.Transform) || thing.Transform.IsChildOf(refused.Transform);
    }

    /// <summary>
    /// Some praise names what the child has done, such as "You counted right!". The line of the game itself goes before that of
    /// its category.
    /// </summary>
    private static string Praise()
    {
        var game = SceneManager.CurrentName;
        string[] deeds = [$"_PRAISE/{game}", $"_PRAISE/{GamesOrder.Instance.CategoryOf(game)}"];
        var deed = deeds.FirstOrDefault(Narrator.Knows);
        var namesDeed = deed is not null && !lastPraises.Contains(deed) && Rng.Range(0, 3) == 0;
        var praise = namesDeed ? deed! : Rng.Pick([.. Narrator.PraiseLines.Except(lastPraises)]);
        lastPraises.Enqueue(praise);
        if (lastPraises.Count > OthersBetween) lastPraises.Dequeue();
        return praise;
    }

    /// <summary>The analytics tell whether a child left a game before or after her first answer.</summary>
    private static void CountAsStarted() => QX_Analytics.SetEscapeStage(nameof(EscapeStage.started));

    private static Puppet? PuppetOf(SceneObject? target) => target?.GetComponent<Character>()?.Puppet;
}

/// <summary>
/// Speaks the lines of an answer. With <see cref="Say.next"/> or <see cref="Say.remark"/>, the lines wait until the narrator has
/// finished. Otherwise they cut short whatever is being said, even the instruction.
/// </summary>
public abstract class Answer : Say
{
    public OwnerVar target = new();

    protected override void Speak(string[] paths)
    {
        if (!next && !remark && !Narrator.HasBegun(paths)) Interrupt();
        base.Speak(paths);
    }

    protected virtual void Interrupt() => Narrator.Hush();
}

/// <summary>Answers a right move: a chime, sparkles, a glad character, the lines, and praise.</summary>
public sealed class Right : Answer
{
    public bool praise = true;

    protected override void Speak(string[] paths)
    {
        base.Speak(paths);
        Answers.Right(target.Value, praise);
    }
}

/// <summary>Answers a wrong move: a soft sound, a shake of the head, the lines, and a friendly "try again".</summary>
public sealed class Wrong : Answer
{
    /// <summary>Adds a friendly "try again" to the lines. Switch this off when the lines already say what to do.</summary>
    public bool tryAgain = true;

    protected override void Speak(string[] paths)
    {
        // When a drag is broken off, for example because the window loses the focus, the thing drops wherever it is. That is no mistake.
        if (Finger.IsBrokenOff) return;
        string[] said = tryAgain ? [.. paths, Rng.Pick(Narrator.TryAgainLines)] : paths;
        var wasAsking = Wish.IsBeingSaid;
        base.Speak(said);
        // A child who moved before the task was over has not heard all of it, and "try again" does not tell her what to do.
        var hasCutTaskShort = wasAsking && !Wish.IsBeingSaid;
        if (tryAgain && hasCutTaskShort) Wish.Remind();
        // The words "try again" are among the lines already.
        Answers.Wrong(target.Value, tryAgain: false);
    }

    /// <summary>Without the pause, a child who touches the letter B too early would hear "Find the letter B".</summary>
    protected override void Interrupt() => Narrator.Interrupt();
}
