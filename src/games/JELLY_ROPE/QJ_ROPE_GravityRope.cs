using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Widgets;
using JollyDishes;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Swings the rope's end by swipe, tap or tilt. While the rope hangs in the middle, a waiting letter can fly up to it. The action never
/// finishes.
/// </summary>
[AlsoNamed("SwingRope")]
public sealed class QJ_ROPE_GravityRope : MachineAction
{
    private const float TiltFollow = 2, SwingBegins = 0.3f, SwingEnds = 0.2f;

    /// <summary>
    /// The light on the letter turns by <see cref="LightTurn"/> while the rope turns by one radian. Its angle is <see cref="LightAtRight"/>
    /// while the rope is all the way to the right. Both numbers are kept for old scenes.
    /// </summary>
    private const float LightTurn = MathF.PI / 2, LightAtRight = MathF.PI - 2;
    private static readonly int LightAngle = Shader.PropertyId("_LightAngle");

    /// <summary>The rope's end, which needs a body, and the centre around which the end swings.</summary>
    public Var<SceneObject?> managedItem = new(), hook = new();

    /// <summary>The length of the rope. Without a value, the rope keeps the length that it has when it is first swung.</summary>
    public Var<float> radius = new();

    /// <summary>The limits for the movement of the rope's end in one physics step, in units and in radians.</summary>
    public Var<float> ropeMoveSpeed = 10f, angularSpeed = 0.025f;

    /// <summary>The food that was tapped. The rope swings to the side where the food is.</summary>
    public Var<SceneObject?> clickCake = new();
    public Var<float> swipeX = new();

    /// <summary>Set to true while the tilt steers the rope, because there is neither a tap nor a swipe.</summary>
    public Var<bool> nowAcceleration = true;
    public RichTextBase? accText;

    /// <summary>Has no effect.</summary>
    public AccSimulate? acc;

    /// <summary>
    /// While true, the duplicate letter flies whenever the rope is in the middle zone. If this is a variable, it is set to false when the
    /// letter has arrived.
    /// </summary>
    public Var<bool> takeLetter = false;
    public Var<SceneObject?> letter = new(), letterDublicate = new();

    /// <summary>The local position to which the duplicate returns after its flight.</summary>
    public Var<Vector3> letterDublicatePosStart = new();
    public Var<float> gravityZoneSize = 0.5f, letterMoveSpeed = 2.3f;

    /// <summary>The tilt of the screen. It follows the real tilt smoothly.</summary>
    private float accAngle;
    private bool swingCounted;

    public override void Enter() => accAngle = 0;

    public override void FixedUpdate()
    {
        if (managedItem.Value?.GetComponent<Body>() is not { } end || hook.Value is not { } centre) return;
        var onRope = letter.Value?.GetComponent<RichTextBase>();
        var rope = end.Remembered<Rope>();
        rope.Length ??= Vector2.Distance(end.Transform.Position, centre.Transform.Position);
        rope.Angle = Mathf.MoveTowards(rope.Angle, Swing.Angle(Steering()), angularSpeed.Value);
        onRope?.FontMaterial.SetFloat(LightAngle, LightAtRight + LightTurn * rope.Angle);
        var goal = Swing.End(centre.Transform.Position, radius.Or(rope.Length.Value), rope.Angle);
        end.MovePosition(Vector2.MoveTowards(end.Transform.Position, goal, ropeMoveSpeed.Value));
        var isInMiddle = MathF.Abs(goal.x) < gravityZoneSize.Value;
        if (takeLetter.Value && isInMiddle && onRope) FlyLetter(onRope);
    }

    private float Steering()
    {
        nowAcceleration.Value = !clickCake.Value && swipeX.Value == 0;
        if (swipeX.Value != 0) return Swing.BySwipe(swipeX.Value);
        if (clickCake.Value is { } food) return food.Transform.Position.x > 0 ? Swing.Widest : -Swing.Widest;
        return ByTilt();
    }

    private float ByTilt()
    {
        accAngle = Mathf.Lerp(accAngle, Input.Acceleration.x, TiltFollow * Time.Delta);
        if (accText) accText.Text = $"{Input.Acceleration}\nAngle : {accAngle}";
        // A swing ends at a smaller tilt than it begins, so that a trembling hand does not count as many swings.
        if (MathF.Abs(accAngle) < SwingEnds) swingCounted = false;
        if (MathF.Abs(accAngle) > SwingBegins && !swingCounted)
        {
            swingCounted = true;
            QX_Analytics.SetUsedByAccelerometerJYR();
        }
        return Math.Clamp(accAngle, -Swing.Widest, Swing.Widest);
    }

    private void FlyLetter(RichTextBase onRope)
    {
        if (letterDublicate.Value?.GetComponent<RichTextBase>() is not { SceneObject.ActiveSelf: true } waiting) return;
        var flying = waiting.Transform;
        var goal = onRope.Transform.Position;
        flying.Position = Vector3.MoveTowards(flying.Position, goal, letterMoveSpeed.Value * Time.Delta);
        // The letter comes from below, so its height tells whether it has arrived. Rounding can leave it slightly too low at its goal, so a
        // tiny gap counts as arrived.
        if (flying.Position.y < goal.y - 0.001f) return;
        Audio.PlaySound("GAMES/JELLY_ROPE/LETTER_TO_ROPE");
        onRope.Text = waiting.Text;
        waiting.Text = "";
        onRope.FontMaterial = new(waiting.FontMaterial);
        flying.LocalPosition = letterDublicatePosStart.Value;
        waiting.SceneObject.SetActive(false);
        onRope.SceneObject.SetActive(true);
        takeLetter.SetIfNamed(false);
    }

    private sealed class Rope
    {
        /// <summary>
        /// The angle in radians: 0 is to the right, -π/2 is straight down, and -π is to the left. It begins at 0, so a hanging rope is
        /// first pulled to the right, for old scenes.
        /// </summary>
        public float Angle;

        /// <summary>It is not measured anew in each state, because the end of a rope that swings fast is too near to the hook.</summary>
        public float? Length;
    }
}
