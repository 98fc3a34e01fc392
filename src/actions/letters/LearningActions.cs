using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Asks for the letters of a turn. When nothing fits, the true letter or the list of false ones is empty.</summary>
public sealed class LS_RequestChars : MachineAction
{
    public ArrayVar charsAlredyAtScene = new();
    public Var<int> maxCharsOnScreen = new();
    public Var<int> falseCharsCountRequested = -1;
    public Var<float> trueHitRatingMultiplier = new();
    public Var<float> falseHitRatingMultiplier = new();
    public Var<int> dontReturnLastUsedTrueCharsCount = new();
    public Var<string> trueChar = new();
    public ArrayVar falseChars = new();

    public override void Enter()
    {
        var answer = LSController.RequestChars(
            [.. charsAlredyAtScene.Select(letter => letter?.ToString())], maxCharsOnScreen.Value, falseCharsCountRequested.Value,
            trueHitRatingMultiplier.Value, falseHitRatingMultiplier.Value, dontReturnLastUsedTrueCharsCount.Value);
        trueChar.Value = answer.trueChar;
        falseChars.Set(answer.falseChars ?? []);
        Finish();
    }
}

/// <summary>Raises a letter's rating. Without a letter, it raises that of the last true one.</summary>
public sealed class LS_SendTrueHit : MachineAction
{
    public Var<string> trueChar = new();

    public override void Enter()
    {
        LSController.TrueCharHit(trueChar.Value);
        Finish();
    }
}

/// <summary>Lowers a letter's rating. Without a letter, it lowers that of the last true one.</summary>
public sealed class LS_SendFalseHit : MachineAction
{
    public Var<string> falseChar = new();

    public override void Enter()
    {
        // Here only the empty text stands for the last true letter: a false hit with null would rate nothing.
        LSController.FalseCharHit(falseChar.Value ?? "");
        Finish();
    }
}

public sealed class LS_LoadCharRating : MachineAction
{
    public override void Enter()
    {
        LSController.LoadCharRating();
        Finish();
    }
}

public sealed class LS_SaveCharRating : MachineAction
{
    public override void Enter()
    {
        LSController.SaveCharRating();
        Finish();
    }
}
