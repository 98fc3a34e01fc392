using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Asks for the letters of a turn. When nothing fits, the true letter or the list of false letters is empty.</summary>
[AlsoNamed("ChooseLetters")]
public sealed class LS_RequestChars : InstantAction
{
    public ArrayVar charsAlredyAtScene = new();

    /// <summary>The value 0 allows any number of letters.</summary>
    public Var<int> maxCharsOnScreen = new();

    /// <summary>The value -1 asks for all false letters.</summary>
    public Var<int> falseCharsCountRequested = -1;

    /// <summary>How much a hit changes a letter's rating. The value 0 stands for the default multiplier.</summary>
    public Var<float> trueHitRatingMultiplier = new();

    /// <inheritdoc cref="trueHitRatingMultiplier"/>
    public Var<float> falseHitRatingMultiplier = new();

    /// <summary>The number of most recent true letters that must not come again.</summary>
    public Var<int> dontReturnLastUsedTrueCharsCount = new();
    public Var<string> trueChar = new();
    public ArrayVar falseChars = new();

    protected override void Work()
    {
        var answer = LSController.RequestChars(
            [.. charsAlredyAtScene.Select(letter => letter?.ToString())], maxCharsOnScreen.Value, falseCharsCountRequested.Value,
            trueHitRatingMultiplier.Value, falseHitRatingMultiplier.Value, dontReturnLastUsedTrueCharsCount.Value);
        trueChar.Value = answer.trueChar;
        falseChars.Set(answer.falseChars ?? []);
    }
}

/// <summary>Raises the rating of a letter. Without a letter, the rating of the most recent true letter is raised.</summary>
[AlsoNamed("RaiseLetterRating")]
public sealed class LS_SendTrueHit : InstantAction
{
    public Var<string> trueChar = new();

    protected override void Work() => LSController.TrueCharHit(trueChar.Value);
}

/// <summary>Lowers the rating of a letter. Without a letter, the rating of the most recent true letter is lowered.</summary>
[AlsoNamed("LowerLetterRating")]
public sealed class LS_SendFalseHit : InstantAction
{
    public Var<string> falseChar = new();

    protected override void Work()
    {
        // When a drag is broken off, for example because the window loses the focus, the letter drops wherever it is. That is no mistake.
        if (Finger.IsBrokenOff) return;

        // Unlike TrueCharHit, FalseCharHit rates no letter when it gets null. An empty text stands for the most recent true letter.
        LSController.FalseCharHit(falseChar.Value ?? "");
    }
}
