namespace Kelvo.Engine;

/// <summary>Placement and place in the hierarchy. Values are right in the line after a change.</summary>
public class Transform : Component
{
    private Transform? parent;
    private Vector3 rest, localPosition, localScale = Vector3.One;
    private Quaternion localRotation = Quaternion.Identity;
    private Matrix4 world, inverse;
    private bool worldValid, inverseValid;

    internal List<Transform> ChildList { get; private set; } = [];

    /// <summary>Grows whenever the world placement may have changed.</summary>
    public int Version { get; private set; }

    /// <summary>Where the object stands by itself, such as a picture's part on its body. Authored places and clips count from here.</summary>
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

    /// <summary>Degrees, read back as 0 to 360.</summary>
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

    /// <summary>With the scale.</summary>
    public Vector3 TransformVector(Vector3 vector) => LocalToWorld.MultiplyVector(vector);
    public Vector3 InverseTransformVector(Vector3 vector) => WorldToLocal.MultiplyVector(vector);

    /// <summary>Turned only.</summary>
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

    // ---- hierarchy ----

    public Transform? Parent { get => parent; set => SetParent(value); }
    public Transform Root => parent?.Root ?? this;
    public int ChildCount => ChildList.Count;
    public Transform GetChild(int index) => ChildList[index];

    /// <summary>In order; the walk sees the list as it was at its begin.</summary>
    public IEnumerable<Transform> Children => ChildList.ToArray();

    /// <summary>None is the root of the object's scene.</summary>
    public void SetParent(Transform? next, bool keepWorld = true)
    {
        // A destroyed parent counts as none; one that a rectangle replaced still means its object.
        if (next is { Alive: false }) next = next.SceneObject ? next.SceneObject.Transform : null;
        if (next == parent) return;
        if (next != null && next.IsChildOf(this))
        {
            EngineConsole.Error($"{Name} cannot become a child of its own descendant {next.Name}", this);
            return;
        }
        var scene = next?.SceneObject.Scene ?? (next == null ? SceneObject.Scene : null);
        var (old, rotation, position) = (LocalToWorld, Rotation, Position);
        Leave();
        parent = next;
        Siblings?.Add(this);
        SetScene(SceneObject, scene);
        if (keepWorld) Restore(old, rotation, position);
        Moved(force: true);
        SceneObject.RefreshDoom();
        Activation.Refresh(SceneObject);
        ParentChanged(keepWorld);
        parent?.TellChildrenChanged();
    }

    public bool IsChildOf(Transform other)
    {
        for (var t = this; t != null; t = t.parent)
            if (t == other) return true;
        return false;
    }

    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } list) return;
            list.Remove(this);
            list.Insert(Math.Clamp(value, 0, list.Count), this);
            SiblingsChanged();
            parent?.TellChildrenChanged();
        }
    }

    public void DetachChildren()
    {
        foreach (var child in Children) child.SetParent(null);
    }

    /// <summary>A direct child by name, or a descendant by path ("A/B"); inactive ones included.</summary>
    public Transform? Find(string path)
    {
        var at = this;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            if ((at = name == ".." ? at.parent : at.ChildList.Find(c => c.Name == name)) == null) return null;
        return at;
    }

    /// <summary>Depth first, a child's subtree before its sibling; inactive ones included, self not.</summary>
    public Transform? FindDescendant(string name)
    {
        foreach (var child in ChildList)
            if ((child.Name == name ? child : child.FindDescendant(name)) is { } found) return found;
        return null;
    }

    /// <summary>The place in the drawing and walking order among siblings changed.</summary>
    internal static int OrderVersion { get; private set; }

    internal List<Transform>? Siblings => parent?.ChildList ?? SceneObject.Scene?.RootList;

    internal void Leave()
    {
        var (list, left) = (Siblings, parent);
        if (list == null || !list.Remove(this)) return;
        parent = null;
        SiblingsChanged();
        left?.TellChildrenChanged();
    }

    internal void MoveToScene(Scene? scene)
    {
        SceneObject.Scene?.RootList.Remove(this);
        SetScene(SceneObject, scene);
        scene?.RootList.Add(this);
        SiblingsChanged();
    }

    internal void TakePlaceOf(Transform old)
    {
        (rest, localPosition, localRotation, localScale, parent) = (old.rest, old.localPosition, old.localRotation, old.localScale, old.parent);
        if (Siblings is { } list && list.IndexOf(old) is >= 0 and var place) list[place] = this;
        ChildList = old.ChildList;
        foreach (var child in ChildList) child.parent = this;
        (Woken, Running, Started) = (old.Woken, old.Running, old.Started);
        old.End();
        // While an object is being built its place is the authored one, which counts from the anchors.
        ParentChanged(keptWorld: SceneObject.Scene != null);
    }

    /// <summary>Into a tree that is being built and sleeps: nobody needs to be told.</summary>
    internal void Join(Transform next)
    {
        parent = next;
        next.ChildList.Add(this);
    }

    internal void CopyPlacement(Transform from) =>
        (rest, localPosition, localRotation, localScale) = (from.rest, from.localPosition, from.localRotation, from.localScale);

    /// <summary>Called on each transform whose world placement changed.</summary>
    protected virtual void OnMoved() { }

    /// <summary>Called after the object got another parent.</summary>
    protected virtual void ParentChanged(bool keptWorld) { }

    protected internal void Moved() => Moved(force: false);

    private void Moved(bool force)
    {
        // An invalid matrix means that nobody has asked since, so all below are invalid too.
        if (!worldValid && !force) { Version++; OnMoved(); return; }
        Invalidate();
    }

    private void Invalidate()
    {
        worldValid = inverseValid = false;
        Version++;
        OnMoved();
        var children = ChildList;
        for (var i = 0; i < children.Count; i++)
            if (children[i].worldValid || children[i].ChildList.Count > 0) children[i].Invalidate();
            else { children[i].Version++; children[i].OnMoved(); }
    }

    private void Restore(in Matrix4 old, Quaternion rotation, Vector3 position)
    {
        worldValid = inverseValid = false;
        Position = position;
        Rotation = rotation;
        if (parent == null)
        {
            var own = Matrix4.Rotate(rotation.Inverse) * old;
            localScale = new(own.m00, own.m11, own.m22);
            return;
        }
        var below = Matrix4.Rotate(localRotation.Inverse) * parent.WorldToLocal * old;
        var above = parent.WorldScale;
        localScale = new(
            above.x == 0 ? localScale.x : below.m00,
            above.y == 0 ? localScale.y : below.m11,
            above.z == 0 ? localScale.z : below.m22);
    }

    private static void SetScene(SceneObject o, Scene? scene)
    {
        if (o.Scene == scene) return;
        o.Scene = scene;
        foreach (var child in o.Transform.ChildList) SetScene(child.SceneObject, scene);
    }

    private void TellChildrenChanged()
    {
        SiblingsChanged();
        foreach (var c in SceneObject.ComponentList.ToArray())
            if (c.Steps && c.Callbacks.ChildrenChanged) Activation.Guard(c, static c => c.CallChildrenChanged());
    }

    private static void SiblingsChanged() => OrderVersion++;

    private static Matrix4 FiniteInverse(in Matrix4 m)
    {
        var result = m.Inverse;
        if (result.m33 != 0) return result;
        // Flat axes borrow a length of 1 for the inversion and then read as 0.
        Span<Vector3> axes = [m.GetColumn(0), m.GetColumn(1), m.GetColumn(2)];
        Span<bool> flat = [IsFlat(axes[0]), IsFlat(axes[1]), IsFlat(axes[2])];
        var full = m;
        for (var i = 0; i < 3; i++)
        {
            if (!flat[i]) continue;
            axes[i] = AcrossBoth(axes[(i + 1) % 3].Normalized, axes[(i + 2) % 3].Normalized);
            for (var row = 0; row < 3; row++) full[row, i] = axes[i][row];
        }
        result = full.Inverse;
        for (var i = 0; i < 3; i++)
            if (flat[i])
                for (var column = 0; column < 4; column++) result[i, column] = 0;
        result.m33 = 1;
        return result;

        static bool IsFlat(Vector3 axis) => axis.SqrMagnitude < 1e-30f;
    }

    /// <summary>A direction at right angles to both, each of which may be none.</summary>
    private static Vector3 AcrossBoth(Vector3 a, Vector3 b)
    {
        if (Vector3.Cross(a, b).Normalized is { SqrMagnitude: > 0 } normal) return normal;
        var only = a + b;
        return only.SqrMagnitude == 0 ? Vector3.Right : Vector3.Cross(only, MathF.Abs(only.x) < 0.9f ? Vector3.Right : Vector3.Up).Normalized;
    }
}
