using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Stretches an object for a while and knows its scale at rest. All components that stretch the same object share this, or one of them
/// would take the stretched scale of another for that at rest.
/// </summary>
public sealed class StretchedObject
{
    private readonly Transform target;
    private Vector3 rest, shown;

    private StretchedObject(Transform target)
    {
        this.target = target;
        rest = target.LocalScale;
        shown = rest;
    }

    /// <summary>Whether a touched button stretches the object too. What merely stands on the button is not stretched by it.</summary>
    private bool IsTouched =>
        target.GetComponentInParents<TouchButton>() is { IsTouched: true } button && button.widgetSettings.widget == target.SceneObject;

    public static StretchedObject Of(SceneObject thing) => thing.Remembered(() => new StretchedObject(thing.Transform));

    /// <summary>An object that was just fitted to the screen has its scale at rest, even during a touch.</summary>
    public void Refit(Transform fitted)
    {
        if (fitted == target) rest = fitted.LocalScale;
    }

    /// <param name="factor">The size in each direction, as a multiple of that at rest.</param>
    public void Stretch(Vector3 factor)
    {
        if (!target) return;
        // Other code can resize the object at any time. For example, a new button may still be growing. A touch only stretches it.
        if (target.LocalScale != shown && !IsTouched) rest = RestAfter(target.LocalScale);
        shown = Vector3.Scale(rest, factor);
        target.LocalScale = shown;
    }

    private Vector3 RestAfter(Vector3 resized) => new(
        RestAfter(resized.x, shown.x, rest.x),
        RestAfter(resized.y, shown.y, rest.y),
        RestAfter(resized.z, shown.z, rest.z));

    /// <summary>A direction that other code has left alone, or has only mirrored, is still stretched. So its size at rest stays.</summary>
    private static float RestAfter(float resized, float shown, float rest) =>
        MathF.Abs(resized) == MathF.Abs(shown) ? MathF.CopySign(rest, resized) : resized;
}
