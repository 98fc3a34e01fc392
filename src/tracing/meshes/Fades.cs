using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>A material's alpha is its "_Alpha", else that of its "_Color".</summary>
internal static class MaterialAlpha
{
    public static readonly int AlphaId = Shader.PropertyId(AppearBehaviour.Alpha), ColorId = Shader.PropertyId(AppearBehaviour.Color);

    /// <summary>The own materials of all active renderers there and below.</summary>
    public static Material[] MaterialsOf(Component root) =>
        [.. root.GetComponentsInChildren<Renderer>().Select(renderer => renderer.Material).OfType<Material>()];

    public static float Get(Material material)
    {
        if (material.Has(AlphaId)) return material.GetFloat(AlphaId);
        return material.Has(ColorId) ? material.Color.a : 1;
    }

    public static void Set(Material material, float alpha)
    {
        if (material.Has(AlphaId)) material.SetFloat(AlphaId, alpha);
        else if (material.Has(ColorId)) material.Color = material.Color.WithAlpha(alpha);
    }
}

/// <summary>Fades an object in, then removes itself.</summary>
public sealed class AppearBehaviour : Script
{
    public const string Alpha = "_Alpha", Color = "_Color";

    /// <summary>Known once the fade begins; until then renderers can still be added.</summary>
    private Material[]? materials;

    public float Time, Delay;

    /// <summary>The object is invisible from this call on.</summary>
    public static void AppearObject(SceneObject target, float time, float delay)
    {
        var fade = target.AddComponent<AppearBehaviour>();
        fade.Time = time;
        fade.Delay = delay;
        fade.SetColor(0);
    }

    public void SetColor(float a)
    {
        foreach (var material in materials ?? MaterialAlpha.MaterialsOf(this)) MaterialAlpha.Set(material, a);
    }

    protected override void OnStart() => StartRoutine(Appear());

    private IEnumerator Appear()
    {
        if (Delay > 0) yield return Wait.Seconds(Delay);
        materials = MaterialAlpha.MaterialsOf(this);
        for (var elapsed = 0f; elapsed < Time; elapsed += Engine.Time.Delta)
        {
            SetColor(elapsed / Time);
            yield return null;
        }
        SetColor(1);
        Destroy(this);
    }
}

/// <summary>Fades an object out from whatever alphas it has, then removes itself or the object.</summary>
public sealed class HideBehaviour : Script
{
    public const string Alpha = AppearBehaviour.Alpha, Color = AppearBehaviour.Color;

    private Material[]? materials;

    public float time, delay;
    public bool destroy;

    private Material[] Materials => materials ??= MaterialAlpha.MaterialsOf(this);

    public static void HideObject(SceneObject target, float time, float delay, bool destroy)
    {
        var fade = target.AddComponent<HideBehaviour>();
        fade.time = time;
        fade.delay = delay;
        fade.destroy = destroy;
    }

    public static float GetAlpha(Material material) => MaterialAlpha.Get(material);

    public static void SetAlpha(Material material, float a) => MaterialAlpha.Set(material, a);

    public void SetAlpha(float a)
    {
        foreach (var material in Materials) SetAlpha(material, a);
    }

    public void MultiplyColor(float a)
    {
        foreach (var material in Materials) SetAlpha(material, GetAlpha(material) * a);
    }

    protected override void OnStart() => StartRoutine(Hide());

    private IEnumerator Hide()
    {
        if (delay > 0) yield return Wait.Seconds(delay);

        // Multiplied with each other, these shares fall evenly from 1 to 0.
        for (var left = time; left > Time.Delta; left -= Time.Delta)
        {
            MultiplyColor((left - Time.Delta) / left);
            yield return null;
        }
        SetAlpha(0);
        Destroy(destroy ? SceneObject : this);
    }
}
