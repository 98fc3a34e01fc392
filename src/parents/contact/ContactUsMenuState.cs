/*
 * Shows the contact menu and sends either answer to analytics; a touch then goes on through
 * BehindGate, while closing restores the initial state.
 */
namespace Kelvo.Legacy.ToolKit;

/// <summary>Offers to write to support after a poor rating.</summary>
public sealed class ContactUsMenuState(IReadOnlySettings settings, RateAppPreferences preferences) : TerminateState(settings, preferences)
{
    protected override void Act()
    {
        // False means that no menu opened, so neither callback would ever come.
        if (!RateAppServiceLocator.ContactUsMenu.Show(Settings.ContactUsMenuDesign, Contacted, Closed))
            GiveUp("ContactUsMenu", Settings.ContactUsMenuDesign);
    }

    private void Contacted(EventArgs told)
    {
        SupportEngine.SendAnalytics(told as ContactUsMenuEventArgs);
        BehindGate(OpenSupportAndRestore);
    }

    private void Closed(EventArgs told) => RestoreInitialState(() => SupportEngine.SendAnalytics(told as ContactUsMenuEventArgs));
}
