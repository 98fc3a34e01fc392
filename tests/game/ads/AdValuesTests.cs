/*
 * Checks two small values of the advertisement service: banner sizes and the names of networks.
 */
using Kelvo.ToolKit.AdvertisementService;

namespace JollyDish.Tests.Ads;

public sealed class AdValuesTests
{
    [Fact]
    public void A_plain_banner_kind_is_a_standard_size_and_an_adaptive_one_is_not()
    {
        // The conversion from a banner kind is implicit and fills in the standard size type.
        BannerSize plain = BannerAdSize.MediumRectangle;
        Assert.Equal((BannerAdSize.MediumRectangle, AdSizeType.Standard), (plain.BannerType, plain.Size));
        var adaptive = new AdaptiveBannerSize(320, 50);
        Assert.Equal((BannerAdSize.Adaptive, AdSizeType.Adaptive, 320, 50),
            (adaptive.BannerType, adaptive.Size, adaptive.Width, adaptive.Height));
    }

    /// <summary>
    /// An expected null stands for a name that must be refused with an ArgumentException, be it
    /// unknown or, like All, not a single network.
    /// </summary>
    [Theory]
    [InlineData("SecondNetwork", AdvertisementNetwork.SecondNetwork)]
    [InlineData("network", null)]
    [InlineData("All", null)]
    public void Only_single_networks_have_names(string name, AdvertisementNetwork? expected)
    {
        if (expected != null) Assert.Equal(expected, name.ToAdvertisementNetwork());
        else Assert.Contains("Wrong value in Network field", Assert.Throws<ArgumentException>(() => name.ToAdvertisementNetwork()).Message);
    }
}
