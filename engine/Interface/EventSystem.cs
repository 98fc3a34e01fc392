using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>
/// Tells which pointer pressed an element, and where. It is sent with "OnPressed", "OnReleased" and "OnClicked". The pointer is the number
/// of a finger, or −1 for the mouse.
/// </summary>
public sealed record PointerPress(int Pointer, Vector2 Start, Graphic Element)
{
    /// <summary>The place in pixels from the bottom left.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>True once the pointer drags a scroll view. The press then ends without a click.</summary>
    public bool Scrolls { get; internal set; }
}

/// <summary>A control that is told where the pointer moves after pressing it, such as a slider.</summary>
internal interface IPointerFollower
{
    void Follow(PointerPress press);
}

/// <summary>Tells the elements on canvases when a pointer presses, releases or clicks them.</summary>
public static class EventSystem
{
    /// <summary>Pointers have the numbers of their fingers. This is the number of the mouse.</summary>
    public const int Mouse = -1;

    private static readonly List<PointerPress> Presses = [];

    static EventSystem() => Statics.Begin(() =>
    {
        Presses.Clear();
        Pressed = null;
        FrameLoop.InputReady += Run;
    });

    /// <summary>Raised when a pointer goes down, with the element under the pointer, or null when there is none.</summary>
    internal static event Action<Graphic?>? Pressed;

    /// <summary>True while there is a canvas.</summary>
    public static bool Exists => Canvas.List.Count > 0;

    /// <summary>True while a pointer is down that has pressed an element.</summary>
    public static bool IsPressed => Presses.Count > 0;

    /// <summary>Whether an element lies under a pointer at this pixel.</summary>
    public static bool IsPointerOver(Vector2 pixel) => ElementAt(pixel) != null;

    /// <summary>Returns the topmost element at a pixel. Elements that do not catch the pointer are left out.</summary>
    public static Graphic? ElementAt(Vector2 pixel)
    {
        if (!Exists) return null;
        RendererList.Order();
        Graphic? best = null;
        foreach (var r in RendererList.All)
        {
            if (r is not Graphic { CatchesPointer: true, IsMarked: false, Canvas: { } canvas } g) continue;
            if (!Catches(canvas)) continue;
            if (best != null && !IsAbove(g, best)) continue;
            if (LocalPoint(canvas, g.Transform, pixel) is { } p && g.Area.Contains(p)) best = g;
        }
        return best;
    }

    internal static bool Catches(Canvas canvas) => canvas.SceneObject.GetComponent<PointerCatcher>() is { IsActiveAndEnabled: true };

    /// <summary>Turns a pixel into a point in the own units of an object on the canvas.</summary>
    internal static Vector2? LocalPoint(Canvas canvas, Transform t, Vector2 pixel) => canvas.Eye?.PointOn(t, pixel);

    /// <summary>Runs the static constructor, in which this class begins to listen to the pointer. Each canvas calls this method.</summary>
    internal static void Begin() => RuntimeHelpers.RunClassConstructor(typeof(EventSystem).TypeHandle);

    /// <summary>Returns the place of an element in the drawing order. An element that is drawn later has a greater place.</summary>
    internal static (bool overlay, int sorting, int order) Level(Canvas canvas, int sorting, int order) =>
        (canvas.OverlayCamera != null, sorting, order);

    private static bool IsAbove(Graphic a, Graphic b) => LevelOf(a).CompareTo(LevelOf(b)) > 0;
    private static (bool, int, int) LevelOf(Graphic g) => Level(g.Canvas!, g.DrawnSortingOrder, g.Order);

    private static void Run()
    {
        if (!Exists) return;
        EndLostPresses();
        for (var i = 0; i < Input.InterfaceTouchCount; i++)
        {
            var touch = InputState.Touches[i];
            var pointer = PointerOf(touch);
            // The scroll views come first, because Move asks them whether the pointer drags one.
            ScrollView.Follow(pointer, touch);
            if (touch.Phase == TouchPhase.Began) Press(pointer, touch.Position);
            else Move(pointer, touch);
        }
    }

    private static int PointerOf(Touch touch) => touch.Kind == TouchKind.Mouse ? Mouse : touch.Finger;

    /// <summary>
    /// When an ad takes the input while a finger is down, the finger's release never arrives. Its press then ends without a click.
    /// </summary>
    private static void EndLostPresses()
    {
        ScrollView.EndLostDrags();
        for (var i = Presses.Count - 1; i >= 0; i--)
            if (!IsStillDown(Presses[i].Pointer)) End(Presses[i], mayClick: false);
    }

    /// <summary>
    /// Whether the pointer has been down since an earlier frame. A touch that begins in this frame belongs to a new press.
    /// </summary>
    internal static bool IsStillDown(int pointer)
    {
        for (var i = 0; i < Input.InterfaceTouchCount; i++)
        {
            var touch = InputState.Touches[i];
            if (PointerOf(touch) == pointer) return touch.Phase != TouchPhase.Began;
        }
        return false;
    }

    private static void Press(int pointer, Vector2 at)
    {
        var hit = ElementAt(at);
        Pressed.Raise(hit);
        if (hit is not { } element) return;
        var press = new PointerPress(pointer, at, element) { Position = at };
        Presses.Add(press);
        Receiver(element, "OnPressed")?.SendMessage("OnPressed", press);
        Follower(element)?.Follow(press);
    }

    private static void Move(int pointer, Touch touch)
    {
        if (Presses.Find(p => p.Pointer == pointer) is not { } press) return;
        press.Position = touch.Position;
        press.Scrolls |= ScrollView.IsDraggedBy(pointer);
        if (press.Element && !press.Scrolls) Follower(press.Element)?.Follow(press);
        if (touch.Over) End(press, mayClick: touch.Phase != TouchPhase.Cancelled && !press.Scrolls);
    }

    private static void End(PointerPress press, bool mayClick)
    {
        Presses.Remove(press);
        if (!press.Element) return;
        Receiver(press.Element, "OnReleased")?.SendMessage("OnReleased", press);
        if (mayClick) Click(press);
    }

    /// <summary>Clicks the pressed object if the pointer was released over it too.</summary>
    private static void Click(PointerPress press)
    {
        var pressed = Receiver(press.Element, "OnClicked");
        if (pressed == null || ElementAt(press.Position) is not { } now) return;
        if (Receiver(now, "OnClicked") == pressed) pressed.SendMessage("OnClicked", press);
    }

    /// <summary>
    /// Returns the element's object, or the nearest object above it, with a component that has a method for the message. So a click on the
    /// picture of a button reaches the button.
    /// </summary>
    private static SceneObject? Receiver(Graphic element, string message)
    {
        for (var t = element.Transform; t != null; t = t.Parent)
            foreach (var c in t.SceneObject.ComponentList)
                if (!c.IsMarked && Messages.Has(c.GetType(), message)) return t.SceneObject;
        return null;
    }

    private static IPointerFollower? Follower(Graphic element) => element.GetComponentInParents<IPointerFollower>();
}
