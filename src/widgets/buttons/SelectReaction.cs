using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Grows, brightens and animates objects while the pointer or the menu's highlight is on this one.</summary>
public abstract class SelectReaction : Script
{
    /// <summary>Seconds from rest to selected, and those that the animations take.</summary>
    public float duration = 0.15f;

    /// <summary>Without a curve the way is straight.</summary>
    public Curve? scaleCurve, alphaCurve;

    /// <summary>Share by which the selected objects are larger.</summary>
    public float scaleAmount;
    public string animEnter = "", animExit = "";
    public float soundVolume = 1;

    /// <summary>Alpha of the selected objects; 0 leaves them alone.</summary>
    public float alphaAmount;

    /// <summary>An object whose material lacks it shows only while selected.</summary>
    public string alphaPropName = "_Color";

    /// <summary>The property is a colour; else a number.</summary>
    public bool alphaPropIsVector = true;

    /// <summary>Changes all objects that share the material.</summary>
    public bool alphaMatShared;

    private SceneObject[] animated = [];
    private (Transform target, Vector3 rest)[] scaled = [];
    private Renderer[] faded = [];
    private float t, ts = -1;

    /// <summary>Those to scale, to animate and to fade; missing ones are this object.</summary>
    protected abstract (IEnumerable<SceneObject?> scale, IEnumerable<SceneObject?> animate, IEnumerable<SceneObject?> fade) Targets { get; }

    protected override void OnEnable()
    {
        var (scale, animate, fade) = Targets;
        scaled = [.. OrSelf(scale).Select(o => (o.Transform, o.Transform.LocalScale))];
        animated = [.. OrSelf(animate)];
        faded = [.. OrSelf(fade).Select(o => o.GetComponent<Renderer>()).OfType<Renderer>()];
        Show();
    }

    // The next time the scale at rest is taken from what is there.
    protected override void OnDisable()
    {
        if (scaleAmount == 0)
            return;
        foreach (var (target, rest) in scaled)
            if (target)
                target.LocalScale = rest;
    }

    protected override void OnUpdate()
    {
        var step = Mathf.Approximately(duration, 0) ? 1 : Time.Delta / duration;
        var next = Mathf.Clamp01(t + step * ts);
        if (next == t)
            return;
        t = next;
        Show();
    }

    private void OnMouseEnterMT() => Turn(1, animEnter);

    private void OnMouseExitMT() => Turn(-1, animExit);

    private void Turn(float direction, string animation)
    {
        ts = direction;
        if (animation == "")
            return;
        foreach (var target in animated)
            Anim.PlayWithSound(target, animation, duration, speed_is_time: true, WrapMode.Once, soundVolume);
    }

    private void Show()
    {
        if (scaleAmount != 0)
            foreach (var (target, rest) in scaled)
                if (target)
                    target.LocalScale = rest * (1 + At(scaleCurve) * scaleAmount);
        if (alphaAmount > 0)
            foreach (var renderer in faded)
                if (renderer)
                    Fade(renderer, At(alphaCurve) * alphaAmount);
    }

    private void Fade(Renderer renderer, float alpha)
    {
        var material = alphaMatShared ? renderer.SharedMaterial : renderer.Material;
        if (material?.Has(alphaPropName) != true)
            renderer.Enabled = ts > 0;
        else if (alphaPropIsVector)
            material.SetColor(alphaPropName, material.GetColor(alphaPropName) with { a = alpha });
        else
            material.SetFloat(alphaPropName, alpha);
    }

    private float At(Curve? curve) => curve is { Count: > 0 } ? curve.Evaluate(t) : t;

    private IEnumerable<SceneObject> OrSelf(IEnumerable<SceneObject?> objects) => objects.OfType<SceneObject>().DefaultIfEmpty(SceneObject);
}

public sealed class ButtonSelectReaction : SelectReaction
{
    public SceneObject? scaleObj, animObj, alphaObj;

    protected override (IEnumerable<SceneObject?>, IEnumerable<SceneObject?>, IEnumerable<SceneObject?>) Targets => ([scaleObj], [animObj], [alphaObj]);
}

/// <summary>For lists of objects.</summary>
public sealed class ButtonSelectReaction2 : SelectReaction
{
    public List<SceneObject> scaleObjects = [], animObjects = [], alphaObjects = [];

    protected override (IEnumerable<SceneObject?>, IEnumerable<SceneObject?>, IEnumerable<SceneObject?>) Targets => (scaleObjects, animObjects, alphaObjects);
}
