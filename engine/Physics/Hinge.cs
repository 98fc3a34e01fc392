using nkast.Aether.Physics2D.Dynamics.Joints;
using SimulatedBody = nkast.Aether.Physics2D.Dynamics.Body;

namespace Kelvo.Engine;

/// <summary>Holds two bodies together at a point about which they turn.</summary>
[Needs(typeof(Body))]
public sealed class Hinge : Component
{
    private Body? connected;
    private Vector2 anchor, connectedAnchor;
    private bool autoAnchor = true;

    /// <summary>True when the joint must be made, or made again because a setting has changed.</summary>
    private bool dirty = true;
    private RevoluteJoint? joint;

    /// <summary>
    /// The sizes of the two objects when the joint was made. When an object grows, its anchor moves, and the joint is renewed.
    /// </summary>
    private Vector2 jointSizes;

    /// <summary>The other body. When null, the hinge holds this body to a fixed point of the world.</summary>
    [Authored] public Body? ConnectedBody { get => connected; set { connected = value; dirty = true; } }

    /// <summary>The place of the hinge in the local space of this object.</summary>
    [Authored] public Vector2 Anchor { get => anchor; set { anchor = value; dirty = true; } }

    /// <summary>
    /// The place of the hinge in the local space of the connected body, or in world space without one. With <see cref="AutoAnchor"/> this
    /// is calculated when the joint is made, from where the two bodies are then.
    /// </summary>
    [Authored] public Vector2 ConnectedAnchor { get => connectedAnchor; set { connectedAnchor = value; dirty = true; } }
    [Authored] public bool AutoAnchor { get => autoAnchor; set { autoAnchor = value; dirty = true; } }

    private Vector3 WrittenAnchor => connected ? connected.Transform.TransformPoint(connectedAnchor) : connectedAnchor;

    /// <summary>Makes or renews the joint before a step.</summary>
    internal void Prepare()
    {
        var sizes = new Vector2(SizeOf(Transform), connected ? SizeOf(connected.Transform) : 0);
        if (!dirty && sizes == jointSizes) return;
        Drop();
        if (GetComponent<Body>()?.Inner is not { } own) return;
        // After the connected body is destroyed, this body is held by nothing and falls.
        if (connected is { Alive: false }) return;
        var other = connected ? connected.Inner : Simulation2D.Ground;
        // The connected body is disabled. The hinge stays dirty, so the joint is made in the first step after the body is enabled.
        if (other == null) return;
        dirty = false;
        jointSizes = sizes;
        var here = Transform.TransformPoint(anchor);
        if (autoAnchor) connectedAnchor = connected ? connected.Transform.InverseTransformPoint(here) : here;
        // An object that begins to grow has the size 0, so its connectedAnchor does not lead back to this point.
        var there = autoAnchor ? here : WrittenAnchor;
        var ownPoint = own.GetLocalPoint(Simulation2D.ToMetres(here));
        var otherPoint = other.GetLocalPoint(Simulation2D.ToMetres(there));
        joint = new RevoluteJoint(own, other, ownPoint, otherPoint);
        Simulation2D.World.Add(joint);
    }

    /// <summary>
    /// Called before a body is removed from the simulation, which also removes its joints. When the body comes back, <see cref="Prepare"/>
    /// makes a new joint.
    /// </summary>
    internal void Lose(SimulatedBody body)
    {
        if (joint?.BodyA == body || joint?.BodyB == body) Drop();
    }

    protected override void OnEnable() => Simulation2D.Hinges.Add(this);

    protected override void OnDisable()
    {
        Simulation2D.Hinges.Remove(this);
        Drop();
    }

    /// <summary>
    /// Measured as the side of a square with the same area. Unlike width and height, this stays the same while the object turns below a
    /// stretched parent.
    /// </summary>
    private static float SizeOf(Transform t)
    {
        ref readonly var m = ref t.LocalToWorld;
        return MathF.Sqrt(MathF.Abs(m.m00 * m.m11 - m.m01 * m.m10));
    }

    private void Drop()
    {
        // A reset makes a new world, which does not contain the old joint.
        if (joint != null && Simulation2D.World.JointList.Contains(joint)) Simulation2D.World.Remove(joint);
        joint = null;
        dirty = true;
    }
}
