using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Shows a word with one text object for each letter.</summary>
public sealed class QY_PHONE_CreateTextLatters : InstantAction
{
    /// <summary>
    /// Old scenes expect that each letter is moved by this length towards the letter before it. The first letter is moved to the left by
    /// the same length.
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
public sealed class QY_PHONE_CapitalLetter : InstantAction
{
    public Var<string> setString = "", getString = new();

    protected override void Work() =>
        getString.Value = setString.Value is [var first, .. var rest] ? char.ToUpperInvariant(first) + rest.ToLowerInvariant() : "";
}

/// <summary>Stores "Aa" in getString when setString is "a".</summary>
public sealed class QY_PHONE_DuplicateLatter : InstantAction
{
    public Var<string> setString = "", getString = new();

    protected override void Work() => getString.Value = setString.Value.ToUpperInvariant() + setString.Value.ToLowerInvariant();
}

/// <summary>Stores one letter of a name.</summary>
public sealed class QY_PHONE_Get_Latter_for_index : InstantAction
{
    public Var<int> indexLatter = new();
    public Var<string> nameFood = "", getLatter = new();

    protected override void Work()
    {
        var index = indexLatter.Value;
        if (index >= 0 && index < nameFood.Value.Length) getLatter.Value = $"{nameFood.Value[index]}";
        else Log.Warning($"\"{nameFood.Value}\" has no letter {index}");
    }
}

/// <summary>Turns a text into capitals.</summary>
public sealed class QY_PHONE_Latter_Upper : InstantAction
{
    public Var<string> setString = "";

    protected override void Work() => setString.Value = setString.Value.ToUpperInvariant();
}

/// <summary>Turns a text into small letters.</summary>
public sealed class QY_PHONE_Latter_lower : InstantAction
{
    public Var<string> setString = "";

    protected override void Work() => setString.Value = setString.Value.ToLowerInvariant();
}

/// <summary>Makes two rectangles as wide as the text on <see cref="parent"/>.</summary>
public sealed class QY_PHONE_SET_WHIDE_TEXT : InstantAction
{
    private const float Height = 110;

    public Var<SceneObject?> parent = new(), setWidth1 = new(), setWidth2 = new();

    protected override void Work()
    {
        if (parent.Value?.GetComponent<RichTextBase>() is not { } text) return;
        (setWidth1.Value?.Transform as Rectangle)?.SizeDelta = new(text.PreferredWidth, Height);
        (setWidth2.Value?.Transform as Rectangle)?.SizeDelta = new(text.PreferredWidth, Height);
    }
}
