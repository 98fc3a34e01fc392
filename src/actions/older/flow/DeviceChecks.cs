using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Branches by platform; this build always takes the same branch.</summary>
public sealed class XJ_CHECK_IOS : InstantAction
{
    public string? ifIOS, ifAndroid;

    protected override void Work() => Send(ifAndroid);
}

/// <summary>Branches on whether there is a network.</summary>
public sealed class CheckInternetConnection : BranchAction
{
    public string? hasEnternet, hasNoEnternet;

    protected override string? Choose()
    {
        var reach = Network.Reach;
        EngineConsole.Log($"{reach} norReached!!!!");
        EngineConsole.Log(reach == Reach.None ? "has no internet" : "has internet");
        return reach == Reach.None ? hasNoEnternet : hasEnternet;
    }
}

/// <summary>Collects all garbage, which may cost a frame: use it behind a fade. Does not finish.</summary>
public sealed class WJ_GC_Collect : MachineAction
{
    public override void Enter() => GC.Collect();
}
