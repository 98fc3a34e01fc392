using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Removes a text from the caption on the same object, wherever the text occurs in the caption.</summary>
public sealed class RemoveTextFromRichText : Script
{
    public string TextForReplace = "";

    protected override void OnStart()
    {
        if (TextForReplace.Length > 0 && GetComponent<RichTextBase>() is { } caption)
            caption.Text = caption.Text.Replace(TextForReplace, "");
    }
}
