namespace Kelvo.ToolKit.Shell;

public sealed class NullScrollFacade : IScrollFacade
{
    public void MenuOpened() { }
    public void MenuClosed() { }
    public void MoveToContributor(ContributionApp app) { }
}
