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

    // An object that is shown in the middle of a frame has no update in that frame, and would flash.
    protected override void OnLateUpdate()
    {
        var over = elapsed > time;
        var alpha = Mathf.Lerp(fromAlpha, toAlpha, Mathf.Progress(elapsed, time));
        Fading.FadeColor(SceneObject, alpha, isRecursive);
        if (over) Destroy(this);
        elapsed += Time.Delta;
    }
}
