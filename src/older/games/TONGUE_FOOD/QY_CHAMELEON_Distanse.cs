using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Sends its event in every frame in which the tongue is near the owner.</summary>
public sealed class QY_CHAMELEON_Distanse : MachineAction
{
    public Var<float> distans = 100f;
    public Var<SceneObject?> tongue = new();
    public string? collisionEvent;

    private Transform? tip;
    private float reach;

    public override void Enter()
    {
        tip = tongue.Value?.Transform;
        reach = distans.Value;
    }

    public override void Update()
    {
        if (tip && Vector2.Distance(Owner.Transform.Position, tip.Position) < reach) Send(collisionEvent);
    }
}
