/*
 * Checks how analytics keys turn into event names and how names turn back into keys. A name is
 * made of slots joined by underscores, and the form for the cloud leaves out the store.
 */
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Enums;

namespace JollyDish.Tests.Analytics;

public sealed class AnalyticsKeyTests
{
    /// <summary>
    /// Each row holds a key, its full name and its cloud name. Without a store, or with std, the
    /// store slot reads all; other slots that are empty read unknown.
    /// </summary>
    public static TheoryData<AnalyticsKey, string, string> Keys => new()
    {
        { new VnkAnalyticsKey("ad", "userCountry"), "vnk_all_ad_userCountry", "vnk_ad_userCountry" },
        { new VnkAnalyticsKey("ad", "x").SetStore().SetCountry(VornAppCountryCode.RU), "vnk_goo_ad_x_RU", "vnk_ad_x_RU" },
        { new VnkAnalyticsKey("cp", "x").SetStore(VornAppStore.std).MarkAsTest(), "test_vnk_all_cp_x", "test_vnk_cp_x" },
        { new AppAnalyticsKey("gp", "gameStart", setStore: true), "app_goo_gp_gameStart", "app_gp_gameStart" },
        { new AnalyticsKey("x", "", "z", store: ""), "x_unknown_unknown_z", "x_unknown_z" },
        { new AnalyticsKey(new AppAnalyticsKey("a", "b")).SetStore(VornAppStore.amazon), "app_ama_a_b", "app_a_b" },
    };

    [Theory, MemberData(nameof(Keys), DisableDiscoveryEnumeration = true)]
    public void Slots_make_the_name(AnalyticsKey key, string name, string cloudName) =>
        Assert.Equal((name, cloudName), (AnalyticsKey.Create(key), AnalyticsKey.CreateCloud(key)));

    /// <summary>
    /// A missing or empty store becomes all, so the name can come back longer than the text. Text
    /// with a strange prefix or too many parts is kept unchanged as a legacy key, which refuses to
    /// be altered.
    /// </summary>
    [Theory]
    [InlineData("vnk_goo_ad_userCountry", typeof(VnkAnalyticsKey), "vnk_goo_ad_userCountry")]
    [InlineData("app_gp_gameStart", typeof(AppAnalyticsKey), "app_all_gp_gameStart")]
    [InlineData("vnk__ad_x", typeof(VnkAnalyticsKey), "vnk_all_ad_x")]
    [InlineData("vnk_goo_ad_user_country", typeof(LegacyAnalyticsKey), "vnk_goo_ad_user_country")]
    [InlineData("abc_goo_ad_x", typeof(LegacyAnalyticsKey), "abc_goo_ad_x")]
    [InlineData("", typeof(LegacyAnalyticsKey), "")]
    public void Names_become_keys_again(string text, Type kind, string name)
    {
        var key = text.AsAnalyticsKey();
        Assert.IsType(kind, key);
        Assert.Equal(name, key.ToString());
        if (key is LegacyAnalyticsKey)
            Assert.Throws<NotSupportedException>(() => key.MarkAsTest());
    }
}
