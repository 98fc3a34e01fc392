namespace Kelvo.Engine;

/// <summary>
/// A transform with a size. Its two anchors are points in the parent rectangle. When both anchors are the same point, the size is fixed.
/// When they lie apart, the rectangle stretches with its parent.
/// </summary>
public sealed class Rectangle : Transform
{
    private static readonly Vector2 Middle = new(0.5f, 0.5f);

    private Vector2 anchorMin = Middle, anchorMax = Middle, pivot = Middle, sizeDelta = new(100, 100), size = new(100, 100);
    private Vector2 anchored;

    /// <summary>
    /// The local position that was last computed from the anchors. When LocalPosition differs from it, <see cref="OnMoved"/> knows that
    /// code has moved the rectangle.
    /// </summary>
    private Vector2 placed;

    /// <summary>The lower left anchor: (0, 0) is the lower left corner of the parent, (1, 1) the upper right corner.</summary>
    [Authored] public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    [Authored] public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>
    /// The point of the rectangle that lies at its position: (0, 0) is the lower left corner, (1, 1) the upper right corner.
    /// </summary>
    [Authored] public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>The size beyond the distance between the anchors.</summary>
    [Authored] public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    /// <summary>The position of the pivot, measured from the anchors.</summary>
    [Authored]
    public Vector2 AnchoredPosition
    {
        get => anchored;
        set
        {
            anchored = value;
            Place();
        }
    }

    /// <summary>What files and clips call "at": for a rectangle the anchored position.</summary>
    public override Vector3 At
    {
        get => new(anchored.x, anchored.y, LocalPosition.z);
        set
        {
            anchored = value;
            Place(value.z);
        }
    }

    /// <summary>
    /// The distance from the lower left anchor to the lower left corner. Setting it does not move the upper right corner.
    /// </summary>
    public Vector2 OffsetMin
    {
        get => anchored - Vector2.Scale(sizeDelta, pivot);
        set
        {
            var step = value - OffsetMin;
            anchored += Vector2.Scale(step, Vector2.One - pivot);
            // The setter of SizeDelta also moves the rectangle to its new anchored position.
            SizeDelta = sizeDelta - step;
        }
    }

    /// <summary>
    /// The distance from the upper right anchor to the upper right corner. Setting it does not move the lower left corner.
    /// </summary>
    public Vector2 OffsetMax
    {
        get => anchored + Vector2.Scale(sizeDelta, Vector2.One - pivot);
        set
        {
            var step = value - OffsetMax;
            anchored += Vector2.Scale(step, pivot);
            SizeDelta = sizeDelta + step;
        }
    }

    /// <summary>Sets both offsets. When they are 0 and the anchors are the corners of the parent, the rectangle fills the parent.</summary>
    public void SetOffsets(Vector2 min, Vector2 max)
    {
        OffsetMin = min;
        OffsetMax = max;
    }

    public Vector2 Size => size;

    /// <summary>The rectangle in its own units, with the pivot as the origin.</summary>
    public Rect Rect => new(-Vector2.Scale(pivot, size), size);

    /// <summary>Sets the size whatever the anchors are. Axis 0 is the width, axis 1 the height.</summary>
    public void SetSize(int axis, float value)
    {
        var next = sizeDelta;
        next[axis] = value - ParentRect.Size[axis] * (anchorMax[axis] - anchorMin[axis]);
        SizeDelta = next;
    }

    /// <summary>When code has moved the rectangle by its LocalPosition, the anchored position is updated.</summary>
    protected override void OnMoved()
    {
        Vector2 now = LocalPosition;
        if (now.Equals(placed)) return;
        placed = now;
        anchored = now - AnchorPoint;
    }

    /// <summary>The anchored position stays, unless the rectangle has to keep its place in the world.</summary>
    protected override void ParentChanged(bool keptWorld)
    {
        if (keptWorld) anchored = (Vector2)LocalPosition - AnchorPoint;
        Refresh();
    }

    protected override void ReplacedTransform()
    {
        Vector2 position = LocalPosition;
        // An object outside all scenes is still being built. The position that a file gives to a rectangle is the anchored position.
        var isBeingBuilt = SceneObject.Scene == null;
        anchored = isBeingBuilt ? position : position - AnchorPoint;
        Refresh();
    }

    private Rect ParentRect => Parent is Rectangle p ? p.Rect : default;

    /// <summary>The point in the parent at which the pivot lies when the anchored position is 0.</summary>
    private Vector2 AnchorPoint
    {
        get
        {
            var r = ParentRect;
            return r.Min + Vector2.Scale(r.Size, anchorMin + Vector2.Scale(anchorMax - anchorMin, pivot));
        }
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field.Equals(value)) return;
        field = value;
        Refresh(always: true);
    }

    private void Place(float? z = null)
    {
        placed = AnchorPoint + anchored;
        LocalPosition = new(placed.x, placed.y, z ?? LocalPosition.z);
    }

    /// <summary>Updates position and size after a change of the parent or of this rectangle.</summary>
    /// <param name="always">Tells the listeners even when the size stays the same. A new pivot, for example, moves only the edges.</param>
    private void Refresh(bool always = false)
    {
        Place();
        var next = Vector2.Scale(ParentRect.Size, anchorMax - anchorMin) + sizeDelta;
        if (next.Equals(size) && !always) return;
        size = next;
        var components = SceneObject.ComponentList;
        for (var i = 0; i < components.Count; i++) (components[i] as ISizeListener)?.SizeChanged();
        for (var i = 0; i < ChildList.Count; i++) (ChildList[i] as Rectangle)?.Refresh();
    }
}

/// <summary>A component that is told when the rectangle of its object gets another size or pivot.</summary>
internal interface ISizeListener
{
    void SizeChanged();
}
