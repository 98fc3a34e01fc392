using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Stores the first object whose box contains the touched point. The rotation of the objects and the depth of the point do not count. When
/// no box contains the point, nothing is stored.
/// </summary>
[AlsoNamed("FindObjectAtPoint")]
public sealed class QX_WRC_CannonShot : InstantAction
{
    public ArrayVar<SceneObject?> objectsCanTouch = new();
    public Var<Vector3> setTouchPosition = new();

    /// <summary>When set, the object that was hit is taken out of the array.</summary>
    public Var<bool> flag = new();
    public Var<SceneObject?> touchedSceneObject = new();

    /// <summary>Has no effect.</summary>
    public EventTarget eventTarget = new();

    /// <summary>Has no effect.</summary>
    public string? fsmEvent;

    protected override void Work()
    {
        var touched = setTouchPosition.Or(Finger.Point);
        var index = objectsCanTouch.Items.FindIndex(thing => IsHit(thing, touched));
        if (index < 0) return;
        touchedSceneObject.Value = objectsCanTouch[index];
        if (flag.Value) objectsCanTouch.RemoveAt(index);
    }

    private static bool IsHit(SceneObject? thing, Vector3 touched)
    {
        if (!thing || thing.GetComponent<BoxCollider>() is not { } box) return false;
        var scale = thing.Transform.WorldScale;
        var away = touched - thing.Transform.Position - Vector3.Scale(box.Center, scale);
        var half = Vector3.Scale(box.Size, scale) / 2;
        // The scale of a mirrored object is negative, and so is half its width.
        return MathF.Abs(away.x) <= MathF.Abs(half.x) && MathF.Abs(away.y) <= MathF.Abs(half.y);
    }
}

/// <summary>
/// Turns a barrel towards a point and throws a ball there. The barrel is drawn pointing up. The action finishes when the ball bursts.
/// </summary>
public sealed class ThrowSnowball : TweenAction
{
    private const float Seconds = 0.28f, TurnSeconds = 0.08f, Arc = 70, Recoil = 40, WidestTurn = 75, BurstSeconds = 1;

    public Var<SceneObject?> muzzle = new(), ball = new(), burst = new();

    /// <summary>The object that the player aimed at. The ball follows the object, so that it hits even when the object moves.</summary>
    public Var<SceneObject?> toObject = new();
    public Var<Vector3> to = new();

    /// <summary>Is sent when the ball bursts, for a state in which other actions still wait.</summary>
    public string? finishEvent;

    public override void Update()
    {
        base.Update();
        if (Finished) Send(finishEvent);
    }

    protected override IEnumerable<Tween> Begin(Transform barrel)
    {
        if (muzzle.Value?.Transform is not { } mouth || ball.Value is not { } model) yield break;
        var aim = to.Value - barrel.Position;
        var before = barrel.Rotation;
        barrel.EulerAngles = new(0, 0, Math.Clamp(MathF.Atan2(-aim.x, aim.y) * Mathf.Rad2Deg, -WidestTurn, WidestTurn));
        yield return barrel.PunchPosition(-barrel.Up * Recoil, Seconds, vibrations: 2);

        var from = mouth.Position;
        // The ball starts at once where the muzzle is after the turn.
        var aimed = barrel.Rotation;
        barrel.Rotation = before;
        yield return barrel.TurnTo(aimed, TurnSeconds);
        var goal = toObject.Value?.Transform;
        var end = to.Value with { z = from.z };
        var offset = goal ? end - goal.Position : Vector3.Zero;
        var flying = EngineObject.Clone(model, from, Quaternion.Identity).Transform;
        yield return Tweens.Run(0, 1, Seconds, Fly).With(Ease.Linear).For(flying).Then(() => Burst(flying));

        void Fly(float share)
        {
            if (goal) end = goal.Position + offset;
            // The ball flies along a parabola, which reaches the height Arc halfway.
            var height = Arc * 4 * share * (1 - share);
            flying.Position = Vector3.Lerp(from, end, share) + Vector3.Up * height;
        }
    }

    private void Burst(Transform landed)
    {
        if (burst.Value is { } puff) EngineObject.Destroy(EngineObject.Clone(puff, landed.Position, puff.Transform.Rotation), BurstSeconds);
        EngineObject.Destroy(landed.SceneObject);
    }
}

/// <summary>Writes the number of its object's children into a global in every frame.</summary>
[AlsoNamed("ChildrenCounter")]
public sealed class ZJ_PUS_CounterTrueShot : Script
{
    public string globalVarName = "";

    private Var<int>? counter;

    protected override void OnUpdate()
    {
        if (string.IsNullOrEmpty(globalVarName)) return;
        if (counter?.Name != globalVarName) counter = Globals.Find<int>(globalVarName);
        if (counter != null) counter.Value = Transform.ChildCount;
        else
        {
            EngineConsole.Warning($"there is no global int \"{globalVarName}\"");
            Enabled = false;
        }
    }
}
