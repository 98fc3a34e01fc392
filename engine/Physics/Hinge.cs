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

    /// <summary>Makes or renews the joint before a step.</summary>
    internal void Prepare()
    {
        if (!dirty) return;
        Drop();
        if (GetComponent<Body>()?.Inner is not { } own) return;
        // After the connected body is destroyed, this body is held by nothing and falls.
        if (connected is { Alive: false }) return;
        var other = connected ? connected.Inner : Simulation2D.Ground;
        // The connected body is disabled. The hinge stays dirty, so the joint is made in the first step after the body is enabled.
        if (other == null) return;
        dirty = false;
        var here = Transform.TransformPoint(anchor);
        if (autoAnchor) connectedAnchor = connected ? connected.Transform.InverseTransformPoint(here) : here;
        var there = connected ? connected.Transform.TransformPoint(connectedAnchor) : (Vector3)connectedAnchor;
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

    private void Drop()
    {
        // A reset makes a new world, which does not contain the old joint.
        if (joint != null && Simulation2D.World.JointList.Contains(joint)) Simulation2D.World.Remove(joint);
        joint = null;
        dirty = true;
    }
}
