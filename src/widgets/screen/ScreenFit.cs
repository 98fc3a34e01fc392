using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Fits its object to the screen, when it appears and whenever the window changes.</summary>
public abstract class ScreenFit : Script
{
    public abstract void Align();

    protected override void OnEnable()
    {
        Screen.Resized += Align;
        // The camera may get its new size only after the first of these events. Objects that stand at an edge need the scale before the
        // second one.
        Screen.Refitted += Align;
        Align();
    }

    // At the first call of Align, the camera may not have had its size yet.
    protected override void OnStart() => Align();

    protected override void OnDisable()
    {
        Screen.Resized -= Align;
        Screen.Refitted -= Align;
    }

    protected void Scale(float scale) => Transform.LocalScale = new(scale, scale, 1);
}
