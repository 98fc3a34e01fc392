using Kelvo.Engine;
using Kelvo.ToolKit.App;

// Old scenes refer to the action by this namespace.
namespace Orsen.HelicopterGame.Core.Movement;

/// <summary>Waits until a finger is down, or, if <see cref="checkForUnlock"/> is set, until a finger is lifted.</summary>
[AlsoNamed("WaitForFinger")]
public sealed class YJ_InputExistsAction : MachineAction
{
    public string? finishEvent;

    /// <summary>A finger that is down only counts while this condition is true. A lifted finger always counts.</summary>
    public Var<bool> additionalCondition = true;
    public Var<bool> checkForUnlock = false;
    public string? Untap;

    public override void Update()
    {
        if (checkForUnlock.Value)
        {
            if (InputMT.GetMouseButtonUp()) End(Untap);
        }
        else if (additionalCondition.Value && InputMT.GetMouseButton()) End(finishEvent);
    }

    private void End(string? sentEvent)
    {
        Send(sentEvent);
        Finish();
    }
}
