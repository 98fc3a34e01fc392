using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Places a character's body and limbs for a <see cref="Stance"/>. Any part may be missing.</summary>
internal sealed class Skeleton
{
    // The angles of fully raised and fully lowered arms, in degrees above level.
    private const float ArmUp = 50, AnimalArmUp = 30, ArmDown = -58;

    // The shadow shrinks while the character rises. From HighHop upwards, it keeps its smallest size.
    private const float HighHop = 364, SmallestShadow = 0.3f;

    // How much a stretched body gets thinner. With 0 it would keep its width, and with 1 its area.
    private const float Thinning = 0.7f;

    private static readonly Vector2 Soles = new(0, Rig.Ground), Middle = new(0, -40);

    // The trunk of a food is its head. The trunk of an animal is its torso, and its neck moves with the torso.
    private readonly Transform? trunk, neck, legL, legR, armL, armR, leaves, tail, shadow;
    private readonly float drawnArmL, drawnArmR;

    // Foods have no torso. Some games show only the head of an animal, which then has no torso either and moves like a food.
    private readonly bool hasTorso;

    // These two follow the lean and the hop of the body with a delay. Leaves and tail swing by the difference.
    private float lagLean, lagHop;

    // A higher speed makes the delay of lagLean and lagHop shorter.
    private const float LagSpeed = 8;

    public Skeleton(Transform body)
    {
        trunk = body.FindDescendant(Rig.Torso);
        neck = body.FindDescendant(Rig.Neck);
        hasTorso = trunk;
        if (!hasTorso)
        {
            // The trunk of an animal without a torso is its neck, which carries the head. A food has no neck, so its head is the trunk.
            trunk = neck ?? body.FindDescendant(Rig.Head);
            neck = null;
        }
        legL = body.FindDescendant(Rig.LegL);
        legR = body.FindDescendant(Rig.LegR);
        armL = body.FindDescendant(Rig.ArmL);
        armR = body.FindDescendant(Rig.ArmR);
        leaves = body.FindDescendant(Rig.Leaves);
        tail = body.FindDescendant(Rig.Tail);
        shadow = body.FindDescendant(Rig.Shadow);
        drawnArmL = Elevation(armL);
        drawnArmR = Elevation(armR);
    }

    public void Place(in Stance stance)
    {
        // The height never becomes 0, because the width would then be infinite.
        var tall = MathF.Max(0.1f, 1 + stance.stretch);
        var scale = new Vector2(1 / MathF.Pow(tall, Thinning), tall) * (1 + stance.grow);
        Carry(trunk, stance, scale, stance.lean);
        Carry(legL, stance, scale, -stance.legL);
        Carry(legR, stance, scale, stance.legR);
        if (neck && trunk)
        {
            var fromTrunk = Vector2.Scale(neck.Rest - trunk.Rest, scale);
            // The neck leans further than the trunk.
            Put(neck, trunk.LocalPosition + trunk.LocalRotation * fromTrunk, scale, stance.spin + stance.lean * 1.5f);
        }
        Turn(armL, -Raise(drawnArmL, stance.armL));
        Turn(armR, Raise(drawnArmR, stance.armR));
        Trail(stance);
        var shadowSize = (1 + stance.grow) * Mathf.Lerp(1, SmallestShadow, stance.hop / HighHop);
        if (shadow) Put(shadow, (Vector2)shadow.Rest + new Vector2(stance.shift, 0), new(shadowSize, shadowSize), 0);
    }

    /// <summary>Leaves and tails swing a moment after the body.</summary>
    private void Trail(in Stance stance)
    {
        lagLean = Mathf.Lerp(lagLean, stance.lean, LagSpeed * Time.Delta);
        lagHop = Mathf.Lerp(lagHop, stance.hop, LagSpeed * Time.Delta);
        var swing = (lagLean - stance.lean) * 1.2f + (lagHop - stance.hop) * 0.1f;
        // What is called the leaves of an animal are its ears or its mane. They are stiffer than the leaves of a food.
        Turn(leaves, Math.Clamp(swing, -9, 9) * (hasTorso ? 0.4f : 1));
        // The tail swings further than the leaves, and it also leans with the body.
        Turn(tail, Math.Clamp(swing * 2 + lagLean * 4, -24, 24));
    }

    /// <summary>Moves a part with the whole figure, which is squashed onto its soles and spins about its middle.</summary>
    private static void Carry(Transform? part, in Stance stance, Vector2 scale, float turn)
    {
        if (!part) return;
        var squashed = Soles + Vector2.Scale((Vector2)part.Rest - Soles, scale);
        var spun = Middle + (Vector2)(Quaternion.Euler(0, 0, stance.spin) * (squashed - Middle));
        Put(part, spun + new Vector2(stance.shift, stance.hop), scale, stance.spin + turn);
    }

    private static void Put(Transform part, Vector2 place, Vector2 scale, float turn)
    {
        part.LocalPosition = new(place.x, place.y, part.LocalPosition.z);
        part.LocalScale = new(scale.x, scale.y, 1);
        Turn(part, turn);
    }

    private static void Turn(Transform? part, float degrees)
    {
        if (part) part.LocalRotation = Quaternion.Euler(0, 0, degrees);
    }

    /// <summary>
    /// Returns by how many degrees an arm turns upwards. Arms are drawn at different angles, but a fully raised arm always has the same
    /// angle, and so has a fully lowered arm.
    /// </summary>
    private float Raise(float drawn, float amount)
    {
        var raised = hasTorso ? AnimalArmUp : ArmUp;
        var goal = amount < 0 ? ArmDown : raised;
        return (goal - drawn) * MathF.Abs(amount);
    }

    /// <summary>Returns the angle at which the arm is drawn. It is 0 for a level arm and positive for a raised one.</summary>
    private static float Elevation(Transform? arm)
    {
        if (arm?.GetComponent<MeshFilter>()?.SharedMesh is not { } mesh) return 0;
        // The origin of the mesh is the shoulder. So the arm points from the origin to the centre of the mesh.
        var direction = mesh.Bounds.center;
        return MathF.Atan2(direction.y, MathF.Abs(direction.x)) * Mathf.Rad2Deg;
    }
}
