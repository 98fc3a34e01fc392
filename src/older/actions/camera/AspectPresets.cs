using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Gives objects the position, rotation and scale that are authored for the screen's shape.</summary>
public sealed class QX_SetGoPosAndScaleFromAscpect : InstantAction
{
    public List<GoParam> goParam = [new()];

    protected override void Work()
    {
        foreach (var entry in goParam)
        {
            if (entry.go.Value is not { } target) continue;
            var presets = entry.positionAndScale.ConvertAll(preset => preset.WithPresentValues());
            // RefittedPlace applies the presets now, and again whenever the window changes its shape.
            RefittedPlace.Apply(target, entry, () => GoParam.Apply(presets, target.Transform));
        }
    }
}

/// <summary>
/// Holds one object's presets. A preset with the shape DEFAULT suits every screen. The presets that suit the screen are applied in order,
/// up to the first preset for exactly the screen's shape.
/// </summary>
public sealed class GoParam
{
    public Var<SceneObject?> go = new();
    public List<PositionAndScale> positionAndScale = [new()];

    internal static void Apply(List<PositionAndScale> presets, Transform target)
    {
        if (Camera.Main is not { } camera) return;
        var shape = ScreenClass.Of(camera.Aspect);
        foreach (var preset in presets)
        {
            if (preset.ascpect == shape || preset.ascpect == Aspect.DEFAULT) preset.ApplyTo(target);
            if (preset.ascpect == shape) return;
        }
    }
}

/// <summary>A pose for one screen shape. Values that the graph leaves out stay as they are.</summary>
public sealed class PositionAndScale
{
    public Aspect ascpect = Aspect.DEFAULT;
    public Var<Vector3> positionLocal = new(), scaleLocal = new();
    public Var<Quaternion> rotationLocal = new();

    internal void ApplyTo(Transform target)
    {
        if (positionLocal.Bound) target.LocalPosition = positionLocal.Value;
        if (rotationLocal.Bound) target.LocalRotation = rotationLocal.Value;
        if (scaleLocal.Bound) target.LocalScale = scaleLocal.Value;
    }

    /// <summary>
    /// Makes a copy that no longer depends on the graph's variables. A graph may place several objects in turn with the same variables.
    /// </summary>
    internal PositionAndScale WithPresentValues() => new()
    {
        ascpect = ascpect,
        positionLocal = positionLocal.Copy(),
        rotationLocal = rotationLocal.Copy(),
        scaleLocal = scaleLocal.Copy(),
    };
}

/// <summary>Multiplies a step by the camera's aspect. On the widest screens the factor is only 1.7.</summary>
public sealed class ZJ_CalcPosByResolution : InstantAction
{
    private const float WidestFactor = 1.7f;

    public Var<float> wndStep = new();

    /// <summary>Has no effect.</summary>
    public float wndWidth = 235;

    protected override void Work()
    {
        if (Camera.Main is not { } camera) return;
        var isWidest = ScreenClass.Of(camera.Aspect) == Aspect.IphoneX;
        wndStep.Value *= isWidest ? WidestFactor : camera.Aspect;
    }
}
