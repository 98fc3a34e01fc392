using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Fits its object to the screen, when it appears and whenever the window changes.</summary>
public abstract class ScreenFit : Script
{
    public abstract void Align();

    protected override void OnEnable()
    {
        // At Resized, this object's turn may come before the camera's, so the object aligns itself again at Refitted. Aligning it only then
        // would be too late for an AnchorWidget, which measures the object at Refitted.
        Screen.Resized += Align;
        Screen.Refitted += Align;
        Align();
    }

    // The camera may have got its size only after the first call of Align.
    protected override void OnStart() => Align();

    protected override void OnDisable()
    {
        Screen.Resized -= Align;
        Screen.Refitted -= Align;
    }

    protected void Scale(float scale) => Transform.FitScale(new(scale, scale, 1));
}
