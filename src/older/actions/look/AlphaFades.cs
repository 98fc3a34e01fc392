using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>The first fade begins one frame late, but not the later ones.</summary>
public abstract class OnceWaitingFade : AppearDisappear
{
    private bool hasWaited;

    protected override bool SkipsFirstUpdate => !hasWaited;

    public override void Update()
    {
        hasWaited = true;
        base.Update();
    }
}

/// <summary>Fades pictures and captions in or out. At the end the pictures have no tint.</summary>
public sealed class WJ_AppearDisappearGO : OnceWaitingFade
{
    protected override void ReportUndecided() => Log.Error("Ты уже как то определись!");

    protected override void Write(Renderer renderer, float value, bool last)
    {
        // Captions and rounded rectangles need their own shader, so SetShader does not change them.
        renderer.SetShader(Shaders.PictureWithAlphaTexture);
        var isPicture = !renderer.KeepsItsShader();
        if (last && isPicture) renderer.Tint(Color.White);
        Fading.SetColorAlpha(renderer, value);
    }
}

/// <summary>Fades objects in or out, but only their materials with a main colour. Shaders and tints stay as they are.</summary>
public sealed class AppareDissappareGO : OnceWaitingFade
{
    protected override void ReportUndecided() => Log.Error("Ты уже как-то определись!");
    protected override bool Takes(Renderer renderer) => renderer.HasColor();
}

/// <summary>Fades objects in or out, also objects with vector materials. Tints stay as they are.</summary>
public sealed class JD2_WJ_AppareDissappareGO : AppearDisappear
{
    protected override void Write(Renderer renderer, float value, bool last)
    {
        // A picture without a main colour cannot fade with its own shader.
        if (renderer.HasShader("KelvoUber") && !renderer.HasColor()) renderer.SetShader(Shaders.PictureWithAlphaTexture);

        // Vector materials keep their alpha apart from the colour.
        if (renderer.HasShader("SVG")) Fading.SetAlpha(renderer, value);
        else Fading.SetColorAlpha(renderer, value);
    }
}

/// <summary>Fades objects in or out by their main colour and never changes a shader.</summary>
public sealed class JD2_WJ_AppareDissappareGOFixed : AppearDisappear
{
    protected override float Seconds => SharedSeconds;
}
