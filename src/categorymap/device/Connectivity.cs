using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CategoryMap;

public static class QX_CheckInet
{
    private const float Seconds = 1;

    /// <summary>Holds its caller for up to a second.</summary>
    public static bool ConnectionToInternet
    {
        get
        {
            EngineConsole.Log($"Connection to internet: {Network.Online}");
            if (!Network.Online) return false;
            var probe = Probe(Seconds);
            return probe == null || probe.SendAndWait().Error == null;
        }
    }

    /// <summary>A request for the maker's home page. It is null when no page is set, and then only the device can tell.</summary>
    internal static WebRequest? Probe(float seconds)
    {
        var homePage = AppSettings.instance.ui.uriHome;
        return string.IsNullOrEmpty(homePage) ? null : new(homePage) { TimeLimit = seconds };
    }
}

/// <summary>Hides its picture when the scene begins without a network.</summary>
public sealed class QX_DisableGoInetFalse : Script
{
    public MeshRenderer? meshRenderer;

    protected override void OnWake()
    {
        meshRenderer = GetComponent<MeshRenderer>();
        if (meshRenderer) meshRenderer.Enabled = Network.Online;
        else EngineConsole.Log("Doesn't have MeshRenderer");
    }
}

/// <summary>Asks a server whether the internet can be reached; ten seconds of silence mean no.</summary>
public sealed class ZJ_InternetConnection : MachineAction
{
    public string? isTrue, isFalse;

    private WebRequest? probe;

    public override void Enter()
    {
        if (isTrue == null && isFalse == null) Finish();
        else if (Network.Online && QX_CheckInet.Probe(10) is { } request) probe = request.Send();
        else Answer(Network.Online);
    }

    public override void Update()
    {
        if (probe is not { Done: true } request) return;
        probe = null;
        Answer(request.Error == null);
    }

    public override void Exit()
    {
        probe?.Abort();
        probe = null;
    }

    private void Answer(bool reached)
    {
        var answer = reached ? isTrue : isFalse;
        if (answer != null) Send(answer);
        else Finish();
    }
}

/// <summary>Branches on what the device says of its network.</summary>
public sealed class ZJ_InternetTest : InstantAction
{
    public string? NoInternet, Internet;

    protected override void Work() => Send(Network.Online ? Internet : NoInternet);
}
