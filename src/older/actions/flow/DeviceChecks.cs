using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Branches by platform. This game runs on neither of the two platforms and always sends <see cref="ifAndroid"/>.</summary>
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

        // This line is logged on purpose even when there is a network.
        EngineConsole.Log($"{reach} norReached!!!!");
        EngineConsole.Log(reach == Reach.None ? "has no internet" : "has internet");
        return reach == Reach.None ? hasNoEnternet : hasEnternet;
    }
}

/// <summary>
/// Collects all garbage. The game may stop for a moment, so use this action while the screen is dark. The action never finishes, so only an
/// event leads out of its state.
/// </summary>
public sealed class WJ_GC_Collect : MachineAction
{
    public override void Enter() => GC.Collect();
}
