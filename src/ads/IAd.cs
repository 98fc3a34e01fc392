namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>One ad unit of a network.</summary>
public interface IAd
{
    string Id { get; }

    /// <summary>Tells apart two units of one id.</summary>
    string UniqueId { get; }
    bool IsLoaded { get; }

    /// <summary>It will never load again.</summary>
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
