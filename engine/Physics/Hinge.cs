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

    /// <summary>The joint is missing, or made from earlier settings.</summary>
    private bool dirty = true;
    private RevoluteJoint? joint;

    /// <summary>The other body; null pins this one to the world.</summary>
    [Authored] public Body? ConnectedBody { get => connected; set { connected = value; dirty = true; } }

    /// <summary>The place on this body, in its own units.</summary>
    [Authored] public Vector2 Anchor { get => anchor; set { anchor = value; dirty = true; } }

    /// <summary>The place on the other body; it follows from the present placement unless <see cref="AutoAnchor"/> is off.</summary>
    [Authored] public Vector2 ConnectedAnchor { get => connectedAnchor; set { connectedAnchor = value; dirty = true; } }
    [Authored] public bool AutoAnchor { get => autoAnchor; set { autoAnchor = value; dirty = true; } }

    /// <summary>Makes or renews the joint before a step.</summary>
    internal void Prepare()
    {
        if (!dirty) return;
        Drop();
        if (GetComponent<Body>()?.Inner is not { } own) return;
        // What hung on a destroyed body falls.
        if (connected is { Alive: false }) return;
        var other = connected ? connected.Inner : Simulation2D.Ground;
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

    /// <summary>The simulation drops a body's joints with the body, so this one is made anew when the body comes back.</summary>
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
        if (joint != null && Simulation2D.World.JointList.Contains(joint)) Simulation2D.World.Remove(joint);
        joint = null;
        dirty = true;
    }
}
