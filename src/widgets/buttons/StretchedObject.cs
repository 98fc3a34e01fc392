using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Stretches an object for a while and knows its scale at rest. All components that stretch the same object share this, or one of them
/// would take the stretched scale of another for that at rest.
/// </summary>
public sealed class StretchedObject
{
    private readonly Transform target;

    /// <summary>The scale at rest, and the scale when it was last set or read here.</summary>
    private Vector3 rest, shown;

    /// <summary>A touched button and a bounce can stretch the object at the same time. Each has a factor, which is 1 at rest.</summary>
    private Vector3 touch = Vector3.One, bounce = Vector3.One;

    private StretchedObject(Transform target)
    {
        this.target = target;
        rest = target.LocalScale;
        shown = rest;
    }

    private bool IsStretched => touch != Vector3.One || bounce != Vector3.One;

    public static StretchedObject Of(SceneObject thing) => thing.Remembered(() => new StretchedObject(thing.Transform));

    /// <param name="factor">The size in each direction, as a multiple of that at rest.</param>
    public void Stretch(Vector3 factor)
    {
        if (!target) return;
        NoticeResizing();
        bounce = factor;
        Show();
    }

    /// <inheritdoc cref="Stretch"/>
    public void StretchByTouch(Vector3 factor)
    {
        if (!target) return;
        NoticeResizing();
        touch = factor;
        Show();
    }

    /// <summary>Makes the present scale the scale at rest. An object that is stretched keeps its scale at rest.</summary>
    public void TakeScale()
    {
        NoticeResizing();
        if (!IsStretched) rest = shown;
    }

    public void SetScaleAtRest(Vector3 scale) => rest = scale;

    private void Show()
    {
        shown = Vector3.Scale(rest, Vector3.Scale(touch, bounce));
        target.LocalScale = shown;
    }

    /// <summary>Other code can resize the object at any time. For example, a new button may still be growing.</summary>
    private void NoticeResizing()
    {
        var scale = target.LocalScale;
        if (scale == shown) return;
        for (var axis = 0; axis < 3; axis++)
        {
            // A direction that other code has left alone, or has only mirrored, is still stretched. So its size at rest stays.
            if (MathF.Abs(scale[axis]) == MathF.Abs(shown[axis]))
            {
                rest[axis] = MathF.CopySign(rest[axis], scale[axis]);
                continue;
            }
            rest[axis] = scale[axis];
            touch[axis] = 1;
            bounce[axis] = 1;
        }
        shown = scale;
    }
}
