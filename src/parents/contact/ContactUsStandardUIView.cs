/*
 * Turns the first touch or close into one event, which ContactUsMenu hands to its callbacks.
 */
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

public sealed class ContactUsStandardUIView() : GrownUpMenu(VornAppUIViewMode.ContactUsView, AMEvents.contactUsClose), IContactUsUI
{
    public ButtonWidget? contactUsButton;

    public event EventHandler<ContactUsMenuEventArgs>? Closed, Contacted;

    public void ContactUs() => Finish(() =>
    {
        // The base class dispatches contactUsClose whenever the view is destroyed, so listeners
        // get that event after a touch too.
        Messenger.Dispatch(AMEvents.contactUsSuccess);
        Contacted?.Invoke(this, new() { Action = "touch", MenuType = menuType });
    });

    public override void Close() => Finish(() => Closed?.Invoke(this, new() { Action = "close", MenuType = menuType }));

    protected override void DoStart() => Connect(contactUsButton, ContactUs);
}
