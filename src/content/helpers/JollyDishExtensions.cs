using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Does the same as <see cref="WJExtensions"/>, but resetting an animation here also stops the sounds of its clips. If a method has the
/// same name in both classes, it is no extension method here, because the compiler could not choose between the two.
/// </summary>
public static class JollyDishExtensions
{
    private static readonly ILog log = LogFactory.Create(typeof(JollyDishExtensions));

    public static void SetGlobalScale(SceneObject? target, float x, float y, float z) => target.SetGlobalScale(x, y, z);
    public static void SetGlobalScale(SceneObject? target, Vector3 scale) => target.SetGlobalScale(scale);
    public static bool IsAnimationPlay(SceneObject? target, string? clipName = "") => target.IsAnimationPlay(clipName);

    public static bool IsAnimationPlaying(SceneObject? target, string? clipName = "", bool isRecursive = false) =>
        target.IsAnimationPlaying(clipName, isRecursive);

    public static void SetAlpha(SceneObject? target, float alpha) => target.SetAlpha(alpha);
    public static void RecursiveSetAlpha(SceneObject? target, float alpha) => target.RecursiveSetAlpha(alpha);
    public static SceneObject? GetChildByName(SceneObject? target, string? name) => target.GetChildByName(name);
    public static bool Contains<T>(T[] array, T value) => WJExtensions.Contains(array, value);

    /// <summary>Takes the playing clips back to their first frame, and stops the sounds that have the same names as the clips.</summary>
    public static void ResetAnimation(SceneObject? target)
    {
        if (!target || target.GetComponent<Animation>() is not { } animation) return;
        foreach (var state in animation.Where(state => state.Playing)) PlayingSounds.Stop(state.Name);
        animation.ResetAnimation();
    }

    /// <summary>Resets the object and its direct children, but no deeper ones.</summary>
    public static void RecursiveResetAnimation(SceneObject? target)
    {
        foreach (var each in WJExtensions.WithChildren(target)) ResetAnimation(each);
    }

    public static void ResetAnimAndSound(SceneObject? target, string clipName)
    {
        if (target) target.GetComponent<Animation>()?.Stop(clipName);
        PlayingSounds.Stop(clipName);
    }

    /// <summary>The value is a text or a number.</summary>
    public static void SendAnalyticsEvent(string topic, string eventName, string parametr, object parametrValue)
    {
        var name = new AppAnalyticsKey(topic, eventName).SetStore().ToString();
        AnalyticsService.TrackEvent(name, new Dictionary<string, object?> { [parametr] = parametrValue });
        log.Debug($"{name} : {parametr} = {parametrValue}");
    }

    public static Material SetHSV(this Material material, float H, float S, float V)
    {
        material.SetFloat("_H", H);
        material.SetFloat("_S", S);
        material.SetFloat("_V", V);
        return material;
    }
}
