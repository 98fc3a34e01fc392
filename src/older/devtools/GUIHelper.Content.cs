using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>What a control shows.</summary>
public sealed class GuiContent
{
    public string text = "", tooltip = "";
    public Texture? image;
}

/// <summary>The backgrounds of a control by its state.</summary>
public sealed class GuiStyle
{
    public Texture? active, focused, hover, normal, onActive, onFocused, onHover, onNormal;
}

/// <summary>The state of the pointer while the debug windows are drawn.</summary>
public readonly record struct GuiEvent(Vector2 Pointer, bool Pressed, bool Held, bool Released);

// These contents, styles and events are for debug windows from outside.
public static partial class GUIHelper
{
    private static GuiContent? shared;

    static GUIHelper() => Statics.OnReset(() =>
    {
        shared = null;
        StoredEvent = default;
    });

    public static GuiEvent StoredEvent { get; private set; }

    public static void Init() => shared = new();

    /// <summary>Every call fills and returns the same object.</summary>
    public static GuiContent Content(string text, string tooltip = "") => Content(text, null, tooltip);

    public static GuiContent Content(string text, Texture? image, string tooltip = "")
    {
        if (shared == null) Init();
        shared!.text = text;
        shared.image = image;
        shared.tooltip = tooltip;
        return shared;
    }

    public static void StoreState() =>
        StoredEvent = new(DebugWindows.Pointer, DebugWindows.Pressed, DebugWindows.Held, DebugWindows.Released);

    /// <summary>The result is always null, since text fields have no editor objects.</summary>
    public static object? GetTextEditor(int controlId) => null;
    public static object? GetTextEditor(string controlName) => null;
    public static object? GetTextEditor() => null;

    /// <summary>Makes a texture of one pixel, which the caller has to free.</summary>
    public static Texture ColorTexture(Color color)
    {
        var texture = new Texture(1, 1);
        texture.SetPixel(0, 0, color);
        return texture;
    }

    public static Texture SetStyleBackground(GuiStyle style, Color color) => SetStyleBackground(style, ColorTexture(color));

    public static Texture SetStyleBackground(GuiStyle style, Texture texture)
    {
        style.active = texture;
        style.focused = texture;
        style.hover = texture;
        style.normal = texture;
        style.onActive = texture;
        style.onFocused = texture;
        style.onHover = texture;
        style.onNormal = texture;
        return texture;
    }

    public static void TextSize(string? text, out float width, out float height, bool surround = false)
    {
        var size = TextSize(text, surround);
        width = size.x;
        height = size.y;
    }
}
