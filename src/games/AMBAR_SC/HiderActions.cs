using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Waits until it is the owner's turn to look out from behind a cover, and then puts the owner behind this cover.</summary>
public sealed class TakeHideout : MachineAction
{
    public OwnerVar hideouts = new();
    public Var<Vector3> storePosition = new();
    public Var<string> storeSide = new();

    private Hideouts? all;

    public override void Enter()
    {
        all = hideouts.Get<Hideouts>();
        all?.Join(Owner);
    }

    public override void Exit() => all?.Quit(Owner);

    public override void Update()
    {
        if (all?.Take(Owner) is not { } place) return;
        storePosition.Value = place.Transform.Position;
        storeSide.Value = place.side;
        Owner.Transform.Position = place.Transform.Position;
        Owner.Transform.EulerAngles = new(0, 0, place.lean);
        Finish();
    }
}

/// <summary>Waits for the given seconds, and then for as long as the child needs to see the owner.</summary>
public sealed class StayOut : MachineAction
{
    public OwnerVar hideouts = new();
    public Var<float> seconds = 1f;

    private Hideouts? all;
    private float waited;

    public override void Enter()
    {
        all = hideouts.Get<Hideouts>();
        waited = 0;
    }

    public override void Update()
    {
        waited += Time.Delta;
        var isNeeded = all?.IsNeeded(Owner) ?? false;
        if (waited >= seconds.Value && !isNeeded) Finish();
    }
}
