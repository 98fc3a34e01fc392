using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CategoryMap;

public static class QX_CheckInet
{
    /// <summary>Blocks the caller for a second, in which the maker's home page must answer.</summary>
    public static bool ConnectionToInternet
    {
        get
        {
            EngineConsole.Log($"Connection to internet: {Network.Online}");
            if (!Network.Online) return false;
            var probe = Probe(seconds: 1);
            // Without a home page, the device's own answer counts.
            if (probe == null) return true;
            var second = Task.Delay(1000);
            var answered = probe.SendAndWait().Error == null;
            second.Wait();
            return answered;
        }
    }

    /// <summary>A request for the maker's home page, or null if the settings name no home page.</summary>
    internal static WebRequest? Probe(float seconds)
    {
        var homePage = AppSettings.instance.ui.uriHome;
        return string.IsNullOrEmpty(homePage) ? null : new(homePage) { TimeLimit = seconds };
    }
}

/// <summary>Hides its object's picture if the device is offline when the object wakes.</summary>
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

/// <summary>Branches on whether the maker's home page answers within ten seconds.</summary>
public sealed class ZJ_InternetConnection : MachineAction
{
    public string? isTrue, isFalse;

    private WebRequest? probe;

    public override void Enter()
    {
        if (string.IsNullOrEmpty(isTrue) && string.IsNullOrEmpty(isFalse)) Finish();
        else if (!Network.Online) Answer(reached: false);
        else if (QX_CheckInet.Probe(seconds: 10) is { } request) probe = request.Send();
        // Without a home page, the device's own answer counts.
        else Answer(reached: true);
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
        if (string.IsNullOrEmpty(answer)) Finish();
        else Send(answer);
    }
}

/// <summary>Branches on whether the device is online.</summary>
public sealed class ZJ_InternetTest : InstantAction
{
    public string? NoInternet, Internet;

    protected override void Work() => Send(Network.Online ? Internet : NoInternet);
}
