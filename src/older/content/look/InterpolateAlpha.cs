using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JD2;

/// <summary>Fades its own object once and then removes itself.</summary>
public sealed class InterpolateAlpha : Script
{
    public float fromAlpha, toAlpha;

    /// <summary>The length of the fade in seconds.</summary>
    public float time;
    public bool isRecursive;

    private float elapsed;

    protected override void OnEnable() => elapsed = 0;

    protected override void OnUpdate()
    {
        var over = time <= 0 || elapsed > time;
        var alpha = over ? toAlpha : Mathf.Lerp(fromAlpha, toAlpha, elapsed / time);
        Fading.FadeColor(SceneObject, alpha, isRecursive);
        if (over) Destroy(this);
        elapsed += Time.Delta;
    }
}
