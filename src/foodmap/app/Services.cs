/*
 * Contracts for language, sound and the home button, with a base class through which life cycles
 * report their state.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

public interface ILanguage
{
    VornAppUILang Current { get; set; }
}

public interface ISoundMaster
{
    bool MusicEnabled { get; set; }
    bool SoundEnabled { get; set; }
}

public interface IHomeButtonReaction
{
    void OnButtonHomePressed();
}

/// <summary>Holds the state of a life cycle and announces each change.</summary>
public abstract class LifeCycleBase : IContributorLifeCycle
{
    public event Action<ContributorLifeCycleState>? OnStateChanged;

    public ContributorLifeCycleState State { get; private set; }

    public abstract void Open();
    public abstract void Close();

    /// <summary>
    /// Stores the state before raising the event, so handlers that read State see the new value.
    /// Setting the same state again raises the event again.
    /// </summary>
    protected void Change(ContributorLifeCycleState state)
    {
        State = state;
        OnStateChanged.Raise(state);
    }
}
