using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Takes wrong letters away until no rude word can be spelt, even where a letter is shown more than once.</summary>
public sealed class DropRudeLetters : InstantAction
{
    public Var<string> trueChar = "";
    public ArrayVar<string> falseChars = new();

    /// <summary>For a game that needs a fixed number: it asks for more, and so many of those that are left stay.</summary>
    public Var<int> keep = new();

    protected override void Work()
    {
        var wrong = falseChars.Items;
        foreach (var word in LetterRequest.Default.BadWords(LSController.lsSettings))
        {
            var used = wrong.FindIndex(word.Contains);
            if (used >= 0 && word.All((trueChar.Value + string.Concat(wrong)).Contains)) wrong.RemoveAt(used);
        }
        while (keep.Bound && wrong.Count > Math.Max(keep.Value, 0)) wrong.RemoveAt(Rng.Range(0, wrong.Count));
    }
}
