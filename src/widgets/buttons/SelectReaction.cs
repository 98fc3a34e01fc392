using Kelvo.Engine;
using Objects = System.Collections.Generic.IReadOnlyList<Kelvo.Engine.SceneObject>;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Grows, brightens and animates objects while the pointer or the menu's highlight is on this one.</summary>
public abstract class SelectReaction : Script
{
    /// <summary>The seconds from rest to selected, and those that the animations take.</summary>
    public float duration = 0.15f;

    /// <summary>The way is straight without a curve.</summary>
    public Curve? scaleCurve, alphaCurve;

    /// <summary>The share by which the selected objects are larger.</summary>
    public float scaleAmount;
    public string animEnter = "", animExit = "";
    public float soundVolume = 1;

    /// <summary>The alpha of the selected objects, which are invisible at rest; 0 leaves them as they are.</summary>
    public float alphaAmount;

    /// <summary>An object whose material lacks it shows only while selected.</summary>
    public string alphaPropName = "_Color";

    /// <summary>The property is a colour; else a number.</summary>
    public bool alphaPropIsVector = true;

    /// <summary>Changes all objects that share the material.</summary>
    public bool alphaMatShared;

    private Objects animated = [];
    private (Transform target, Vector3 rest)[] scaled = [];
    private Renderer[] faded = [];

    /// <summary>Goes from 0 at rest to 1 when selected.</summary>
    private float share;

    /// <summary>Where the share goes: 1 up, −1 down.</summary>
    private int direction = -1;

    /// <summary>Plays the animation on all animated objects, with its sound.</summary>
    public void PlayAnimation(string anim_name)
    {
        if (anim_name == "") return;
        foreach (var target in animated)
            Anim.PlayWithSound(target, anim_name, duration, speed_is_time: true, WrapMode.Once, soundVolume);
    }

    public void UpdateScale()
    {
        if (scaleAmount == 0) return;
        foreach (var (target, rest) in scaled)
            if (target) target.LocalScale = rest * (1 + At(scaleCurve) * scaleAmount);
    }

    public void UpdateAlpha()
    {
        if (alphaAmount <= 0) return;
        foreach (var renderer in faded)
            if (renderer) Fade(renderer, At(alphaCurve) * alphaAmount);
    }

    /// <summary>The objects to scale, to animate and to fade; where none is named it is this object.</summary>
    protected abstract (Objects scale, Objects animate, Objects fade) FindTargets();

    protected override void OnEnable()
    {
        var (scale, animate, fade) = FindTargets();
        animated = animate;
        scaled = [.. scale.Where(o => o).Select(o => (o.Transform, o.Transform.LocalScale))];
        faded = [.. fade.Where(o => o).Select(o => o.GetComponent<Renderer>()).OfType<Renderer>()];
        UpdateScale();
        UpdateAlpha();
    }

    // The scale at rest is restored, because OnEnable takes it from what is there.
    protected override void OnDisable()
    {
        if (scaleAmount == 0) return;
        foreach (var (target, rest) in scaled)
            if (target) target.LocalScale = rest;
    }

    protected override void OnUpdate()
    {
        var step = Mathf.Approximately(duration, 0) ? 1 : Time.Delta / duration;
        var next = Mathf.Clamp01(share + step * direction);
        if (next == share) return;
        share = next;
        UpdateScale();
        UpdateAlpha();
    }

    private void OnMouseEnterMT()
    {
        direction = 1;
        PlayAnimation(animEnter);
    }

    private void OnMouseExitMT()
    {
        direction = -1;
        PlayAnimation(animExit);
    }

    private void Fade(Renderer renderer, float alpha)
    {
        var material = alphaMatShared ? renderer.SharedMaterial : renderer.Material;
        if (material?.Has(alphaPropName) != true) renderer.Enabled = direction > 0;
        else if (alphaPropIsVector) material.SetColor(alphaPropName, material.GetColor(alphaPropName).WithAlpha(alpha));
        else material.SetFloat(alphaPropName, alpha);
    }

    private float At(Curve? curve) => curve is { Count: > 0 } ? curve.Evaluate(share) : share;
}

public sealed class ButtonSelectReaction : SelectReaction
{
    public SceneObject? scaleObj, animObj, alphaObj;

    protected override (Objects, Objects, Objects) FindTargets() => ([OrSelf(ref scaleObj)], [OrSelf(ref animObj)], [OrSelf(ref alphaObj)]);

    private SceneObject OrSelf(ref SceneObject? target)
    {
        if (!target) target = SceneObject;
        return target;
    }
}

/// <summary>This one serves lists of objects.</summary>
public sealed class ButtonSelectReaction2 : SelectReaction
{
    public List<SceneObject> scaleObjects = [], animObjects = [], alphaObjects = [];

    /// <summary>An empty list gets this object.</summary>
    public void CheckObjectList(ref List<SceneObject> list)
    {
        list ??= [];
        if (list.Count == 0) list.Add(SceneObject);
    }

    protected override (Objects, Objects, Objects) FindTargets()
    {
        CheckObjectList(ref scaleObjects);
        CheckObjectList(ref animObjects);
        CheckObjectList(ref alphaObjects);
        return (scaleObjects, animObjects, alphaObjects);
    }
}
