using Kelvo.Engine;

namespace Kelvo.ToolKit.AdvertisementService.Network;

public enum NetworkAdSizeType { Standard, SmartBanner, AnchoredAdaptive }

/// <summary>A banner's size. The network measures banners in units of 1/160 inch.</summary>
public readonly record struct NetworkAdSize(int Width, int Height, NetworkAdSizeType Type = NetworkAdSizeType.Standard)
{
    public const float UnitsPerInch = 160;
}

/// <summary>Translates between the service's banner values and the network's.</summary>
public static class BannerEnumsExtensions
{
    public static NetworkAdSize ToNetworkAdSize(this BannerSize self) => self switch
    {
        AdaptiveBannerSize adaptive => new(adaptive.Width, adaptive.Height, adaptive.Size.ToNetworkAdSizeType()),
        { BannerType: BannerAdSize.Banner } => new(320, 50),
        { BannerType: BannerAdSize.MediumRectangle } => new(300, 250),
        { BannerType: BannerAdSize.IABBanner } => new(468, 60),
        { BannerType: BannerAdSize.Leaderboard } => new(728, 90),
        { BannerType: BannerAdSize.SmartBanner } =>
            new((int)(Screen.Width * NetworkAdSize.UnitsPerInch / Screen.Dpi), 50, NetworkAdSizeType.SmartBanner),
        _ => throw new ArgumentOutOfRangeException(nameof(self)),
    };

    /// <summary>Returns a position between (0, 0) in the lower left corner of the screen and (1, 1) in the upper right corner.</summary>
    public static Vector2 ToNetworkAdPosition(this BannerPosition self) => self switch
    {
        BannerPosition.Top => new(0.5f, 1),
        BannerPosition.Bottom => new(0.5f, 0),
        BannerPosition.TopLeft => new(0, 1),
        BannerPosition.TopRight => new(1, 1),
        BannerPosition.BottomLeft => new(0, 0),
        BannerPosition.BottomRight => new(1, 0),
        BannerPosition.Center => new(0.5f, 0.5f),
        _ => throw new ArgumentOutOfRangeException(nameof(self)),
    };

    // Both enums list the same types in the same order, so a type has the same number in both.
    public static NetworkAdSizeType ToNetworkAdSizeType(this AdSizeType self) =>
        Enum.IsDefined(self) ? (NetworkAdSizeType)self : throw new ArgumentOutOfRangeException(nameof(self));

    public static AdSizeType ToAdSizeType(this NetworkAdSizeType self) =>
        Enum.IsDefined(self) ? (AdSizeType)self : throw new ArgumentOutOfRangeException(nameof(self));

    public static AdaptiveBannerSize ToBannerSize(this NetworkAdSize self) => new(self.Width, self.Height, self.Type.ToAdSizeType());
}
