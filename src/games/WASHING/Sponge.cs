using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Goes with the finger that takes it or touches the bather. The water washes off only the mud that it rubs.</summary>
public sealed class Sponge : Script
{
    private const float Reach = 240, LeastStep = 3, Patience = 0.2f, LoosenedInFrame = 0.02f;

    /// <summary>Its child sits in the tub.</summary>
    public Transform bath = null!;
    public Particles water = null!;

    private Vector3 home;
    private bool held;
    private float movedAt;

    private Transform? Head => bath.Descend(0, 0, 0);

    protected override void OnStart() => home = Transform.Position;

    protected override void OnUpdate()
    {
        if (InputMT.GetMouseButtonDown(0)) held = IsTaken();
        held &= InputMT.GetMouseButton(0);
        var goal = held ? (Vector3)Finger.Point with { z = home.z } : home;
        if (held && Vector3.Distance(Transform.Position, goal) > LeastStep) movedAt = Time.SinceSceneLoad;
        Transform.Position = Vector3.Lerp(Transform.Position, goal, 0.4f);
        var isRubbing = held && Time.SinceSceneLoad - movedAt < Patience;
        water.Hits = isRubbing && Rub();
    }

    private bool IsTaken() =>
        InputMT.Raycast(InputMT.mousePosition) is { } touched && (touched == SceneObject || touched.Transform.IsChildOf(bath));

    /// <summary>
    /// Loosens the mud below the sponge, if there is any. That piece becomes the last, since the water washes the last one off first.
    /// </summary>
    private bool Rub()
    {
        var mud = Head?.Children.Where(WaterDrops.IsDirt).MinBy(Distance);
        if (!mud || Distance(mud) > Reach) return false;
        mud.SiblingIndex = mud.Parent!.ChildCount - 1;
        if (mud.GetComponent<Renderer>()?.Material is { } look) look.Color = look.Color.WithAlpha(look.Color.a - LoosenedInFrame);
        return true;
    }

    private float Distance(Transform mud) => Vector2.Distance(mud.Position, Transform.Position);
}
