using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Opens the web page that its scene names.</summary>
public sealed class OpenUrlButton : OutwardButton
{
    public string Url = "";
    public Notice OnURLOpened { get; set; } = new();

    protected override void Leave()
    {
        Device.OpenLink(Url);
        OnURLOpened.Raise();
    }
}
