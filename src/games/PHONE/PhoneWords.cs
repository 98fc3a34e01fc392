using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Shows a word with one text object for each letter.</summary>
[AlsoNamed("SpellWord")]
public sealed class QY_PHONE_CreateTextLatters : InstantAction
{
    /// <summary>
    /// Each letter is moved by this length towards the letter before it, and the first letter to the left, for old scenes.
    /// </summary>
    private const float Overlap = 335;
    private const string NoBreakSpace = "\u00A0";

    public Var<SceneObject?> textGO = new();
    public Var<string> textToMeshGo = "";
    public OwnerVar paren = new();
    public ArrayVar<SceneObject?> arrayLatter = new();

    protected override void Work()
    {
        if (textGO.Value is not { } template || paren.Value?.Transform is not { } parent) return;
        arrayLatter.Clear();
        var x = parent.Position.x;
        var before = 0f;
        foreach (var character in textToMeshGo.Value)
        {
            var letter = EngineObject.Clone(template, parent);
            arrayLatter.Add(letter);
            var text = letter.GetComponent<RichTextBase>();
            // A caption with nothing but a usual space has no width, so the words of "ice cream" would touch each other.
            text?.Text = character == ' ' ? NoBreakSpace : $"{character}";
            var width = text?.PreferredWidth ?? 0;
            x = x + (before + width) / 2 - Overlap;
            before = width;
            letter.Transform.Position = letter.Transform.Position with { x = x };
        }
    }
}

/// <summary>Stores "Apple" in getString when setString is "aPPLE".</summary>
[AlsoNamed("CapitalizeWord")]
public sealed class QY_PHONE_CapitalLetter : InstantAction
{
    public Var<string> setString = "", getString = new();

    protected override void Work() =>
        getString.Value = setString.Value is [var first, .. var rest] ? char.ToUpperInvariant(first) + rest.ToLowerInvariant() : "";
}

/// <summary>Stores "Aa" in getString when setString is "a".</summary>
[AlsoNamed("WriteBothCases")]
public sealed class QY_PHONE_DuplicateLatter : InstantAction
{
    public Var<string> setString = "", getString = new();

    protected override void Work() => getString.Value = setString.Value.ToUpperInvariant() + setString.Value.ToLowerInvariant();
}
