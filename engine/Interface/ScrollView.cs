namespace Kelvo.Engine;

/// <summary>Tells what happens at the ends of the content.</summary>
public enum ScrollEnds { Spring, Free, Stop }

/// <summary>
/// Moves its content with the pointer. The pointer may press anywhere in the rectangle, even on a collider. The drag begins once the
/// pointer has moved a little.
/// </summary>
[Needs(typeof(Rectangle))]
public sealed class ScrollView : Component, IOrdered
{
    /// <summary>
    /// A drag begins when the pointer has moved by this share of the screen's height. The finger also moves a little during a tap.
    /// </summary>
    private const float ShareToStart = 0.02f;

    /// <summary>In this many seconds, content that was pulled beyond its end springs two thirds of the way back.</summary>
    private const float SpringTime = 0.06f;

    private static readonly List<ScrollView> List = [];

    private int? pointer;
    private Vector2 pressedAt, grabbed, contentAtGrab, lastNormalized;

    /// <summary>
    /// How far the content moves for each pixel of the finger's way. It is measured when a drag begins, because the view may be scaled
    /// during the drag.
    /// </summary>
    private Vector2 unitsPerPixel;
    private bool dragging;

    static ScrollView() => Statics.OnReset(List.Clear);

    /// <summary>The rectangle that is moved. It must be a descendant of this object.</summary>
    public Rectangle? Content { get; set; }
    public bool Horizontal { get; set; } = true;
    public bool Vertical { get; set; } = true;
    public ScrollEnds Ends { get; set; }

    /// <summary>Whether the content moves on for a while after the pointer was released.</summary>
    public bool Inertia { get; set; } = true;

    public Notice BeginDrag { get; set; } = new();
    public Notice Drag { get; set; } = new();
    public Notice EndDrag { get; set; } = new();

    /// <summary>Raised with the new <see cref="NormalizedPosition"/>.</summary>
    public Notice<Vector2> ValueChanged { get; set; } = new();

    /// <summary>The speed in units a second.</summary>
    [NotCopied] public Vector2 Velocity { get; set; }
    public bool IsDragging => dragging;

    /// <summary>
    /// The scrolled share of the content: 0 shows its left or lower end, 1 its right or upper end. While the content is pulled beyond an
    /// end, the value is below 0 or above 1.
    /// </summary>
    [NotCopied]
    public Vector2 NormalizedPosition
    {
        get => new(Normalized(0), Normalized(1));
        set
        {
            if (Content == null) return;
            var view = Rectangle.Rect;
            var box = ContentBox;
            var step = Vector2.Zero;
            for (var axis = 0; axis < 2; axis++)
            {
                var hidden = box.Size[axis] - view.Size[axis];
                step[axis] = view.Min[axis] - value[axis] * hidden - box.Min[axis];
            }
            MoveContent(step);
            TellValue();
        }
    }

    int IOrdered.Order { get; set; }

    private Rectangle Rectangle => (Rectangle)Transform;

    internal static bool IsDraggedBy(int pointer)
    {
        foreach (var view in List)
            if (view.dragging && view.pointer == pointer) return true;
        return false;
    }

    /// <summary>Called in each frame for each pointer that is down.</summary>
    internal static void Follow(int pointer, Touch touch)
    {
        if (touch.Phase == TouchPhase.Began)
        {
            if (TopmostAt(touch.Position) is { } view) view.Press(pointer, touch.Position);
            return;
        }
        for (var i = 0; i < List.Count; i++)
            if (List[i].pointer == pointer) List[i].Move(touch);
    }

    internal static void EndLostDrags()
    {
        for (var i = 0; i < List.Count; i++)
            if (List[i].pointer is { } pointer && !EventSystem.IsStillDown(pointer)) List[i].LetGo();
    }

    protected override void OnEnable()
    {
        List.Add(this);
        // RendererList also gives scroll views their order numbers. By these, TopmostAt finds the view that a press reaches.
        RendererList.Reorder();
        lastNormalized = NormalizedPosition;
    }

    protected override void OnDisable()
    {
        List.Remove(this);
        Velocity = default;
        LetGo();
    }

    protected override void OnLateUpdate()
    {
        if (Content == null) return;
        if (!dragging) RunOn(Time.UnscaledDelta);
        TellValue();
    }

    private static ScrollView? TopmostAt(Vector2 pixel)
    {
        RendererList.Order();
        ScrollView? best = null;
        (bool, int, int) highest = default;
        foreach (var view in List)
        {
            if (view.IsMarked || view.Content == null) continue;
            if (view.GetComponentInParents<Canvas>() is not { } canvas || !EventSystem.Catches(canvas)) continue;
            if (EventSystem.LocalPoint(canvas, view.Transform, pixel) is not { } p) continue;
            if (!view.Rectangle.Rect.Contains(p)) continue;
            var level = EventSystem.Level(canvas, canvas.DrawnSortingOrder, ((IOrdered)view).Order);
            if (best == null || level.CompareTo(highest) > 0)
            {
                best = view;
                highest = level;
            }
        }
        return best;
    }

    private void Press(int newPointer, Vector2 at)
    {
        // Only the first finger moves the content. With a second finger, the content would jump between both.
        if (pointer != null) return;
        pointer = newPointer;
        pressedAt = at;
        Velocity = default;
    }

    private void Move(Touch touch)
    {
        if (touch.Over)
        {
            LetGo();
            return;
        }
        if (!dragging && Vector2.Distance(touch.Position, pressedAt) < ShareToStart * Screen.Height) return;
        if (Content == null) return;
        if (!dragging)
        {
            if (Point(touch.Position) is not { } here || Point(touch.Position + Vector2.One) is not { } next) return;
            dragging = true;
            grabbed = touch.Position;
            unitsPerPixel = next - here;
            contentAtGrab = Content.AnchoredPosition;
            BeginDrag.Raise();
            return;
        }
        var before = Content.AnchoredPosition;
        var way = touch.Position - grabbed;
        var wanted = contentAtGrab + new Vector2(way.x * unitsPerPixel.x, way.y * unitsPerPixel.y);
        MoveContent(wanted - before);
        PullBack();
        var speed = (Content.AnchoredPosition - before) / Time.UnscaledDelta;
        // The speed changes gradually, so that a last jerk of the finger does not throw the content.
        Velocity = Vector2.Lerp(Velocity, speed, 0.3f);
        Drag.Raise();
    }

    private void LetGo()
    {
        pointer = null;
        if (!dragging) return;
        dragging = false;
        EndDrag.Raise();
    }

    /// <summary>Moves the content back when the pointer has pulled it too far beyond its end.</summary>
    private void PullBack()
    {
        if (Ends == ScrollEnds.Free) return;
        var over = Overshoot;
        var view = Rectangle.Rect.Size;
        var step = Vector2.Zero;
        for (var axis = 0; axis < 2; axis++)
        {
            var pulled = MathF.Abs(over[axis]);
            step[axis] = MathF.Sign(over[axis]) * (WayBeyond(pulled, view[axis]) - pulled);
        }
        MoveContent(step);
    }

    /// <summary>Returns how far the content may go beyond its end when the pointer has pulled it by <paramref name="pulled"/>.</summary>
    private float WayBeyond(float pulled, float viewLength)
    {
        if (Ends == ScrollEnds.Stop || viewLength <= 0) return 0;
        // The content follows a short pull by about half. It follows a longer pull less and less, and never by the whole length of the
        // view.
        return (1 - 1 / (pulled * 0.55f / viewLength + 1)) * viewLength;
    }

    private void RunOn(float seconds)
    {
        var over = Ends == ScrollEnds.Free ? default : Overshoot;
        var speed = Velocity;
        var step = Vector2.Zero;
        for (var axis = 0; axis < 2; axis++)
        {
            if (over[axis] != 0)
            {
                var rest = Ends == ScrollEnds.Stop ? 0 : over[axis] * MathF.Exp(-seconds / SpringTime);
                // The way back gets shorter in every frame and would never end, so the last half unit is done at once.
                if (MathF.Abs(rest) < 0.5f) rest = 0;
                step[axis] = rest - over[axis];
                speed[axis] = 0;
                continue;
            }
            // A tenth of the speed is left after a second.
            speed[axis] = Inertia ? speed[axis] * MathF.Pow(0.1f, seconds) : 0;
            // Content that is slower than one unit a second has come to rest.
            if (MathF.Abs(speed[axis]) < 1) speed[axis] = 0;
            step[axis] = speed[axis] * seconds;
        }
        Velocity = speed;
        if (step.x != 0 || step.y != 0) MoveContent(step);
    }

    /// <summary>How far the content stands beyond its ends. The value is positive when the content is too far right or up.</summary>
    private Vector2 Overshoot
    {
        get
        {
            var view = Rectangle.Rect;
            var box = ContentBox;
            var over = Vector2.Zero;
            for (var axis = 0; axis < 2; axis++)
            {
                var way = OvershootAlong(axis, box, view);
                // A smaller value is a rounding error.
                if (MathF.Abs(way) >= 0.01f) over[axis] = way;
            }
            return over;
        }
    }

    private static float OvershootAlong(int axis, Rect box, Rect view)
    {
        var low = box.Min[axis] - view.Min[axis];
        var high = box.Max[axis] - view.Max[axis];
        // Content that is shorter than the view belongs at the left or upper edge of the view.
        if (box.Size[axis] <= view.Size[axis]) return axis == 0 ? low : high;
        if (low > 0) return low;
        return MathF.Min(high, 0);
    }

    /// <summary>The content's rectangle in this view's units.</summary>
    private Rect ContentBox
    {
        get
        {
            if (Content is not { } content) return default;
            var r = content.Rect;
            var a = ToView(content, r.Min);
            var b = ToView(content, r.Max);
            var corner = Vector2.Min(a, b);
            return new(corner, Vector2.Max(a, b) - corner);
        }
    }

    /// <summary>
    /// Turns a point of a descendant into this view's units. The way does not lead through the world, where a popup that has yet to grow
    /// has no size.
    /// </summary>
    private Vector2 ToView(Transform from, Vector3 point)
    {
        for (var t = from; t && t != Transform; t = t.Parent!)
            point = t.LocalPosition + t.LocalRotation * Vector3.Scale(t.LocalScale, point);
        return point;
    }

    private float Normalized(int axis)
    {
        var view = Rectangle.Rect;
        var box = ContentBox;
        var hidden = box.Size[axis] - view.Size[axis];
        // Content that fits into the view has no hidden part that could be scrolled into sight.
        if (hidden <= 0) return 0;
        var scrolled = view.Min[axis] - box.Min[axis];
        return scrolled / hidden;
    }

    /// <summary>Turns a pixel into the units of the content's parent, in which the content is moved.</summary>
    private Vector2? Point(Vector2 pixel)
    {
        if (GetComponentInParents<Canvas>() is not { } canvas || Content?.Parent is not { } parent) return null;
        return EventSystem.LocalPoint(canvas, parent, pixel);
    }

    private void MoveContent(Vector2 step)
    {
        if (!Horizontal) step.x = 0;
        if (!Vertical) step.y = 0;
        Content!.AnchoredPosition += step;
    }

    private void TellValue()
    {
        var now = NormalizedPosition;
        // A smaller change is a rounding error.
        if ((now - lastNormalized).SqrMagnitude < 1e-12f) return;
        lastNormalized = now;
        ValueChanged.Raise(now);
    }
}
