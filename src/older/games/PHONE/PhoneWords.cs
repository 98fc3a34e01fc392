/*
 * Holds independent actions for words, which pass their results on through variables or, for the
 * width, straight to the rectangles. The two case actions overwrite the text they read.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Stores one letter of a name.</summary>
public sealed class QY_PHONE_Get_Latter_for_index : InstantAction
{
    public Var<int> indexLatter = new();
    public Var<string> nameFood = "", getLatter = new();

    protected override void Work()
    {
        // The index starts at 0: in "abc", 2 stores "c", while 3 or -1 only logs a warning and
        // leaves getLatter unchanged.
        var index = indexLatter.Value;
        if (index >= 0 && index < nameFood.Value.Length) getLatter.Value = $"{nameFood.Value[index]}";
        else Log.Warning($"\"{nameFood.Value}\" has no letter {index}");
    }
}

/// <summary>Turns a text into capitals.</summary>
public sealed class QY_PHONE_Latter_Upper : InstantAction
{
    public Var<string> setString = "";

    /// <summary>
    /// The invariant rules give the same capitals whatever the language of the device is.
    /// </summary>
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
        // Without a text neither rectangle changes. Each rectangle may also be missing without
        // affecting the other.
        if (parent.Value?.GetComponent<RichTextBase>() is not { } text) return;
        (setWidth1.Value?.Transform as Rectangle)?.SizeDelta = new(text.PreferredWidth, Height);
        (setWidth2.Value?.Transform as Rectangle)?.SizeDelta = new(text.PreferredWidth, Height);
    }
}
