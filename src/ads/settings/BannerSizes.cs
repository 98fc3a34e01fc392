namespace Kelvo.ToolKit.AdvertisementService;

// The networks know sizes and positions by these numbers, so new values go at the end.
public enum AdSizeType { Standard, SmartBanner, Adaptive }
public enum BannerAdSize { Banner, MediumRectangle, IABBanner, Leaderboard, SmartBanner, Fixed, Adaptive }
public enum BannerPosition { Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center }

public class BannerSize(BannerAdSize bannerType, AdSizeType size = AdSizeType.Standard)
{
    public BannerAdSize BannerType { get; set; } = bannerType;
    public AdSizeType Size { get; set; } = size;

    public static implicit operator BannerSize(BannerAdSize type) => new(type);
}

/// <summary>This banner is as large as the screen allows.</summary>
public sealed class AdaptiveBannerSize(int width, int height, AdSizeType size = AdSizeType.Adaptive)
    : BannerSize(BannerAdSize.Adaptive, size)
{
    public int Width => width;
    public int Height => height;
}
