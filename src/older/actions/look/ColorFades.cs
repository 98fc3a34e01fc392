using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Tints an object over some seconds and leaves interface images out.</summary>
public sealed class JD2_WJ_SetColor : ColorFade
{
    protected override Shader Fallback => Shaders.VectorFlat;
    protected override Color? ColorOf(Renderer renderer) => renderer.MainColor();

    protected override Renderer? RendererOf(SceneObject part)
    {
        var found = base.RendererOf(part);
        return found is Image ? null : found;
    }
}

/// <summary>Tints an object or an interface image over some seconds.</summary>
public sealed class JD3_WJ_SetColor : ColorFade
{
    protected override Shader Fallback => Shaders.VectorFlat;
}

/// <summary>
/// Tints one object from its present colour to another over some seconds. Unlike the fades above, it begins with the first update.
/// </summary>
public sealed class QY_SetColorByTime : TimedLook
{
    public Var<SceneObject?> go = new();
    public Var<Color> color = new();
    public Var<float> time = new();

    private Renderer? renderer;
    private Color from, to;
    private float seconds;

    protected override float Seconds => seconds;
    protected override bool SkipsFirstUpdate => false;
    protected override void ReportNothing() => Log.Error("Dont have material");

    protected override bool Begin()
    {
        renderer = Looks.RendererOf(go.Value);
        from = renderer?.MainColor() ?? Color.White;
        to = color.Or(from);
        seconds = time.Value;
        return renderer;
    }

    protected override void Show(float progress) => renderer!.Tint(Between(from, to, progress));
}
