using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Opens a web page. The scene sets the address.</summary>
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
