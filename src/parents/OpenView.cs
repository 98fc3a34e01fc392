using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Parents;

/// <summary>Until this object is disposed, a view for grown-ups counts as open, and the scene below gets no gestures.</summary>
public sealed class OpenView : IDisposable
{
    private static readonly List<VornAppUIViewMode> OpenModes = [];

    private readonly VornAppUIViewMode mode;
    private readonly BackKeyPress backKey = new();

    static OpenView() => Statics.OnReset(OpenModes.Clear);

    public OpenView(VornAppUIViewMode mode)
    {
        this.mode = mode;
        OpenModes.Add(mode);
        AppState.instance.uiViewMode |= mode;
        Gestures.Hold();
    }

    /// <summary>
    /// Must be called every frame. Returns true when the back key was pressed and released while no gate covered this view.
    /// </summary>
    public bool TakeBackKey() => backKey.Take(isCovered: AppState.instance.isShowParentalGate);

    public void Dispose()
    {
        // Another view of the same mode may still be open.
        OpenModes.Remove(mode);
        if (!OpenModes.Contains(mode) && AppState.instance is { Alive: true } state) state.uiViewMode &= ~mode;
        Gestures.Release();
    }
}
