namespace Kelvo.ToolKit.AdvertisementService;

// Ad networks use the numbers of these values, so new values must go at the end.
public enum AdSizeType { Standard, SmartBanner, Adaptive }
public enum BannerAdSize { Banner, MediumRectangle, IABBanner, Leaderboard, SmartBanner, Fixed, Adaptive }
public enum BannerPosition { Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center }

public class BannerSize(BannerAdSize bannerType, AdSizeType size = AdSizeType.Standard)
{
    public BannerAdSize BannerType { get; set; } = bannerType;
    public AdSizeType Size { get; set; } = size;

    public static implicit operator BannerSize(BannerAdSize type) => new(type);
}

/// <summary>A banner whose width and height are computed from the size of the screen.</summary>
public sealed class AdaptiveBannerSize(int width, int height, AdSizeType size = AdSizeType.Adaptive)
    : BannerSize(BannerAdSize.Adaptive, size)
{
    public int Width => width;
    public int Height => height;
}
