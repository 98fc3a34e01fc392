/*
 * Queues the requested menus and opens the first one; closing a view calls OpenNextView, which
 * opens the next, until the queue is empty.
 */
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

public interface IMeetingMenuInstantiater
{
    /// <summary>Shows the menus one after the other.</summary>
    void Execute(Unit[] units);
}

public sealed class MeetingMenuInstantiater(IUIViewInstantiater uiViewInstantiater, IMeetingMenusParameters meetingMenusParameters)
    : IMeetingMenuInstantiater
{
    private readonly Queue<Unit> viewUnits = [];

    public void Execute(Unit[] units)
    {
        // The units are dropped here, not kept for later. MeetingMenusExecutor sets Executed even
        // then, so later start screens of the run don't ask again.
        if (!meetingMenusParameters.IsNeedToShow) return;
        foreach (var unit in units) viewUnits.Enqueue(unit);
        OpenNextView();
    }

    /// <summary>Opens the next view of the queue. Units without a view are skipped.</summary>
    public void OpenNextView()
    {
        while (viewUnits.TryDequeue(out var unit))
            if (OpenView(unit) != null) return;
    }

    public IView? OpenView(Unit unit) => unit switch
    {
        Unit.PlumkinsNewGamePopup => InstantiateUiView(SViewType.PlumkinsNewGamePopup),
        Unit.Manual => InstantiateUiView(SViewType.ManualView),
        _ => null,
    };

    public IView? InstantiateUiView(SViewType type)
    {
        if (uiViewInstantiater.InstantiateView(type) is not { } view) return null;
        view.OnOpen();
        // This links the menus: without it, the units behind this view would stay in the queue
        // after it closes.
        view.OnViewClosed.Add(OpenNextView);
        return view;
    }
}
