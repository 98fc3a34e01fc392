using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stores the part of a text before or after a separator. Without a separator in the text, the whole text is stored. After a separator of
/// several characters, the part still begins with the second of them, for old scenes.
/// </summary>
[AlsoNamed("SplitText", "QZ_GetSubstringBeforeAfterSeporator")]
public sealed class WJ_GetSubstringBeforeAfterSeporator : InstantAction
{
    public Var<string> inputStr = new(), outputStr = new(), seporator = new();
    public Var<bool> before = false;

    protected override void Work()
    {
        var text = inputStr.Value;
        var at = text.IndexOf(seporator.Value, StringComparison.Ordinal);
        if (at < 0)
        {
            outputStr.Value = text;
            return;
        }
        // When the text and the separator are both empty, there is no character to skip.
        var rest = Math.Min(at + 1, text.Length);
        outputStr.Value = before.Value ? text[..at] : text[rest..];
    }
}
