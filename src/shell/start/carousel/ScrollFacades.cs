using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Moves the main screen from outside.</summary>
public interface IScrollFacade
{
    void MenuOpened();
    void MenuClosed();
    void MoveToContributor(ContributionApp app);
}

/// <summary>The main screen has one app, so there is nowhere to move to.</summary>
public sealed class PlatformScrollFacade : IScrollFacade
{
    private StartScreenView? mainScreenScroller;

    /// <summary>For other code. The methods of this class do not need it.</summary>
    public StartScreenView? MainScreenScroller
    {
        get
        {
            if (!mainScreenScroller) mainScreenScroller = Camera.Main?.GetComponent<StartScreenView>();
            return mainScreenScroller;
        }
    }

    public void MenuOpened() { }
    public void MenuClosed() { }
    public void MoveToContributor(ContributionApp app) { }
}
