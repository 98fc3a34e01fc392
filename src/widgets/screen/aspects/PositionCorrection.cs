/*
 * Places its object at a local position blended for the view's aspect ratio, when enabled and at
 * each resize.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.UI;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Stands where the window's shape wants it.</summary>
public sealed class PositionCorrection : Script
{
    public AspectData AspectData = new();

    public void Align() => Transform.SetPositionDependOnAspect(AspectData);

    protected override void OnEnable()
    {
        Screen.Resized += Align;
        // Catches up on resizes missed while disabled.
        Align();
    }

    protected override void OnDisable() => Screen.Resized -= Align;
}
