using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.HintHand;
using static Kelvo.ToolKit.Games.WJ_PICCA_LEVEL_MANAGMENT;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Lays out a ball of dough. The dough spreads while the child moves the rolling pin up and down. In some levels, the child can also move
/// the pin with two fingers or by tilting the screen, but one finger is always enough.
/// </summary>
public sealed class RollDough : KitchenStep
{
    /// <summary>The dough is ready when the pin has moved this far in all. The way that the hint hand shows is a little longer.</summary>
    private const float WayToRoll = 1300;

    /// <summary>How far the pin can move up and down from the height 0.</summary>
    private const float Reach = 250;

    /// <summary>The pin follows the finger by at most this distance in a frame.</summary>
    private const float MostPerFrame = 70;

    /// <summary>The scale of the dough before it is rolled.</summary>
    private const float BallSize = 0.45f;

    public SceneObject template = null!, pin = null!, board = null!;
    public Var<SkalkaMoveType> mode = new();
    public Var<SceneObject?> store = new();

    protected override bool TakesBoard => true;

    protected override Hint HintFor(SceneObject thing) =>
        Hint.Stroke(thing.Transform.Position, new(0, Reach), new(0, -Reach), new(0, Reach));

    protected override IEnumerator Steps()
    {
        var dough = EngineObject.Clone(template, Owner).Transform;
        store.Value = dough.SceneObject;
        var roller = pin.Transform;
        var y = -Reach;
        roller.Position = roller.Position with { y = y };
        // The state machine of the pin moves the pin when the screen is tilted.
        pin.GetComponent<StateMachine>()!.Enabled = mode.Value == SkalkaMoveType.Accelerometer;
        GrowIn(dough, BallSize);
        GrowIn(roller);
        Want(pin);
        var held = false;
        var rolled = 0f;
        while (rolled < WayToRoll)
        {
            yield return null;
            held = (held || IsTaken()) && Finger.IsDown;
            if (held) Finger.Keep();
            // While nobody holds the pin, the tilt may have moved it.
            var next = held ? Mathf.MoveTowards(y, HandHeight(), MostPerFrame) : roller.Position.y;
            next = Math.Clamp(next, -Reach, Reach);
            rolled += MathF.Abs(next - y);
            y = next;
            roller.Position = roller.Position with { y = y };
            var size = Mathf.Lerp(BallSize, 1, rolled / WayToRoll);
            // Before the pin has moved, the dough may still be growing in.
            if (rolled > 0) dough.LocalScale = new(size, size, 1);
        }
        // If the child was very quick, the tween of GrowIn still runs. It must not change the final scale.
        Tweens.Complete(dough);
        dough.LocalScale = Vector3.One;
    }

    private bool IsTaken() => Pressed is { } thing && (thing == pin || thing == board);

    private float HandHeight()
    {
        var byTwo = mode.Value == SkalkaMoveType.TwoTouches && Input.TouchCount > 1;
        if (!byTwo || Camera.Main is not { } camera) return Finger.Point.y;
        var middle = (Input.GetTouch(0).Position + Input.GetTouch(1).Position) / 2;
        return camera.ScreenToWorld(middle).y;
    }
}
