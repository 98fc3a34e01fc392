using Kelvo.Engine;
using Objects = System.Collections.Generic.IReadOnlyList<Kelvo.Engine.SceneObject>;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Enlarges, shows and animates other objects while the pointer or the menu's highlight is on this object.</summary>
public abstract class SelectReaction : Script
{
    /// <summary>The seconds in which the objects change their scale and alpha. The animations take equally long.</summary>
    public float duration = 0.15f;

    /// <summary>Without a curve, the scale or alpha changes evenly.</summary>
    public Curve? scaleCurve, alphaCurve;

    /// <summary>Selected objects grow by this share: with 0.1 they are larger by a tenth.</summary>
    public float scaleAmount;
    public string animEnter = "", animExit = "";
    public float soundVolume = 1;

    /// <summary>The objects are invisible at rest, and have this alpha while selected. If it is 0, their alpha never changes.</summary>
    public float alphaAmount;

    /// <summary>
    /// The material's property that holds the alpha. If a material has no such property, its object is switched on while selected, and off
    /// otherwise.
    /// </summary>
    public string alphaPropName = "_Color";

    /// <summary>True if the property is a colour, false if it is a number.</summary>
    public bool alphaPropIsVector = true;

    /// <summary>If true, the alpha also changes for all other objects that share the material.</summary>
    public bool alphaMatShared;

    private Objects animated = [];
    private StretchedObject[] scaled = [];
    private Renderer[] faded = [];

    /// <summary>How far the objects have changed: 0 at rest, 1 when fully selected.</summary>
    private float progress;

    /// <summary>1 while the objects are selected, so that the progress grows. −1 while they are not, so that it shrinks.</summary>
    private int direction = -1;

    public void PlayAnimation(string anim_name)
    {
        if (anim_name == "") return;
        foreach (var target in animated)
            Anim.PlayWithSound(target, anim_name, duration, speed_is_time: true, WrapMode.Once, soundVolume);
    }

    public void UpdateScale()
    {
        if (scaleAmount == 0) return;
        var factor = Vector3.One * (1 + ProgressOn(scaleCurve) * scaleAmount);
        foreach (var thing in scaled) thing.Stretch(factor);
    }

    public void UpdateAlpha()
    {
        if (alphaAmount <= 0) return;
        foreach (var renderer in faded)
            if (renderer) Fade(renderer, ProgressOn(alphaCurve) * alphaAmount);
    }

    /// <summary>
    /// Gives the objects to scale, to animate and to fade. If the scene names no object for a purpose, this object is taken.
    /// </summary>
    protected abstract (Objects scale, Objects animate, Objects fade) FindTargets();

    protected override void OnEnable()
    {
        var (scale, animate, fade) = FindTargets();
        animated = animate;
        scaled = [.. scale.Where(o => o).Select(StretchedObject.Of)];
        faded = [.. fade.Where(o => o).Select(o => o.GetComponent<Renderer>()).OfType<Renderer>()];
        UpdateScale();
        UpdateAlpha();
        TransformExtension.ScaleFitted += StretchAgain;
    }

    /// <summary>Gives the objects their scale at rest, because they are not updated any more.</summary>
    protected override void OnDisable()
    {
        TransformExtension.ScaleFitted -= StretchAgain;
        if (scaleAmount == 0) return;
        foreach (var thing in scaled) thing.Stretch(Vector3.One);
    }

    protected override void OnUpdate()
    {
        var step = Mathf.Approximately(duration, 0) ? 1 : Time.Delta / duration;
        var next = Mathf.Clamp01(progress + step * direction);
        if (next == progress) return;
        progress = next;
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

    private void StretchAgain(Transform _) => UpdateScale();

    private void Fade(Renderer renderer, float alpha)
    {
        var material = alphaMatShared ? renderer.SharedMaterial : renderer.Material;
        var isSelected = direction > 0;
        // Without the property, the object can only be switched on or off.
        if (material?.Has(alphaPropName) != true) renderer.Enabled = isSelected;
        else if (alphaPropIsVector) material.SetColor(alphaPropName, material.GetColor(alphaPropName).WithAlpha(alpha));
        else material.SetFloat(alphaPropName, alpha);
    }

    private float ProgressOn(Curve? curve) => curve is { Count: > 0 } ? curve.Evaluate(progress) : progress;
}

/// <summary>Has one object for each purpose.</summary>
public sealed class ButtonSelectReaction : SelectReaction
{
    public SceneObject? scaleObj, animObj, alphaObj;

    protected override (Objects, Objects, Objects) FindTargets() => ([OrSelf(ref scaleObj)], [OrSelf(ref animObj)], [OrSelf(ref alphaObj)]);

    /// <summary>Stores this object in an empty field.</summary>
    private SceneObject OrSelf(ref SceneObject? target)
    {
        if (!target) target = SceneObject;
        return target;
    }
}
