namespace Kelvo.Engine;

/// <summary>Shows a short note near the lower edge of the screen for some seconds, in front of everything.</summary>
internal static class ScreenNote
{
    private const float Seconds = 3;
    private static SceneObject? shown;

    static ScreenNote() => Statics.OnReset(() => shown = null);

    public static void Show(string text)
    {
        EngineObject.Destroy(shown);
        var color = new Color(0.15f, 0.13f, 0.25f, 0.9f);
        var (canvas, caption) = OverlayPanel.Make("Note", place: new(0.5f, 0.08f), size: new(900, 90), color, text);
        shown = canvas;
        caption.CallLater(() => EngineObject.Destroy(canvas), Seconds);
    }
}
