using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;
using static JollyDishes.QX_AnalyticsActions.MiniGamesAction;

namespace Kelvo.ToolKit.Games;

/// <summary>Has the narrator speak, cutting short what is being said. Only an answer to a move cuts the instruction short.</summary>
public class Say : MachineAction
{
    /// <summary>Paths below the language's sounds, numbers, food ids or characters.</summary>
    public List<Variable> lines = [];

    /// <summary>Stands before each line: "_LETTERS".</summary>
    public string folder = "";

    /// <summary>Lets what is being said come to its end first.</summary>
    public bool next;

    /// <summary>Finishes only when all is said.</summary>
    public bool wait;

    public override void Enter()
    {
        string[] paths = [.. lines.Select(line => folder == "" ? Text(line) : $"{folder}/{Text(line)}")];
        if (!next && this is (Right or Wrong)) Narrator.Hush();
        if (next) Narrator.SayNext(paths);
        else Narrator.Say(paths);
        AfterLines();
        Update();
    }

    public override void Update()
    {
        if (!wait || !Narrator.IsSpeaking) Finish();
    }

    protected virtual void AfterLines() { }

    private static string Text(Variable line) => (line.Boxed as SceneObject)?.GetComponent<Character>()?.id ?? line.ToString();
}

/// <summary>Answers a right move: a chime, sparkles, a glad character, the lines, and praise.</summary>
public sealed class Right : Say
{
    /// <summary>What sparkles; a character is glad too.</summary>
    public OwnerVar target = new();

    /// <summary>Switch it off for the small steps of a task, so that praise stays worth something.</summary>
    public bool praise = true;

    protected override void AfterLines()
    {
        QX_Analytics.SetEscapeStage(nameof(EscapeStage.started));
        Audio.PlaySound(praise ? "SUCCESS" : "COLLECT");
        Hints.Success();
        Sparkles.At(target.Value);
        target.Get<Character>()?.Puppet?.Play(praise ? "PERS_URA" : "PERS_RADOST");
        if (praise) Narrator.SayNext(Rng.Pick(Narrator.PraiseLines));
    }
}

/// <summary>Answers a wrong move: a soft sound, a shake of the head, the lines, and a friendly "try again".</summary>
public sealed class Wrong : Say
{
    /// <summary>A character shakes its head, anything else wobbles.</summary>
    public OwnerVar target = new();

    protected override void AfterLines()
    {
        QX_Analytics.SetEscapeStage(nameof(EscapeStage.started));
        Audio.PlaySound("WRONG");
        if (target.Get<Character>() is { } character) character.Puppet?.Play("PERS_NEDOVOLEN");
        else target.Value?.Transform.Wobble();
        Narrator.SayNext(Rng.Pick(Narrator.TryAgainLines));
    }
}
