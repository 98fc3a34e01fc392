namespace Kelvo.Engine;

/// <summary>Makes a coloured rectangle with a caption, in front of everything. The rectangle stays when another scene is loaded.</summary>
internal static class OverlayPanel
{
    public static readonly Color AdColor = new(0.25f, 0.45f, 0.6f);

    /// <summary>With this size, a panel fills the screen, and a caption fills its panel. The place then does not matter.</summary>
    public static readonly Vector2 FullSize = Vector2.Zero;

    /// <summary>The height of the screen in units of the canvas. Sizes are given in these units.</summary>
    private const float ViewHeight = 1080;

    /// <summary>The place goes from (0, 0) at the lower left of the screen to (1, 1) at the upper right.</summary>
    public static (SceneObject canvas, RichTextUI caption) Make(string name, Vector2 place, Vector2 size, Color color, string text)
    {
        var canvas = new SceneObject(name);
        Scenes.Keep(canvas);
        canvas.AddComponent<Canvas>(c =>
        {
            c.Height = ViewHeight;
            c.SortingOrder = 10000;
        });
        var panel = Child<Image>(canvas, "Panel");
        panel.Color = color;
        Put((Rectangle)panel.Transform, place, size);
        var caption = Child<RichTextUI>(panel.SceneObject, "Caption");
        Put((Rectangle)caption.Transform, place: default, FullSize);
        caption.Text = text;
        caption.AutoSize = true;
        caption.MinSize = 12;
        caption.MaxSize = 44;
        caption.Margins = new(24, 12, 24, 12);
        return (canvas, caption);
    }

    private static T Child<T>(SceneObject parent, string name) where T : Graphic
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform, keepWorld: false);
        return child.AddComponent<T>(static g => g.CatchesPointer = false);
    }

    private static void Put(Rectangle r, Vector2 place, Vector2 size)
    {
        var fills = size == FullSize;
        r.AnchorMin = fills ? Vector2.Zero : place;
        r.AnchorMax = fills ? Vector2.One : place;
        r.Pivot = fills ? new(0.5f, 0.5f) : place;
        r.SizeDelta = size;
        r.AnchoredPosition = default;
    }
}
