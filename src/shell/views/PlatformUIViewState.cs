using Kelvo.Engine;
using Kelvo.ToolKit.Parents;

namespace Kelvo.ToolKit.Shell;

/// <summary>The stack of open views.</summary>
public interface IViewState
{
    /// <summary>The open views. The view that was opened last comes first.</summary>
    IReadOnlyCollection<IView> Views { get; }
    IView? CurrentView { get; }
    event EventHandler? OnViewOpened;
    event EventHandler? OnViewClosed;
    void CloseCurrentView();
    void SetCurrentView(IView? view);

    /// <summary>Puts an open view on top of the others, without an event.</summary>
    void BringToTop(IView view);
}

/// <summary>Keeps the stack of open views. Views that were destroyed with their scene leave the stack without an event.</summary>
public sealed class PlatformUIViewState(IViewAudioController audio) : IViewState
{
    private readonly Stack<IView> views = new();

    public event EventHandler? OnViewOpened;
    public event EventHandler? OnViewClosed;

    public IReadOnlyCollection<IView> Views => Living();
    public IView? CurrentView => Living().TryPeek(out var top) ? top : null;

    public void SetCurrentView(IView? view)
    {
        if (view is not { Owner.Alive: true }) return;
        Living().Push(view);
        audio.DisableInGameSound(view.ReduceToHalfVolume);
        SecondClickShield.Raise();
        OnViewOpened.Raise(this);
    }

    public void CloseCurrentView()
    {
        if (!Living().TryPop(out var top)) return;
        SecondClickShield.Raise();
        // If OnClose throws, Listeners.Raise logs the error, and OnViewClosed is still raised.
        Listeners.Raise(top.OnClose);
        OnViewClosed.Raise(this);
        // A listener may have opened another view by now.
        if (views.Count == 0) audio.EnableInGameSound();
    }

    public void BringToTop(IView view)
    {
        if (!Living().Contains(view)) return;
        IView[] others = [.. views.Where(other => other != view)];
        Stack([view, .. others]);
    }

    public void CloseAllViews()
    {
        while (Living().Count > 0) CloseCurrentView();
    }

    /// <summary>Removes destroyed views from the stack and returns the stack.</summary>
    private Stack<IView> Living()
    {
        var allAreAlive = true;
        foreach (var view in views)
            if (!view.Owner.Alive) allAreAlive = false;
        if (allAreAlive) return views;
        IView[] alive = [.. views.Where(view => view.Owner.Alive)];
        Stack(alive);
        if (alive.Length == 0) audio.EnableInGameSound();
        return views;
    }

    /// <summary>Replaces the stack. A stack lists its top first, but the top must be pushed last.</summary>
    private void Stack(IView[] fromTop)
    {
        views.Clear();
        foreach (var view in fromTop.Reverse()) views.Push(view);
    }
}
