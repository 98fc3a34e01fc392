namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>One ad unit of a network.</summary>
public interface IAd
{
    string Id { get; }

    /// <summary>Differs between any two units, even when they have the same <see cref="Id"/>.</summary>
    string UniqueId { get; }
    bool IsLoaded { get; }

    /// <summary>A spent unit never loads again.</summary>
    bool IsSpent { get; }

    void Load();
    void Show();
}

public interface IInterstitialAd : IAd, IInterstitialAdEvents
{
    void Destroy();
}

public interface IRewardAd : IAd, IRewardAdEvents;

public interface IBannerAd : IAd, IBannerAdEvents, IBannerAdDescription
{
    void Hide();
    void SetPosition(BannerPosition position);
    void SetPosition(int x, int y);
    void Destroy();
}
