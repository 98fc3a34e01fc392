using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Parents;

/// <summary>Until this object is disposed, a view for grown-ups counts as open, and the scene below gets no gestures.</summary>
public sealed class OpenView : IDisposable
{
    /// <summary>All views that are open, in the order in which they opened.</summary>
    private static readonly List<OpenView> Views = [];

    private readonly VornAppUIViewMode mode;
    private readonly BackKeyPress backKey = new();

    static OpenView() => Statics.OnReset(Views.Clear);

    public OpenView(VornAppUIViewMode mode)
    {
        this.mode = mode;
        Views.Add(this);
        AppState.instance.uiViewMode |= mode;
        Gestures.Hold();
    }

    /// <summary>
    /// Must be called every frame. Returns true when the back key was pressed and released while neither a gate nor a later view covered
    /// this view.
    /// </summary>
    public bool TakeBackKey() => backKey.Take(isCovered: AppState.instance.isShowParentalGate || Views.LastOrDefault() != this);

    public void Dispose()
    {
        // Another view of the same mode may still be open.
        Views.Remove(this);
        if (!Views.Exists(view => view.mode == mode) && AppState.instance is { Alive: true } state) state.uiViewMode &= ~mode;
        Gestures.Release();
    }
}
