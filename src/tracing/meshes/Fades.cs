using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Reads and sets how opaque a material is: by its "_Alpha" if it has that property, otherwise by the alpha of its "_Color".
/// </summary>
internal static class MaterialAlpha
{
    public static readonly int AlphaId = Shader.PropertyId(AppearBehaviour.Alpha), ColorId = Shader.PropertyId(AppearBehaviour.Color);

    /// <summary>
    /// Adds the materials of all active renderers on an object and below it. Each renderer gets its own copy of a shared material, so that
    /// the other objects with this material do not fade too. Each step of a fade calls this, because parts may be switched on meanwhile,
    /// such as blinking eyes. Parts that are switched off stay in the fade.
    /// </summary>
    public static void Collect(Component root, HashSet<Material> materials)
    {
        foreach (var renderer in root.GetComponentsInChildren<Renderer>())
            if (renderer.Material is { } material) materials.Add(material);
    }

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

/// <summary>Fades an object in, then removes itself. If the object is hidden meanwhile, the fade goes on when it is shown again.</summary>
public sealed class AppearBehaviour : Script
{
    public const string Alpha = "_Alpha", Color = "_Color";

    private readonly HashSet<Material> materials = [];
    private float elapsed;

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
        MaterialAlpha.Collect(this, materials);
        foreach (var material in materials) MaterialAlpha.Set(material, a);
    }

    protected override void OnStart()
    {
        // The object may be called back while it still fades out. A slow fade-out would otherwise hide it again.
        foreach (var vanishing in GetComponents<HideBehaviour>())
            if (vanishing.HasBegun) Destroy(vanishing);
        // If the component was written in a scene file, no call of AppearObject has hidden the object yet.
        SetColor(0);
    }

    protected override void OnUpdate()
    {
        var faded = elapsed - Delay;
        elapsed += Engine.Time.Delta;
        if (faded < 0) return;
        var isDone = faded >= Time;
        SetColor(isDone ? 1 : faded / Time);
        if (isDone) Destroy(this);
    }
}

/// <summary>
/// Fades an object out, starting from the present alpha of each material. Then removes itself or the object. If the object is hidden
/// meanwhile, the fade goes on when it is shown again.
/// </summary>
public sealed class HideBehaviour : Script
{
    public const string Alpha = AppearBehaviour.Alpha, Color = AppearBehaviour.Color;

    private readonly HashSet<Material> materials = [];
    private float waited, faded;

    public float time, delay;
    public bool destroy;

    /// <summary>Whether the delay is over, so that the object is fading out.</summary>
    internal bool HasBegun => faded > 0;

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
        MaterialAlpha.Collect(this, materials);
        foreach (var material in materials) SetAlpha(material, a);
    }

    public void MultiplyColor(float a)
    {
        MaterialAlpha.Collect(this, materials);
        foreach (var material in materials) SetAlpha(material, GetAlpha(material) * a);
    }

    protected override void OnUpdate()
    {
        if (waited < delay)
        {
            waited += Time.Delta;
            return;
        }
        // The object or a part of it may not have appeared fully yet. Two fades at once would make it brighter first.
        if (faded == 0)
            foreach (var appearing in GetComponentsInChildren<AppearBehaviour>()) Destroy(appearing);

        var left = time - faded;
        faded += Time.Delta;
        if (left > Time.Delta)
        {
            // In a fade of four frames, the first three frames multiply the alpha by 3/4, 2/3 and 1/2. So it falls to 3/4, 2/4 and 1/4 of
            // its first value. In the fourth frame, nothing is left, and the alpha becomes 0.
            MultiplyColor((left - Time.Delta) / left);
            return;
        }
        SetAlpha(0);
        Destroy(destroy ? SceneObject : this);
    }
}
