using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Squashes and stretches a tapped object. After the bounce, the object gets the scale that it had at the start. If an object can be tapped
/// again during a bounce, the caller must therefore pass the object's scale at rest.
/// </summary>
public static class TapReactionService
{
    private static readonly Curve curveX = new(new Key(0, 1), new Key(0.25f, 1.5f), new Key(0.5f, 0.8f), new Key(0.75f, 1.5f),
        new Key(1, 1));
    private static readonly Curve curveY = new(new Key(0, 1), new Key(0.25f, 0.8f), new Key(0.5f, 1.5f), new Key(0.75f, 0.8f),
        new Key(1, 1));
    private static AnimationService? instance;

    static TapReactionService() => Statics.OnReset(() => instance = null);

    /// <summary>
    /// Runs the bounces. This is not the object <see cref="AnimationService"/>.Instance, so the bounces go on when all routines of
    /// AnimationService.Instance are stopped.
    /// </summary>
    public static AnimationService Instance
    {
        get
        {
            CheckInstance();
            return instance!;
        }
    }

    public static void CheckInstance()
    {
        if (instance) return;
        var home = new SceneObject(nameof(AnimationService));
        Scenes.Keep(home);
        instance = home.AddComponent<AnimationService>();
    }

    public static void Bounce(SceneObject sceneObject, float duration) => Bounce(sceneObject.Transform, duration);
    public static void Bounce(Transform transform, float duration) => Bounce(transform, transform.LocalScale, duration);
    public static void Bounce(SceneObject sceneObject, Vector3 localScale, float duration) =>
        Bounce(sceneObject.Transform, localScale, duration);
    public static void Bounce(Transform transform, Vector3 localScale, float duration) =>
        Instance.StartRoutine(BounceAsync(transform, localScale, duration));

    public static IEnumerator BounceAsync(Transform transform, Vector3 localScale, float duration)
    {
        var time = 0f;
        while (time < duration)
        {
            time += Time.Delta;
            var share = time / duration;
            if (transform) transform.LocalScale = Vector3.Scale(localScale, new(curveX.Evaluate(share), curveY.Evaluate(share), 1));
            yield return Wait.FrameEnd;
        }
        if (transform) transform.LocalScale = localScale;
    }
}
