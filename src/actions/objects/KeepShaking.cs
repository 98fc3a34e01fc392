using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Shakes an object around its parent's origin. The action never finishes.</summary>
[AlsoNamed("KeepShaking")]
public sealed class XJ_CON_ShakeObject : MachineAction
{
    public OwnerVar GO = new();
    public Var<float> ShakeRadius = 3f;

    public override void Update() => GO.Value?.Transform.CarryLocallyTo(Rng.InsideCircle(ShakeRadius.Value));
}
