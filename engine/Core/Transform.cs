namespace Kelvo.Engine;

/// <summary>Holds an object's placement and its place in the hierarchy. World values are up to date right after every change.</summary>
public partial class Transform : Component
{
    private Transform? parent;
    private Vector3 rest, localPosition, localScale = Vector3.One;
    private Quaternion localRotation = Quaternion.Identity;
    private Matrix4 world, inverse;
    private bool worldValid, inverseValid;
    private int version;

    internal List<Transform> ChildList { get; private set; } = [];

    /// <summary>As long as this number stays the same, <see cref="LocalToWorld"/> is the same matrix.</summary>
    public int Version
    {
        get
        {
            // A parent only tells of its moves after the matrix was read.
            _ = LocalToWorld;
            return version;
        }
    }

    /// <summary>
    /// The local position of the object while <see cref="At"/> is zero, such as the place of an arm on its body. Setting another rest
    /// position moves the object along, because At keeps its value.
    /// </summary>
    [Authored]
    public Vector3 Rest
    {
        get => rest;
        set
        {
            var at = At;
            rest = value;
            At = at;
        }
    }

    /// <summary>The local position counted from <see cref="Rest"/>. Files and clips set this position under the name "at".</summary>
    public virtual Vector3 At { get => localPosition - rest; set => LocalPosition = rest + value; }

    [Authored]
    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            // Equals compares exactly, while the operator == takes very near positions for equal.
            if (localPosition.Equals(value)) return;
            localPosition = value;
            Moved();
        }
    }

    [Authored]
    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation.Equals(value)) return;
            localRotation = value;
            Moved();
        }
    }

    [Authored]
    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale.Equals(value)) return;
            localScale = value;
            Moved();
        }
    }

    /// <summary>The angles in degrees, read back as 0 to 360.</summary>
    public Vector3 LocalEulerAngles { get => localRotation.EulerAngles; set => LocalRotation = Quaternion.Euler(value); }
    public Vector3 EulerAngles { get => Rotation.EulerAngles; set => Rotation = Quaternion.Euler(value); }

    /// <summary>The place in the world. Along an axis where the parent's scale is 0, setting it has no effect.</summary>
    public Vector3 Position
    {
        get => parent == null ? localPosition : LocalToWorld.Position;
        set => LocalPosition = parent == null ? value : parent.LocalPlace(value, localPosition);
    }

    /// <summary>How the object is seen turned. Below a mirrored parent, it turns the other way round.</summary>
    public Quaternion Rotation
    {
        get => parent == null ? localRotation : parent.Rotation * parent.Mirror(localRotation);
        set => LocalRotation = parent == null ? value : parent.Mirror(parent.Rotation.Inverse * value).Normalized;
    }

    /// <summary>
    /// The scale along the object's own axes, with the scales of all parents. On an axis where the parent's scale is 0, setting it has no
    /// effect.
    /// </summary>
    public Vector3 WorldScale
    {
        get
        {
            if (parent == null) return localScale;
            return ScaleOf(Matrix4.Rotate(Rotation.Inverse) * LocalToWorld);
        }
        set
        {
            var above = parent?.WorldScale ?? Vector3.One;
            LocalScale = new(
                Local(value.x, above.x, localScale.x),
                Local(value.y, above.y, localScale.y),
                Local(value.z, above.z, localScale.z));

            static float Local(float wanted, float above, float present) => above == 0 ? present : wanted / above;
        }
    }

    public Vector3 Right { get => Rotation * Vector3.Right; set => Rotation = Quaternion.FromTo(Vector3.Right, value); }
    public Vector3 Up { get => Rotation * Vector3.Up; set => Rotation = Quaternion.FromTo(Vector3.Up, value); }
    public Vector3 Forward { get => Rotation * Vector3.Forward; set => Rotation = Quaternion.LookRotation(value); }

    public ref readonly Matrix4 LocalToWorld
    {
        get
        {
            if (worldValid) return ref world;
            var local = Matrix4.TRS(localPosition, localRotation, localScale);
            world = parent == null ? local : parent.LocalToWorld * local;
            worldValid = true;
            return ref world;
        }
    }

    /// <summary>Along an axis with scale 0 all points get the local coordinate 0.</summary>
    public ref readonly Matrix4 WorldToLocal
    {
        get
        {
            if (inverseValid) return ref inverse;
            inverse = FiniteInverse(LocalToWorld);
            inverseValid = true;
            return ref inverse;
        }
    }

    public Vector3 TransformPoint(Vector3 point) => LocalToWorld.MultiplyPoint3x4(point);
    public Vector3 InverseTransformPoint(Vector3 point) => WorldToLocal.MultiplyPoint3x4(point);

    /// <summary>Turns and scales the vector, but does not add the position.</summary>
    public Vector3 TransformVector(Vector3 vector) => LocalToWorld.MultiplyVector(vector);
    public Vector3 InverseTransformVector(Vector3 vector) => WorldToLocal.MultiplyVector(vector);

    /// <summary>Turns and mirrors the direction like the object, but neither scales it nor adds the position.</summary>
    public Vector3 TransformDirection(Vector3 direction) => Rotation * Vector3.Scale(Sides, direction);
    public Vector3 InverseTransformDirection(Vector3 direction) => Vector3.Scale(Sides, Rotation.Inverse * direction);

    /// <summary>Moves the object along its own axes, or along those of the world.</summary>
    public void Translate(Vector3 way, bool inWorld = false) => Position += inWorld ? way : TransformDirection(way);

    /// <summary>Turns the object about its own axes, or about those of the world.</summary>
    public void Rotate(Vector3 degrees, bool inWorld = false)
    {
        if (inWorld) Rotation = Quaternion.Euler(degrees) * Rotation;
        else LocalRotation *= Quaternion.Euler(degrees);
    }

    public void Rotate(float x, float y, float z) => Rotate(new Vector3(x, y, z));

    public void RotateAround(Vector3 point, Vector3 axis, float degrees)
    {
        var turn = Quaternion.AngleAxis(degrees, axis);
        Position = point + turn * (Position - point);
        Rotation = turn * Rotation;
    }

    public void LookAt(Vector3 target) => LookAt(target, Vector3.Up);
    public void LookAt(Vector3 target, Vector3 up) => Rotation = Quaternion.LookRotation(target - Position, up);

    /// <summary>Only for a new transform, because the matrices are not updated.</summary>
    internal void CopyPlacement(Transform from)
    {
        rest = from.rest;
        localPosition = from.localPosition;
        localRotation = from.localRotation;
        localScale = from.localScale;
    }

    /// <summary>Called when the world placement may have changed.</summary>
    protected virtual void OnMoved() { }

    protected internal void Moved()
    {
        // The matrix of a descendant is calculated from this one, so it can only be valid while this one is.
        var mayDescendantsBeValid = worldValid;
        InvalidateOwn();
        if (mayDescendantsBeValid) InvalidateDescendants();
    }

    private void Invalidate()
    {
        InvalidateOwn();
        InvalidateDescendants();
    }

    private void InvalidateOwn()
    {
        worldValid = false;
        inverseValid = false;
        version++;
        OnMoved();
    }

    private void InvalidateDescendants()
    {
        var children = ChildList;
        for (var i = 0; i < children.Count; i++) children[i].Invalidate();
    }

    /// <summary>
    /// After a change of parent, puts the object back to where it was in the world. The matrices are not updated.
    /// </summary>
    private void Restore(in Matrix4 matrixBefore, Quaternion rotationBefore, Vector3 positionBefore)
    {
        if (parent == null)
        {
            localPosition = positionBefore;
            localRotation = rotationBefore;
            localScale = ScaleOf(Matrix4.Rotate(rotationBefore.Inverse) * matrixBefore);
            return;
        }
        localPosition = parent.WorldToLocal.MultiplyPoint3x4(positionBefore);
        localRotation = parent.Mirror(parent.Rotation.Inverse * rotationBefore).Normalized;
        var localMatrix = parent.WorldToLocal * matrixBefore;
        var wanted = ScaleOf(Matrix4.Rotate(localRotation.Inverse) * localMatrix);
        // Below a parent with scale 0 no local scale gives the old size, so the local scale stays as it is.
        var parentScale = parent.WorldScale;
        localScale = new(
            parentScale.x == 0 ? localScale.x : wanted.x,
            parentScale.y == 0 ? localScale.y : wanted.y,
            parentScale.z == 0 ? localScale.z : wanted.z);
    }

    /// <summary>
    /// Returns the local position that brings a child to a point. Along an axis with scale 0 there is none, and the child keeps its present
    /// coordinate. It then lies in its place when this object grows.
    /// </summary>
    private Vector3 LocalPlace(Vector3 point, Vector3 present)
    {
        ref readonly var toLocal = ref WorldToLocal;
        var place = toLocal.MultiplyPoint3x4(point);
        if (toLocal is { m00: 0, m01: 0, m02: 0 }) place.x = present.x;
        if (toLocal is { m10: 0, m11: 0, m12: 0 }) place.y = present.y;
        if (toLocal is { m20: 0, m21: 0, m22: 0 }) place.z = present.z;
        return place;
    }

    /// <summary>Changes a child's rotation as this object mirrors it. Done twice, it gives the rotation back.</summary>
    private Quaternion Mirror(Quaternion turn)
    {
        var side = Sides;
        return new(turn.x * side.y * side.z, turn.y * side.x * side.z, turn.z * side.x * side.y, turn.w);
    }

    /// <summary>Contains −1 for each axis that is mirrored by the object and its parents together, and 1 for the others.</summary>
    private Vector3 Sides
    {
        get
        {
            var own = new Vector3(localScale.x < 0 ? -1 : 1, localScale.y < 0 ? -1 : 1, localScale.z < 0 ? -1 : 1);
            return parent == null ? own : Vector3.Scale(own, parent.Sides);
        }
    }

    /// <summary>The scale stands on the diagonal of a matrix, provided that the matrix does not turn.</summary>
    private static Vector3 ScaleOf(in Matrix4 unturned) => new(unturned.m00, unturned.m11, unturned.m22);

    /// <summary>A matrix with an axis of length 0 has no inverse. The result here then gives the coordinate 0 along this axis.</summary>
    private static Matrix4 FiniteInverse(in Matrix4 m)
    {
        var result = m.Inverse;
        // Without an inverse the result is all zeros.
        var hasInverse = result.m33 != 0;
        if (hasInverse) return result;
        // Each axis of length 0 is replaced by one of length 1 before the inversion. Afterwards its row is set to 0.
        Span<Vector3> axes = [m.GetColumn(0), m.GetColumn(1), m.GetColumn(2)];
        Span<bool> collapsed = [IsCollapsed(axes[0]), IsCollapsed(axes[1]), IsCollapsed(axes[2])];
        var full = m;
        for (var i = 0; i < 3; i++)
        {
            if (!collapsed[i]) continue;
            axes[i] = AcrossBoth(axes[(i + 1) % 3].Normalized, axes[(i + 2) % 3].Normalized);
            for (var row = 0; row < 3; row++) full[row, i] = axes[i][row];
        }
        result = full.Inverse;
        for (var i = 0; i < 3; i++)
            if (collapsed[i])
                for (var column = 0; column < 4; column++) result[i, column] = 0;
        // When two axes are parallel, "full" has no inverse either, and the result is all zeros. A 1 in the corner makes it a matrix that
        // maps every point to 0. All other results have this 1 already.
        result.m33 = 1;
        return result;

        // An axis shorter than 1e-15 counts as an axis of length 0.
        static bool IsCollapsed(Vector3 axis) => axis.SqrMagnitude < 1e-30f;
    }

    /// <summary>Returns a direction at right angles to both vectors, each of which has the length 1 or 0.</summary>
    private static Vector3 AcrossBoth(Vector3 a, Vector3 b)
    {
        var across = Vector3.Cross(a, b).Normalized;
        if (across.SqrMagnitude > 0) return across;
        // Here the vectors lie on one line, or one of them is zero. A direction across the longer vector is then across both.
        var longer = a.SqrMagnitude > 0 ? a : b;
        return longer.SqrMagnitude > 0 ? Vector3.Across(longer) : Vector3.Right;
    }
}
