using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Fits its object to the screen, when it appears and whenever the window changes.</summary>
public abstract class ScreenFit : Script
{
    public abstract void Align();

    protected override void OnEnable()
    {
        Screen.Resized += Align;
        Align();
    }

    protected override void OnDisable() => Screen.Resized -= Align;

    protected void Scale(float scale) => Transform.FitScale(new(scale, scale, 1));
}
