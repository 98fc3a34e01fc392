using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Gives the car fuel and moves the slider, or switches the zoom.</summary>
[AlsoNamed("ControlCar")]
public sealed class XQ_AZB_EngineControl : InstantAction
{
    public enum Mode { SpeedControl, CameraControl }

    public Mode mode;
    public Var<float> speedDelta = new(), setSlideTo = new();
    public Var<bool> enableCinematicEffects = false;

    protected override void Work()
    {
        if (XQ_AZB_GameManager.instance is not { Alive: true } car) return;
        if (mode == Mode.CameraControl) car.EnableCinematicEffects(enableCinematicEffects.Value);
        else car.AddFuel(speedDelta.Or(XQ_AZB_GameManager.Unset), setSlideTo.Or(XQ_AZB_GameManager.Unset));
    }
}

/// <summary>Stores the seconds until the car stands, and whether the game is in its end phase.</summary>
[AlsoNamed("CheckFuel")]
public sealed class XQ_AZB_CheckEngineFuel : MachineAction
{
    public Var<float> engineTime = new();
    public Var<bool> endGame = new(), onUpdate = new();

    public override void Enter() => Update();

    public override void Update()
    {
        if (XQ_AZB_GameManager.instance is { Alive: true } car)
        {
            engineTime.Value = car.CurrentEngineTime;
            endGame.Value = car.EndGame;
        }
        if (!onUpdate.Value) Finish();
    }
}

/// <summary>Slides a tile to the left by its length, <see cref="tileSizeZ"/>, and jumps back.</summary>
[AlsoNamed("ScrollRoad")]
public sealed class XQ_AZB_BGScroller : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> scrollSpeed = 150f, tileSpeedModifier = 1f;

    /// <summary>The length of the tile. Without a value, it is measured.</summary>
    public Var<float> tileSizeZ = new();

    /// <summary>
    /// How far the tile has slid at the start. When several tiles form a road, each tile has another value, so that the tiles jump back one
    /// after another.
    /// </summary>
    public Var<float> headStart = 0f;

    private Way way = new();
    private float measuredLength;

    public override void Enter()
    {
        if (sceneObject.Value is not { } tile) return;
        way = tile.Remembered<Way>();
        if (!tileSizeZ.Bound) tile.Transform.SettleSize();
        // A tile may still be hidden when its road begins to move.
        measuredLength = BoundsTool.GetBounds(tile.Transform, includeInActive: !tile.ActiveInHierarchy).Size.x;
        // A tile that still lies where it was left slides on from there.
        if (tile.Transform.LocalPosition == way.LeftAt) return;
        way.Start = tile.Transform.LocalPosition;
        way.Slid = headStart.Value;
        Show();
    }

    public override void Exit() => way.LeftAt = sceneObject.Value?.Transform.LocalPosition;

    public override void Update()
    {
        way.Slid += Time.Delta * scrollSpeed.Value * tileSpeedModifier.Value;
        Show();
    }

    private void Show()
    {
        var length = tileSizeZ.Or(measuredLength);
        way.Slid = length > 0 ? Mathf.Repeat(way.Slid, length) : 0;
        if (sceneObject.Value?.Transform is not { } tile) return;
        // The place is counted from the parent, so that a whole road can be moved while it scrolls.
        tile.LocalPosition = way.Start;
        tile.Position += Vector3.Left * way.Slid;
    }

    /// <summary>The way of a tile. Its places are counted from the tile's parent.</summary>
    private sealed class Way
    {
        public Vector3 Start;
        public float Slid;

        /// <summary>Where the tile was when a state that scrolls it was last left.</summary>
        public Vector3? LeftAt;
    }
}

/// <summary>Another car on the road: it pulls ahead of a slow player and falls behind a fast one.</summary>
[AlsoNamed("DriveRivalCar")]
public sealed class XQ_AZB_EnemyCarController : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> minXPosition = float.MinValue, maxXPosition = float.MaxValue, speed = 150f, normalSpeed = 3f;

    public override void Update()
    {
        if (sceneObject.Value?.Transform is not { } car) return;
        var playerSpeed = XQ_AZB_GameManager.instance?.CurrentSpeed ?? 0;
        var x = car.Position.x + (normalSpeed.Value - playerSpeed) * speed.Value * Time.Delta;
        // Math.Clamp would throw if the graph set a minimum above the maximum.
        car.Position = car.Position with { x = MathF.Max(minXPosition.Value, MathF.Min(x, maxXPosition.Value)) };
    }
}
