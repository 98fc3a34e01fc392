using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.CategoryMap;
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
        CategoryOrder.Current = "COUNTING";
        SamplePromos.SwitchOn();
        StartGame("TEXT");
        WaitUntil(SamplePromos.Loading());
        Scenes.Load(Icons);
        Arrive(Icons);
        var slots =
            from guard in Search.All<Map_CrossScrollConnection>(includeInactive: true)
            select $"{guard.GetComponentInParents<SetIconsPositions>(includeInactive: true)!.Name} "
                + $"{guard.GetComponentInParents<PromoIconCopy>(includeInactive: true)!.appTag}";
        Assert.Equal(placed, string.Join(", ", slots.Order()));
        AssertSilent();
    }
}
