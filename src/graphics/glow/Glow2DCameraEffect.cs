using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Shrinks and blurs the picture of its camera. With <see cref="accumulation"/>, earlier pictures leave a trail.</summary>
public sealed class Glow2DCameraEffect : Script
{
    /// <summary>After this many halvings, only one pixel is left of even the largest texture.</summary>
    private const int MostHalvings = 16;

    /// <summary>How much the picture may grow or shrink in one frame without losing its trail, as a share of its size.</summary>
    private const float MostGrowth = 0.1f;

    private static readonly int Spread = Shader.PropertyId("_Parameter");

    /// <summary>How many times the width and height of the picture are halved.</summary>
    public int downsample = 1;
    public float blurSize = 3;
    public int blurIterations = 2;
    public BlurType blurType;

    /// <summary>How strongly the picture of the previous frame shows through. With 0 there is no trail.</summary>
    public float accumulation;
    public Shader? blurShader, accumShader;
    [NotCopied] public Action? onPreCull, onPreRender, onPostRender;

    private Material? blurMaterial, accumMaterial;
    private RenderTexture? accumTexture;

    public enum BlurType { StandardGauss, SgxGauss }

    protected override void OnBeforeCull(Camera camera) => onPreCull?.Invoke();
    protected override void OnBeforeRender(Camera camera) => onPreRender?.Invoke();
    protected override void OnAfterRender(Camera camera) => onPostRender?.Invoke();

    protected override void OnPostProcess(RenderTexture source, RenderTexture target)
    {
        if (!Prepare(ref blurMaterial, blurShader, "Blur shader")) return;
        if (!Prepare(ref accumMaterial, accumShader, "Accumulation shader")) return;
        var halvings = Math.Clamp(downsample, 0, MostHalvings);
        var width = Math.Max(1, source.Width >> halvings);
        var height = Math.Max(1, source.Height >> halvings);
        var picture = RenderTexture.GetTemporary(width, height);
        var between = RenderTexture.GetTemporary(width, height);

        // The first pass of the blur shader shrinks the picture.
        Graphics.Copy(source, picture, blurMaterial);
        DrawTrail(picture);

        // Each blur type has one pass along x, and after it one pass along y.
        var passAlongX = blurType == BlurType.SgxGauss ? 3 : 1;
        for (var i = 0; i < blurIterations; i++)
        {
            // The spread is measured in pixels of the shrunk picture, and grows by one pixel each time.
            var spread = blurSize / (1 << halvings) + i;
            blurMaterial!.SetVector(Spread, new(spread, -spread, 0, 0));
            Graphics.Copy(picture, between, blurMaterial, passAlongX);
            Graphics.Copy(between, picture, blurMaterial, passAlongX + 1);
        }
        KeepTrail(picture);
        Graphics.Copy(picture, target);
        RenderTexture.ReleaseTemporary(picture);
        RenderTexture.ReleaseTemporary(between);
    }

    protected override void OnDisable()
    {
        Free(ref blurMaterial);
        Free(ref accumMaterial);
        Free(ref accumTexture);
    }

    private static void Free<T>(ref T? owned) where T : EngineObject
    {
        Destroy(owned);
        owned = null;
    }

    private bool Prepare(ref Material? material, Shader? shader, string role)
    {
        if (!shader)
        {
            EngineConsole.Error($"Missing {role} in {this}", this);
            Enabled = false;
            return false;
        }
        material ??= new(shader);
        material.Shader = shader;
        return true;
    }

    /// <summary>
    /// Draws the previous picture over this one. While a thing wobbles, the size of its glow changes a little in each frame, so the
    /// previous picture is stretched to the new size. After a larger change the trail begins anew, because the previous picture showed
    /// other things.
    /// </summary>
    private void DrawTrail(RenderTexture picture)
    {
        if (accumulation <= 0 || !IsAboutAsLarge(accumTexture, picture)) Free(ref accumTexture);
        if (!accumTexture) return;
        accumMaterial!.Color = new(1, 1, 1, accumulation);
        Graphics.Copy(accumTexture, picture, accumMaterial);
    }

    private static bool IsAboutAsLarge(RenderTexture? trail, RenderTexture picture)
    {
        if (!trail) return false;
        var change = picture.Size - trail.Size;
        return MathF.Abs(change.x) <= picture.Width * MostGrowth && MathF.Abs(change.y) <= picture.Height * MostGrowth;
    }

    /// <summary>Stores the picture as the trail of the next frame.</summary>
    private void KeepTrail(RenderTexture picture)
    {
        if (accumulation <= 0) return;
        accumTexture = TextureSides.Fit(accumTexture, picture.Width, picture.Height, "glow trail");
        Graphics.Copy(picture, accumTexture);
    }
}
