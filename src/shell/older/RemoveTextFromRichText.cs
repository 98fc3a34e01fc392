using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Takes a text out of the caption on its object, every time that it occurs.</summary>
public sealed class RemoveTextFromRichText : Script
{
    public string TextForReplace = "";

    protected override void OnStart()
    {
        if (TextForReplace.Length > 0 && GetComponent<RichTextBase>() is { } caption)
            caption.Text = caption.Text.Replace(TextForReplace, "");
    }
}
