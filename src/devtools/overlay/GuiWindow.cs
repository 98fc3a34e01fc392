using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>
/// A debug window that can be dragged. Dragging its lower right corner resizes it, and dragging that corner up to the upper left corner
/// closes it.
/// </summary>
public class GuiWindow(Action<GuiWindow>? bodyCallback = null, Action<GuiWindow>? toolbarCallback = null)
{
    /// <summary>These sizes are in GUI units, so they grow with the zoom.</summary>
    private const float Handle = 20, TextSize = 13, TitleBar = 30, Toolbar = 28;

    /// <summary>The width of a scroll bar and of the gaps around the body, in pixels. The zoom does not change it.</summary>
    private const float Margins = 28;

    /// <summary>A window closes when its corner is dragged until the window would have about this size.</summary>
    private static readonly Vector2 visibleWindowOffset = new(12, 12);

    public string title = "window";

    /// <summary>The window's place and size in GUI units, counted from the upper left corner of the screen.</summary>
    public Rect windowRect = new(0, 0, 96, 96);
    public Vector2 minWindowSize = new(96, 96), scrollPosition;
    public bool is_visible, modal;

    /// <summary>While this is on, the closing gesture sets <see cref="attemptToClose"/> and the window stays open.</summary>
    public bool manualClose;
    public Action<GuiWindow>? BodyCallback = bodyCallback, ToolbarCallback = toolbarCallback;
    public object? object_data;

    private readonly string id = Guid.NewGuid().ToString();
    private Vector2 pressPoint, sizeBefore;
    private float lastScale = -1;
    private bool isResizing, isDragging;

    public static bool CenterOnShow { get; set; }

    /// <summary>True while letting go of the corner would close the window.</summary>
    public bool mayClose { get; private set; }

    /// <summary>True in the frame in which the closing gesture ends.</summary>
    public bool attemptToClose { get; private set; }

    /// <summary>The colours that were set before the window was drawn. They are set again after the window is drawn.</summary>
    public Color GUI_backgroundColor { get; set; }
    public Color GUI_contentColor { get; set; }

    /// <summary>This colour has no effect.</summary>
    public Color GUI_color { get; set; } = Color.White;

    /// <summary>The size in pixels that the body can fill without being scrolled.</summary>
    internal Vector2 InnerSize => new(windowRect.width * lastScale - Margins, BodyHeight - Margins);

    /// <summary>The height in pixels that the title bar and the toolbar leave to the body.</summary>
    private float BodyHeight => (windowRect.height - TitleBar - (ToolbarCallback != null ? Toolbar : 0)) * lastScale;

    /// <summary>The size of the screen in GUI units.</summary>
    private Vector2 ScreenSize => Screen.Size / (lastScale > 0 ? lastScale : DebugGUI.GUIScaleFactor);

    /// <summary>The pointer's place in GUI units, counted from the window's upper left corner.</summary>
    private Vector2 Pointer => DebugWindows.Pointer / lastScale;

    public void Show()
    {
        // The game's window may have become smaller, and this window may lie outside it.
        var isLost = !windowRect.Overlaps(new(Vector2.Zero, ScreenSize));
        if (isLost || (!is_visible && CenterOnShow)) Center();
        is_visible = true;
    }

    public void Hide() => is_visible = false;

    public void Center() => windowRect.Position = (ScreenSize - windowRect.Size) / 2;

    public void Draw()
    {
        if (!is_visible) return;
        FollowZoom();
        GUI_backgroundColor = DebugWindows.Background;
        GUI_contentColor = DebugWindows.Content;
        var textSize = DebugWindows.TextSize;
        var fade = new Color(1, 1, 1, mayClose ? 0.5f : 1);
        DebugWindows.Background = GUI_backgroundColor * fade;
        DebugWindows.Content = GUI_contentColor * fade;
        DebugWindows.TextSize = TextSize * lastScale;
        var place = new Rect(windowRect.Position * lastScale, windowRect.Size * lastScale);
        try { DebugWindows.Window(id, place, title, DoWindow, modal); }
        finally
        {
            DebugWindows.Background = GUI_backgroundColor;
            DebugWindows.Content = GUI_contentColor;
            DebugWindows.TextSize = textSize;
        }
    }

    public void DoWindow()
    {
        ResizeWindow();
        DrawToolbar();
        DrawBody();
        DragWindow();
    }

    public virtual void DrawToolbar()
    {
        if (ToolbarCallback != null) DebugWindows.Row(() => ToolbarCallback(this));
    }

    public virtual void DrawBody()
    {
        if (BodyCallback == null) return;
        scrollPosition = DebugWindows.Scroll(scrollPosition, new(0, BodyHeight), () => BodyCallback(this), alwaysShowBars: true);
    }

    public void ResizeWindow()
    {
        mayClose = false;
        attemptToClose = false;
        var handle = new Rect(windowRect.Size - new Vector2(Handle, Handle), new(Handle, Handle));
        if (isResizing) Resize(sizeBefore + Pointer - pressPoint);
        else if (DebugWindows.Pressed && handle.Contains(Pointer))
        {
            // The body reaches under the corner, and its controls must not feel this press.
            DebugWindows.TakePress();
            isResizing = true;
            pressPoint = Pointer;
            sizeBefore = windowRect.Size;
        }
        DebugWindows.Area(new(handle.Position * lastScale, handle.Size * lastScale), () =>
        {
            DebugWindows.Label("//");
            DebugWindows.Tooltip("drag to resize");
        });
    }

    public void DragWindow()
    {
        if (isResizing) return;
        isDragging &= DebugWindows.Held;
        // Pointer is counted from the window's corner. The window moves until the point that was pressed lies under the pointer again.
        if (isDragging) windowRect.Position += Pointer - pressPoint;
        else if (DebugWindows.PressIsFree)
        {
            isDragging = true;
            pressPoint = Pointer;
        }
    }

    private void Resize(Vector2 wanted)
    {
        mayClose = Vector2.Distance(wanted, visibleWindowOffset) <= Handle;
        isResizing = DebugWindows.Held;
        if (isResizing) windowRect.Size = Vector2.Max(minWindowSize, wanted);
        attemptToClose = !isResizing && mayClose;
        if (attemptToClose && !manualClose)
        {
            is_visible = false;
            mayClose = false;
            windowRect.Size = sizeBefore;
        }
    }

    /// <summary>Changes the window's place and size in GUI units, so that a new zoom leaves them as they are on the screen.</summary>
    private void FollowZoom()
    {
        var scale = DebugGUI.GUIScaleFactor;
        if (lastScale > 0 && scale != lastScale)
            windowRect = new(windowRect.Position * lastScale / scale, windowRect.Size * lastScale / scale);
        lastScale = scale;
    }
}
