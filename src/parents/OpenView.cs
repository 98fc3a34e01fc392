using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Parents;

/// <summary>Marks a view for grown-ups as open and keeps gestures from the scene below it, until it is disposed.</summary>
public sealed class OpenView : IDisposable
{
    private static readonly List<VornAppUIViewMode> OpenModes = [];

    private readonly VornAppUIViewMode mode;
    private bool keyHeld;

    static OpenView() => Statics.OnReset(OpenModes.Clear);

    public OpenView(VornAppUIViewMode mode)
    {
        this.mode = mode;
        OpenModes.Add(mode);
        AppState.instance.uiViewMode |= mode;
        Gestures.Hold();
    }

    /// <summary>Call it every frame. True when the back key was pressed and released on this view, with no gate over it.</summary>
    public bool TakeBackKey()
    {
        keyHeld = !AppState.instance.isShowParentalGate && (keyHeld || Input.KeyPressed(Keys.Escape));
        if (!keyHeld || !Input.KeyReleased(Keys.Escape)) return false;
        keyHeld = false;
        Input.Swallow();
        return true;
    }

    public void Dispose()
    {
        // The next view of the same kind may be open already.
        OpenModes.Remove(mode);
        if (!OpenModes.Contains(mode) && AppState.instance is { Alive: true } state) state.uiViewMode &= ~mode;
        Gestures.Release();
    }
}
