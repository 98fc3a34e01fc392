using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Moves the gate's panel up or down, so that no answer lies over the button that opened the gate.</summary>
public sealed class ParentalGateDodge : Script
{
    private const float FingerRadius = 50;

    /// <summary>The centre and the size of the box around the answers, in this object's units.</summary>
    public Vector2 answersAt, answersSize;

    /// <summary>How far the panel can move and stay on the screen.</summary>
    public float room;

    protected override void OnStart()
    {
        if (Camera.Main is not { } camera) return;
        var pointer = camera.ScreenToWorld(InputMT.mousePosition);
        var finger = new Bounds(Transform.InverseTransformPoint(pointer), Vector3.One * (2 * FingerRadius));
        var shift = ShiftFrom(WithButton(finger));
        // The panel can't move far enough from a very large button, and for an endless one the shift is not even a number. Then the panel
        // only moves away from the spot that was tapped.
        var hasRoom = MathF.Abs(shift) <= room;
        if (!hasRoom) shift = ShiftFrom(finger);
        Transform.LocalPosition += new Vector3(0, shift * Transform.LocalScale.y);
    }

    private Bounds WithButton(Bounds spot)
    {
        if (InputMT.LastPressed is not { Alive: true } button || button.GetComponent<Collider>() is not { } collider) return spot;
        spot.Encapsulate(Transform.InverseTransformPoint(collider.Bounds.Min));
        spot.Encapsulate(Transform.InverseTransformPoint(collider.Bounds.Max));
        return spot;
    }

    /// <summary>Returns the shortest vertical shift after which the answers no longer overlap the box.</summary>
    private float ShiftFrom(Bounds box)
    {
        var way = answersAt - (Vector2)box.center;
        var reach = answersSize / 2 + (Vector2)box.extents;
        if (MathF.Abs(way.x) >= reach.x || MathF.Abs(way.y) >= reach.y) return 0;
        return MathF.CopySign(reach.y, way.y) - way.y;
    }
}
