using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Begins to cover the view when its scene begins, and never uncovers it. So it suits only a scene that soon leads on to another scene.
/// </summary>
public sealed class STFadeStarter : Script
{
    public float FadeTime = 1;
    public Color Color = Color.White;

    protected override void OnWake() => STFader.FadeOut(FadeTime, Color, callback: null);
}
