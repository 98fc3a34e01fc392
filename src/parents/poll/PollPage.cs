using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace JollyDishes;

public interface ZX_IPollPage
{
    event Action? OnPreviousPage, OnNextPage, OnSharedControlsModeChange, OnSkip;

    SceneObject SceneObjectReference { get; }
    ZX_PollSharedControlsMode SharedControlsMode { get; }

    /// <summary>Takes the entry pose and shows the stored answer, while the page before is still there.</summary>
    void PrepareToActivate(bool forward);
    IEnumerator ActivateRoutine(bool forward);
    IEnumerator DeactivateRoutine(bool forward);
}

/// <summary>The events of a page, and its ways to raise them.</summary>
public abstract class PollPage : Script, ZX_IPollPage
{
    private bool requestPending;

    public event Action? OnPreviousPage, OnNextPage, OnSharedControlsModeChange, OnSkip;

    public SceneObject SceneObjectReference => SceneObject;
    public virtual ZX_PollSharedControlsMode SharedControlsMode => ZX_PollSharedControlsMode.NotUsed;

    public abstract void PrepareToActivate(bool forward);
    public abstract IEnumerator ActivateRoutine(bool forward);
    public abstract IEnumerator DeactivateRoutine(bool forward);

    protected void AskForPrevious() => OnPreviousPage.Raise();
    protected void AskForNext() => OnNextPage.Raise();
    protected void AskToSkip() => OnSkip.Raise();
    protected void TellModeChanged() => OnSharedControlsModeChange.Raise();

    /// <summary>Lets the touched button finish its wobble first. A second touch meanwhile adds no second request.</summary>
    protected void Soon(Action request)
    {
        if (requestPending) return;
        requestPending = true;
        VnRoutineHelper.StartRoutine(VnRoutineHelper.WaitThenCallback(ZX_PollConstants.ChangePageAdditionalDelay, () =>
        {
            requestPending = false;
            if (this) request();
        }));
    }
}
