namespace Kelvo.Engine;

/// <summary>Placement and place in the hierarchy. After a change, all values that follow from it are right at once.</summary>
public partial class Transform : Component
{
    private Transform? parent;
    private Vector3 rest, localPosition, localScale = Vector3.One;
    private Quaternion localRotation = Quaternion.Identity;
    private Matrix4 world, inverse;
    private bool worldValid, inverseValid;

    internal List<Transform> ChildList { get; private set; } = [];

    /// <summary>The number grows whenever the world placement may have changed.</summary>
    public int Version { get; private set; }

    /// <summary>
    /// The place where the object stands by itself, such as a picture's part on its body. Authored places and clips count from here.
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

    /// <summary>The local position counted from <see cref="Rest"/>: what files and clips call "at".</summary>
    public virtual Vector3 At { get => localPosition - rest; set => LocalPosition = rest + value; }

    [Authored]
    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            // The operator == would also ignore very small steps.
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

    public Vector3 Position
    {
        get => parent == null ? localPosition : LocalToWorld.Position;
        set => LocalPosition = parent == null ? value : parent.WorldToLocal.MultiplyPoint3x4(value);
    }

    public Quaternion Rotation
    {
        get => parent == null ? localRotation : parent.Rotation * localRotation;
        set => LocalRotation = parent == null ? value : (parent.Rotation.Inverse * value).Normalized;
    }

    /// <summary>The scale along the own axes in the world, all parents included.</summary>
    public Vector3 WorldScale
    {
        get
        {
            if (parent == null) return localScale;
            var unturned = Matrix4.Rotate(Rotation.Inverse) * LocalToWorld;
            return new(unturned.m00, unturned.m11, unturned.m22);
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

    /// <summary>Finite also when an axis is scaled to nothing: that axis reads as 0.</summary>
    public ref readonly Matrix4 WorldToLocal
    {
        get
        {
            if (inverseValid && worldValid) return ref inverse;
            inverse = FiniteInverse(LocalToWorld);
            inverseValid = true;
            return ref inverse;
        }
    }

    public Vector3 TransformPoint(Vector3 point) => LocalToWorld.MultiplyPoint3x4(point);
    public Vector3 InverseTransformPoint(Vector3 point) => WorldToLocal.MultiplyPoint3x4(point);

    /// <summary>Turns and scales a way; the position doesn't count.</summary>
    public Vector3 TransformVector(Vector3 vector) => LocalToWorld.MultiplyVector(vector);
    public Vector3 InverseTransformVector(Vector3 vector) => WorldToLocal.MultiplyVector(vector);

    /// <summary>Turns a direction as the object is turned; position and scale don't count.</summary>
    public Vector3 TransformDirection(Vector3 direction) => Rotation * direction;
    public Vector3 InverseTransformDirection(Vector3 direction) => Rotation.Inverse * direction;

    /// <summary>Along the own axes, or the world's.</summary>
    public void Translate(Vector3 way, bool inWorld = false) => Position += inWorld ? way : TransformDirection(way);

    /// <summary>About the own axes, or the world's.</summary>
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

    internal void CopyPlacement(Transform from)
    {
        rest = from.rest;
        localPosition = from.localPosition;
        localRotation = from.localRotation;
        localScale = from.localScale;
    }

    /// <summary>Called on each transform whose world placement changed.</summary>
    protected virtual void OnMoved() { }

    protected internal void Moved() => Moved(force: false);

    /// <summary><paramref name="force"/> is for a caller that has invalidated this matrix but not those of the descendants.</summary>
    private void Moved(bool force)
    {
        // If the matrix is already invalid, so are those of all descendants.
        if (worldValid || force) Invalidate();
        else CountMove();
    }

    private void Invalidate()
    {
        worldValid = false;
        inverseValid = false;
        CountMove();
        var children = ChildList;
        for (var i = 0; i < children.Count; i++) children[i].Invalidate();
    }

    private void CountMove()
    {
        Version++;
        OnMoved();
    }

    /// <summary>Gives back the world placement from before. A matrix that is turned back holds nothing but the scale.</summary>
    private void Restore(in Matrix4 old, Quaternion rotation, Vector3 position)
    {
        worldValid = false;
        inverseValid = false;
        Position = position;
        Rotation = rotation;
        if (parent == null)
        {
            var own = Matrix4.Rotate(rotation.Inverse) * old;
            localScale = new(own.m00, own.m11, own.m22);
            return;
        }
        var below = Matrix4.Rotate(localRotation.Inverse) * parent.WorldToLocal * old;
        // What a parent has scaled to nothing cannot be read back, and the own scale stays.
        var above = parent.WorldScale;
        localScale = new(
            above.x == 0 ? localScale.x : below.m00,
            above.y == 0 ? localScale.y : below.m11,
            above.z == 0 ? localScale.z : below.m22);
    }

    private static Matrix4 FiniteInverse(in Matrix4 m)
    {
        var result = m.Inverse;
        var hasInverse = result.m33 != 0;
        if (hasInverse) return result;
        // Axes of zero length get a length of 1 for the inversion, and then read as 0.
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
        result.m33 = 1;
        return result;

        static bool IsCollapsed(Vector3 axis) => axis.SqrMagnitude < 1e-30f;
    }

    /// <summary>A direction at right angles to both, each of which may be zero.</summary>
    private static Vector3 AcrossBoth(Vector3 a, Vector3 b)
    {
        if (Vector3.Cross(a, b).Normalized is { SqrMagnitude: > 0 } normal) return normal;
        var only = a + b;
        if (only.SqrMagnitude == 0) return Vector3.Right;
        var other = MathF.Abs(only.x) < 0.9f ? Vector3.Right : Vector3.Up;
        return Vector3.Cross(only, other).Normalized;
    }
}
