namespace Kelvo.Engine;

public partial class Transform
{
    public Transform? Parent { get => parent; set => SetParent(value); }
    public Transform Root => parent?.Root ?? this;
    public int ChildCount => ChildList.Count;
    public Transform GetChild(int index) => ChildList[index];

    /// <summary>A copy of the list of children, so that a loop over it may add and remove children.</summary>
    public IEnumerable<Transform> Children => ChildList.ToArray();

    /// <summary>Makes the object a child of another, or with null a root of its scene.</summary>
    public void SetParent(Transform? next, bool keepWorld = true)
    {
        // A transform is also destroyed when a rectangle replaces it. Its object then lives on, with the rectangle as transform.
        if (next is { Alive: false }) next = next.SceneObject ? next.SceneObject.Transform : null;
        if (next == parent) return;
        if (next != null && next.IsChildOf(this))
        {
            EngineConsole.Error($"{Name} cannot become a child of its own descendant {next.Name}", this);
            return;
        }
        var scene = next == null ? SceneObject.Scene : next.SceneObject.Scene;
        var leavesDestroyedParent = parent is { SceneObject.IsMarked: true };
        // The matrix would give the rotation and position back only with rounding errors, so both are remembered too.
        var matrixBefore = LocalToWorld;
        var rotationBefore = Rotation;
        var positionBefore = Position;
        Leave();
        parent = next;
        Siblings?.Add(this);
        OrderVersion++;
        SetScene(SceneObject, scene);
        if (keepWorld) Restore(matrixBefore, rotationBefore, positionBefore);
        Invalidate();
        SceneObject.RefreshMark();
        Activation.Refresh(SceneObject);
        if (leavesDestroyedParent) StartComponentsAddedThere();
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
            OrderVersion++;
        }
    }

    public void DetachChildren()
    {
        foreach (var child in Children) child.SetParent(null);
    }

    /// <summary>Creates an empty child at the origin of this transform.</summary>
    public Transform AddChild(string name)
    {
        var child = new SceneObject(name).Transform;
        child.SetParent(this, keepWorld: false);
        return child;
    }

    /// <summary>
    /// Removes the object from its parent at once, and destroys it at the end of the frame. After a mere <see cref="EngineObject.Destroy"/>
    /// the parent still has the child until the end of the frame.
    /// </summary>
    public void Discard()
    {
        // Without the mark, an object that leaves a hidden parent would wake up and be seen for a frame.
        Destroy(SceneObject);
        SetParent(null);
    }

    public void DiscardChildren()
    {
        foreach (var child in Children) child.Discard();
    }

    /// <summary>Finds a child by name or a descendant by path ("A/B"), inactive ones included. The name ".." means the parent.</summary>
    public Transform? Find(string path)
    {
        var at = this;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            at = name == ".." ? at.parent : at.ChildList.Find(c => c.Name == name);
            if (at == null) return null;
        }
        return at;
    }

    /// <summary>The search goes depth first through all descendants, inactive ones included.</summary>
    public Transform? FindDescendant(string name)
    {
        foreach (var child in ChildList)
        {
            if (child.Name == name) return child;
            if (child.FindDescendant(name) is { } found) return found;
        }
        return null;
    }

    /// <summary>The number grows whenever the order among siblings changes.</summary>
    internal static int OrderVersion { get; private set; }

    internal List<Transform>? Siblings => parent?.ChildList ?? SceneObject.Scene?.RootList;

    internal void Leave()
    {
        var list = Siblings;
        var oldParent = parent;
        if (list == null || !list.Remove(this)) return;
        parent = null;
        OrderVersion++;
        oldParent?.TellChildrenChanged();
    }

    internal void MoveToScene(Scene? scene)
    {
        SceneObject.Scene?.RootList.Remove(this);
        SetScene(SceneObject, scene);
        scene?.RootList.Add(this);
        OrderVersion++;
    }

    /// <summary>Replaces the old transform of the same object.</summary>
    internal void TakePlaceOf(Transform old)
    {
        CopyPlacement(old);
        world = old.world;
        worldValid = old.worldValid;
        Woken = old.Woken;
        Running = old.Running;
        Started = old.Started;

        parent = old.parent;
        var place = Siblings?.IndexOf(old) ?? -1;
        if (place >= 0) Siblings![place] = this;
        ChildList = old.ChildList;
        foreach (var child in ChildList) child.parent = this;

        old.DestroySelf();
        ReplacedTransform();
    }

    /// <summary>Makes the object a child in a tree that is still being built. No callbacks are called.</summary>
    internal void Join(Transform next)
    {
        parent = next;
        next.ChildList.Add(this);
    }

    /// <summary>Called after the object got another parent.</summary>
    protected virtual void ParentChanged(bool keptWorld) { }

    /// <summary>Called after this transform has replaced the old one of its object.</summary>
    protected virtual void ReplacedTransform() { }

    /// <summary>A component that is added below a destroyed parent starts only after its object has left this parent.</summary>
    private void StartComponentsAddedThere()
    {
        if (SceneObject is { ActiveInHierarchy: true, IsMarked: false }) Activation.Activate([SceneObject]);
    }

    private static void SetScene(SceneObject o, Scene? scene)
    {
        if (o.Scene == scene) return;
        o.Scene = scene;
        foreach (var child in o.Transform.ChildList) SetScene(child.SceneObject, scene);
    }

    private void TellChildrenChanged()
    {
        foreach (var c in SceneObject.ComponentList.ToArray())
            if (c.Steps && c.Callbacks.ChildrenChanged) Activation.Guard(c, static c => c.CallChildrenChanged());
    }
}
