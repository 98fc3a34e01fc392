using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves an item in the direction of the tilt, or down if there is no tilt. The letter turns too. The action never finishes.
/// </summary>
public sealed class QJ_ROPE_GravityRope3D : MachineAction
{
    private const float TurnPerFrame = 0.05f, LeastTurn = 22.5f, MostTurn = 45;

    public Var<SceneObject?> managedItem = new(), letter = new();

    /// <summary>In spite of its name, this flag only lets the tilt steer. When it is off, the item moves straight down.</summary>
    public Var<bool> canMove = false;

    /// <summary>How far the item moves in each frame.</summary>
    public Var<float> radius = 10f;

    /// <summary>These four have no effect.</summary>
    public Var<bool> canShowDublicate = false, takeLetter = false;
    public Var<float> speedMove = 2.3f;
    public AccSimulate? acc;

    private Quaternion calibrateQuaternion;

    private Direction direction = new();
    private Body? item;

    public override void Enter()
    {
        var gravityWhenFlat = new Vector3(0, 0, -1);
        calibrateQuaternion = Quaternion.FromTo(gravityWhenFlat, Input.Acceleration);
        item = managedItem.Value?.GetComponent<Body>();
        if (item) direction = item.Remembered<Direction>();
    }

    public override void Update()
    {
        // The tilt at Enter is added to each later tilt.
        var tiltedGravity = calibrateQuaternion * Input.Acceleration;
        // Rounding hides the slightest movements of the hand. Half of the full tilt already steers all the way to one side.
        var tilt = MathF.Round(tiltedGravity.x, 2);
        var steering = canMove.Value ? 2 * tilt : 0;
        direction.Angle = Mathf.MoveTowards(direction.Angle, Swing.Angle(steering), TurnPerFrame);
        // This number is -1 when the item moves to the left, 0 when it moves straight down, and 1 when it moves to the right.
        var sideways = direction.Angle / (MathF.PI / 2) + 1;
        var turn = Mathf.Lerp(LeastTurn, MostTurn, MathF.Abs(sideways));
        // The letter never faces straight ahead. When the item moves straight down, the letter is turned to the left.
        var isTurnedRight = sideways > 0;
        letter.Value?.Transform.LocalEulerAngles = new(0, isTurnedRight ? turn : -turn, 0);
    }

    // Between two physics steps, the item is shown on its way. A movement that began there would fall behind.
    public override void FixedUpdate()
    {
        if (!item) return;
        var way = radius.Value * Time.Delta / Time.FrameLength;
        item.MovePosition(Swing.End(item.Transform.Position, way, direction.Angle));
    }

    /// <summary>
    /// The direction of an item's movement in radians: 0 is to the right, -π/2 is straight down, and -π is to the left. It begins at 0, so
    /// the item first moves to the right.
    /// </summary>
    private sealed class Direction
    {
        public float Angle;
    }
}
