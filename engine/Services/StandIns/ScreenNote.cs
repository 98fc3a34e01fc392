namespace Kelvo.Engine;

/// <summary>A short note at the lower edge of the screen, over everything, which goes by itself.</summary>
internal static class ScreenNote
{
    private const float Seconds = 3;
    private static SceneObject? shown;

    static ScreenNote() => Statics.OnReset(() => shown = null);

    public static void Show(string text)
    {
        EngineObject.Destroy(shown);
        var (canvas, caption) = OverlayPanel.Make("Note", new(0.5f, 0.08f), new(900, 90), new(0.15f, 0.13f, 0.25f, 0.9f), text);
        shown = canvas;
        caption.CallLater(() => EngineObject.Destroy(canvas), Seconds);
    }
}
