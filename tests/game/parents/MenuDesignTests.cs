/*
 * Checks how ContactUsMenu turns a design name into a view and passes the view's events back to
 * its caller. The constructor authors stand-alone view resources, Show picks one of them, and
 * ContactView plays the view's side by raising Contacted with the design it was given. Outcomes
 * gather in told.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;

namespace JollyDish.Tests.Parents;

public sealed class MenuDesignTests : GameTest
{
    private readonly List<string> told = [];

    public MenuDesignTests()
    {
        Author("resources/UI/contactUsUIView (contact_now_rabbit).yaml", "{ at: [5, 5], with: { ContactView: } }");
        Author("resources/UI/contactUsUIView (new year).yaml", "{ at: [5, 5], with: { ContactView: } }");
        // It has a tag but no ContactView, so nothing in it could answer the menu, and Show must
        // return false and remove it.
        Author("resources/UI/contactUsUIView (dead).yaml", "{ tag: Dead }");
        AddCamera();
    }

    /// <summary>
    /// Case does not matter when the resource is looked up, yet the event carries the name as it
    /// was passed. A path such as "../contact" falls back to contact_now_rabbit.
    /// </summary>
    [Theory]
    [InlineData("Contact_Now_Rabbit", "Contact_Now_Rabbit")]
    [InlineData("New year", "New year")]
    [InlineData("../contact", "contact_now_rabbit")]
    public void A_design_chooses_the_view_and_its_events_come_back(string design, string shown)
    {
        var menu = new ContactUsMenu();
        Assert.True(menu.Show(design, e => told.Add("success " + ((ContactUsMenuEventArgs)e).MenuType), _ => told.Add("closed")));
        var view = (ContactView)menu.View!;
        Assert.Equal((AppState.instance.uiContainer!.Transform, new Vector3(0, 0, -2)),
            (view.Transform.Parent, view.Transform.LocalPosition));
        view.Contact();
        Assert.Equal(["success " + shown], told);
    }

    [Fact]
    public void A_view_that_answers_nobody_does_not_stay()
    {
        Assert.False(new ContactUsMenu().Show("dead", null, null));
        Assert.False(new ContactUsMenu().Show("missing", null, null));
        Host.Step(2);
        Assert.Null(Search.First<ContactView>());
        Assert.Null(Search.ByTag("Dead"));
    }
}

public sealed class ContactView : Script, IContactUsUI
{
    private string design = "";

    /// <summary>
    /// The interface demands this event; empty accessors drop the handlers, as this view does not
    /// raise it.
    /// </summary>
    public event EventHandler<ContactUsMenuEventArgs>? Closed { add { } remove { } }
    public event EventHandler<ContactUsMenuEventArgs>? Contacted;

    public void SetDesignType(string design) => this.design = design;
    public void Contact() => Contacted?.Invoke(this, new() { MenuType = design });
}
