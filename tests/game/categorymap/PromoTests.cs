/*
 * Checks promo icons on the category map: how they are shared among the pages, how a stored layout
 * places them, and which gestures open their banner. OpenMap prepares the samples and brings the
 * game to the map; the tests then read the placed icons or touch them. The switch that disables
 * promos is a stored preference and has to be written before the map opens.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.CategoryMap;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;

namespace JollyDish.Tests.CategoryMap;

public class PromoTests : CategoryMapTest
{
    [Theory]
    [InlineData(0, "COUNTING dinos, LETTERS sea, PUZZLES dinos")]
    [InlineData(1, "")]
    public void The_pages_share_the_promo_icons_in_turn_beginning_with_the_current_one(int switchedOff, string placed)
    {
        PlayerPrefs.SetInt("Omnix/CrossPromoDisable", switchedOff);
        OpenMap();
        // Each placed promo is described as page and app tag. Inactive objects are included, since
        // pages out of view count too, and sorting makes the result independent of search order.
        // Two apps serve three pages, so dinos comes round again.
        var slots =
            from guard in Search.All<Map_CrossScrollConnection>(includeInactive: true)
            select $"{guard.GetComponentInParents<SetIconsPositions>(includeInactive: true)!.Name} "
                + $"{guard.GetComponentInParents<PromoIconCopy>(includeInactive: true)!.appTag}";
        Assert.Equal(placed, string.Join(", ", slots.Order()));
        if (switchedOff == 0) OpenAndCloseBanner();
        AssertSilent();
    }

    [Fact]
    public void A_page_can_begin_with_a_promo_icon()
    {
        OpenMap();
        var page = Search.First<SetIconsPositions>()!;
        PlayerPrefs.SetString(IconNames.LayoutKey + IconNames.Recase(page.Name), "1C_2C");
        // The layout is stored after the map has already arranged itself, so the page has to be
        // asked to read it again.
        page.InitMapIconsPositions();
        Host.Step();
        Assert.Equal([1, 1], page.GetComponentsInChildren<PromoIconCopy>().Select(icon => icon.PositionForAnalytics));
        AssertSilent();
    }

    [Fact]
    public void A_swipe_up_on_a_promo_icon_opens_no_banner()
    {
        OpenMap();
        var icon = Host.PixelOf(Search.All<OpenUIViewPromo>()[0].SceneObject);
        Host.Drag(icon, icon + new Vector2(0, 55));
        Host.StepSeconds(1);
        Assert.Null(Search.First<OpenAppLinkButton>());
        // The tap hits the very point where the swipe began. Its banner proves that the swipe had
        // really started on a promo icon.
        Host.Tap(icon);
        Host.StepSeconds(1);
        Assert.NotNull(Search.First<OpenAppLinkButton>());
    }

    private void OpenMap()
    {
        CategoryOrder.Current = "COUNTING";
        SamplePromos.SwitchOn();
        StartGame("TEXT");
        // The samples must have finished loading before the map scene is opened, or its pages
        // could be laid out without them.
        WaitUntil(SamplePromos.Loading());
        Scenes.Load(Icons);
        Arrive(Icons);
    }

    private void OpenAndCloseBanner()
    {
        var button = Search.All<OpenUIViewPromo>()[0];
        // Into view, wherever its page has it.
        button.Transform.Parent!.Position = button.Transform.Position with { x = 0, z = -50 };
        Host.Tap(button.SceneObject);
        Host.StepSeconds(1);
        Assert.NotNull(Search.First<OpenAppLinkButton>());
        Host.Tap(Keys.Escape);
        Host.StepSeconds(3);
        // Escape must be used up by the banner: it is gone, while the map is still the active
        // scene.
        Assert.Equal((null, Icons), (Search.First<OpenAppLinkButton>(), Scenes.Active!.Name));
    }
}
