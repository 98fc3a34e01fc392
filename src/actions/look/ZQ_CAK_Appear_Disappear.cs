using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Fades its object's renderer between clear and opaque white, and then removes itself.</summary>
public sealed class ZQ_CAK_Appear_Disappear : Script
{
    public bool appear;

    /// <summary>Both values are in seconds.</summary>
    public float time = 1, delay;
    public string colorPropName = "_Color";

    private Material? mat;
    private float began;

    /// <summary>Fades every renderer of an object and of its active children. Fades that are still running stop.</summary>
    public static void FadeAll(SceneObject root, bool appear, float time)
    {
        StopAll(root);
        foreach (var renderer in root.GetComponentsInChildren<Renderer>())
            renderer.SceneObject.AddComponent<ZQ_CAK_Appear_Disappear>(fade =>
            {
                fade.appear = appear;
                fade.time = time;
            });
    }

    /// <summary>Makes every renderer of an object and of its active children clear at once. A fade-out would begin opaque.</summary>
    public static void HideAll(SceneObject root)
    {
        StopAll(root);
        foreach (var renderer in root.GetComponentsInChildren<Renderer>()) renderer.Material?.Color = Color.White.WithAlpha(0);
    }

    protected override void OnStart()
    {
        mat = GetComponent<Renderer>()?.Material;
        began = Time.SinceSceneLoad;
        // Another fade may replace this one before its first update. A fade that ends at once must have its end look by then.
        var endsAtOnce = time + delay <= 0;
        Show(endsAtOnce ? 1 : 0);
    }

    protected override void OnUpdate()
    {
        var elapsed = Time.SinceSceneLoad - began - delay;
        if (elapsed < 0) return;
        Show(elapsed < time ? elapsed / time : 1);
        if (elapsed >= time) Destroy(this);
    }

    private static void StopAll(SceneObject root)
    {
        foreach (var running in root.GetComponentsInChildren<ZQ_CAK_Appear_Disappear>()) Destroy(running);
    }

    private void Show(float progress) => mat?.SetColor(colorPropName, Color.White.WithAlpha(appear ? progress : 1 - progress));
}
