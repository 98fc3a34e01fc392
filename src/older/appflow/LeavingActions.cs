using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.AppFlow;

public sealed class QY_ApplicationQuit : InstantAction
{
    protected override void Work() => Game.Quit();
}

/// <summary>Opens an http or https address in the browser once a grown-up has passed the gate; any other text opens nothing.</summary>
public class OpenWebPage : InstantAction
{
    public Var<string> URL = "";

    protected override void Work()
    {
        var link = URL.Value;
        if (!Uri.TryCreate(link, UriKind.Absolute, out var address)) return;
        // A host without a dot, such as "localhost", is no web site.
        var isWebPage = address.Scheme is "http" or "https" && address.Host.Contains('.');
        if (isWebPage) AppState.instance.parentalGateSvc?.CreateUIView(_ => Device.OpenLink(link));
    }
}

public sealed class WJ_OpenWebPage : OpenWebPage;
