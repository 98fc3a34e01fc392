using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AdvertisementService.Network;

/// <summary>
/// An ad unit of the simulated network. A click on a simulated ad leads nowhere, and the ads pay nothing. So the events for leaving the app
/// and for payments are never raised.
/// </summary>
public abstract class AdUnit(StandInAd ad) : IAd
{
    public const string Source = "Network", Mediation = "Simulated";

    public string Id => ad.Unit;
    public string UniqueId { get; } = Guid.NewGuid().ToString();
    public virtual bool IsLoaded => ad.IsLoaded;
    public bool IsSpent { get; protected set; }

    public void Load()
    {
        EventLog.Write(Request.Service, $"request {Id}", Request.Build());
        ad.Load();
    }

    public abstract void Show();

    public override string ToString() => $"{GetType().Name} with id: {Id}; mediation: {Mediation}";

    /// <summary>Raises an event with a description of the unit. The events for closing and hiding have no description.</summary>
    protected void Tell(EventHandler? listeners) => listeners.Raise(this, CreateAdEventArg(""));

    protected AdEventArgs CreateAdEventArg(string message) => new() { AdId = Id, UniqueId = UniqueId, Message = message, Source = Source };
}

public sealed class InterstitialAd : AdUnit, IInterstitialAd
{
    private static readonly ILog log = LogFactory.CreateFor<InterstitialAd>();

    private readonly AdCard card;

    public InterstitialAd(string id) : this(new AdCard(id)) { }

    private InterstitialAd(AdCard card) : base(card)
    {
        this.card = card;
        card.Loaded += () => Tell(InterstitialAdLoaded);
        card.Opened += () => Tell(InterstitialAdOpening);
        card.LoadFailed += why => InterstitialAdFailedToLoad.Raise(this, CreateAdEventArg(why));
        card.Closed += () => InterstitialAdClosed.Raise(this);
        card.Closed += Destroy;
        log.Debug("I/Ads-ToolKit create interstitial {0} hash {1}", UniqueId, card.GetHashCode());
    }

    public event EventHandler? InterstitialAdClosed, InterstitialAdOpening, InterstitialAdLoaded;
    public event EventHandler<AdEventArgs>? InterstitialAdFailedToLoad;
    public event EventHandler? InterstitialAdLeavingApplication { add { } remove { } }
    public event EventHandler? InterstitialAdPaid { add { } remove { } }

    public override void Show()
    {
        IsSpent = true;
        card.Show();
    }

    public void Destroy()
    {
        log.Debug("I/Ads-ToolKit destroy interstitial {0} hash {1}", UniqueId, card.GetHashCode());
        IsSpent = true;
        card.Destroy();
    }
}

public sealed class RewardAd : AdUnit, IRewardAd
{
    private readonly AdCard card;

    public RewardAd(string id) : this(new AdCard(id, rewards: true)) { }

    private RewardAd(AdCard card) : base(card)
    {
        this.card = card;
        card.Loaded += () => Tell(RewardAdLoaded);
        card.Opened += () => Tell(RewardAdOpening);
        card.RewardEarned += () => Tell(RewardAdUserEarnedReward);
        card.Closed += () => RewardAdClosed.Raise(this);
        card.LoadFailed += why => RewardAdFailedToLoad.Raise(this, CreateAdEventArg(why));
        card.ShowFailed += why => RewardAdFailedToShow.Raise(this, CreateAdEventArg(why));
    }

    public event EventHandler? RewardAdClosed, RewardAdOpening, RewardAdUserEarnedReward, RewardAdLoaded;
    public event EventHandler<AdEventArgs>? RewardAdFailedToLoad, RewardAdFailedToShow;
    public event EventHandler? RewardAdPaid { add { } remove { } }

    /// <summary>A shown reward unit is not spent. Unlike an interstitial unit, it loads and shows again and again.</summary>
    public override void Show() => card.Show();
}

public sealed class BannerAd : AdUnit, IBannerAd
{
    private readonly AdStrip strip;
    private bool wasLoaded;

    public BannerAd(string id, AdNetworkSettings settings) : this(Strip(id, settings.BannerAdSize.ToNetworkAdSize()))
    {
        Size = settings.BannerAdSize.BannerType;
        Position = settings.BannerPosition;
        SetPosition(Position);
    }

    private BannerAd(AdStrip strip) : base(strip)
    {
        this.strip = strip;
        strip.Loaded += () =>
        {
            wasLoaded = true;
            Tell(BannerAdLoaded);
        };
        strip.LoadFailed += why => BannerAdFailedToLoad.Raise(this, CreateAdEventArg(why));
    }

    public event EventHandler? BannerAdLoaded, BannerAdShowing, BannerAdHiding;
    public event EventHandler<AdEventArgs>? BannerAdFailedToLoad;

    // A simulated banner opens nothing when it is clicked, so nothing opens or closes.
    public event EventHandler? BannerAdClosed { add { } remove { } }
    public event EventHandler? BannerAdOpening { add { } remove { } }
    public event EventHandler? BannerAdLeavingApplication { add { } remove { } }
    public event EventHandler? BannerAdPaid { add { } remove { } }

    /// <summary>True from the first successful load on, even after a later load has failed or the banner was destroyed.</summary>
    public override bool IsLoaded => wasLoaded;
    public BannerAdSize Size { get; }

    /// <summary>
    /// The position from the settings. <see cref="SetPosition(BannerPosition)"/> moves the banner but does not change this value.
    /// </summary>
    public BannerPosition Position { get; }

    /// <summary>The banners of this network have no background, so the colour in the settings has no effect.</summary>
    public Color BackgroundColor => AdNetworkSettings.DefaultColor;
    public float HeightInPixels => strip.PixelSize.y;
    public float WidthInPixels => strip.PixelSize.x;

    public override void Show()
    {
        Tell(BannerAdShowing);
        strip.Show();
    }

    public void Hide()
    {
        BannerAdHiding.Raise(this);
        strip.Hide();
    }

    public void SetPosition(BannerPosition position) => strip.Place = position.ToNetworkAdPosition();

    /// <summary>
    /// Puts the upper left corner of the banner at a place in pixels from the upper left corner of the screen. The strip's own place is
    /// the share of the free room that is at its left and below it.
    /// </summary>
    public void SetPosition(int x, int y)
    {
        strip.Place = new(ShareOf(Screen.Width - WidthInPixels, x), 1 - ShareOf(Screen.Height - HeightInPixels, y));

        // A banner as wide as the screen leaves no free room, and stays at the edge.
        static float ShareOf(float freeRoom, int pixels) => freeRoom > 0 ? pixels / freeRoom : 0;
    }

    public void Destroy() => strip.Destroy();

    private static AdStrip Strip(string id, NetworkAdSize size) => new(id, Pixels(size.Width), Pixels(size.Height));

    private static int Pixels(int length) => Mathf.RoundToInt(length * Screen.Dpi / NetworkAdSize.UnitsPerInch);
}
