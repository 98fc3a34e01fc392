using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace JollyDishes;

public interface ZX_IPollPage
{
    event Action? OnPreviousPage, OnNextPage, OnSharedControlsModeChange, OnSkip;

    SceneObject SceneObjectReference { get; }
    ZX_PollSharedControlsMode SharedControlsMode { get; }

    /// <summary>
    /// Moves the parts of this page out of view, to the places from which they will slide in, and shows the stored answer.
    /// </summary>
    void PrepareToActivate(bool forward);
    IEnumerator ActivateRoutine(bool forward);
    IEnumerator DeactivateRoutine(bool forward);
}

/// <summary>The events of a page, and methods that raise them.</summary>
public abstract class PollPage : Script, ZX_IPollPage
{
    private bool requestPending;

    public event Action? OnPreviousPage, OnNextPage, OnSharedControlsModeChange, OnSkip;

    public SceneObject SceneObjectReference => SceneObject;
    public virtual ZX_PollSharedControlsMode SharedControlsMode => ZX_PollSharedControlsMode.NotUsed;

    /// <summary>Puts what stands at the window's edges back there after the window has changed its shape.</summary>
    public virtual void Refit() { }

    public abstract void PrepareToActivate(bool forward);
    public abstract IEnumerator ActivateRoutine(bool forward);
    public abstract IEnumerator DeactivateRoutine(bool forward);

    protected void AskForPrevious() => OnPreviousPage.Raise();
    protected void AskForNext() => OnNextPage.Raise();
    protected void AskToSkip() => OnSkip.Raise();
    protected void TellModeChanged() => OnSharedControlsModeChange.Raise();

    /// <summary>Runs the request when the touched button has finished its animation. Touches until then add no further request.</summary>
    protected void Soon(Action request)
    {
        if (requestPending) return;
        requestPending = true;
        // A routine of the page itself would end if the page were switched off before the request.
        VnRoutineHelper.StartRoutine(VnRoutineHelper.WaitThenCallback(ZX_PollConstants.ChangePageAdditionalDelay, () =>
        {
            requestPending = false;
            if (this) request();
        }));
    }
}
