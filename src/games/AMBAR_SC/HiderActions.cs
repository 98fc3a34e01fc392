using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Waits for the owner's turn to look out, and then puts the owner behind a cover.</summary>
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

/// <summary>Waits so many seconds, and longer while the hint hand points at its owner.</summary>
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
        if (waited >= seconds.Value && all?.Holds(Owner) != true) Finish();
    }
}
