using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Copies the words of a caption in the world to an interface caption, and fits the bubble to the words.</summary>
public sealed class TextErrorCopy : Script
{
    public RichText? richText;
    public SizeFitter? contentSize;

    protected override void OnUpdate()
    {
        if (!richText || GetComponent<RichTextUI>() is not { } text || text.Text == richText.Text) return;
        text.Text = richText.Text;
        if (contentSize) contentSize.Fit();
    }
}
