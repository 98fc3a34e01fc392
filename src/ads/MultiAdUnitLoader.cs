using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>
/// Loads ads of each kind. <see cref="InterstitialAd"/>, <see cref="RewardAd"/> and <see cref="BannerAd"/> return the most preferred loaded
/// unit, and that unit no longer counts as loaded afterwards.
/// </summary>
public interface IAdLoader
{
    event EventHandler<AdEventArgs>? OnStartLoad;

    bool HasBannerAd { get; }
    bool HasRewardAd { get; }
    bool HasInterstitialAd { get; }

    void LoadInterstitialAd();
    void LoadBannerAd();
    void LoadRewardAd();
    IInterstitialAd? InterstitialAd();
    IRewardAd? RewardAd();
    IBannerAd? BannerAd();
}

/// <summary>
/// Asks the units of a kind one after the other until a unit has loaded. When no unit loads, the loader starts again after a pause, and
/// each pause is longer than the previous pause.
/// </summary>
public sealed class MultiAdUnitLoader : Script, IAdLoader
{
    private Waterfall<IInterstitialAd> interstitials = null!;
    private Waterfall<IBannerAd> banners = null!;
    private Waterfall<IRewardAd> rewards = null!;
    private bool isBannerWasHidingOnInitialization;

    public event EventHandler<AdEventArgs>? OnStartLoad;

    public bool HasBannerAd => banners.HasLoaded;
    public bool HasRewardAd => rewards.HasLoaded;
    public bool HasInterstitialAd => interstitials.HasLoaded;

    /// <summary>
    /// The loader reads the caller's lists for as long as it exists. The caller may append units, but must not remove or move any, because
    /// the loader remembers units by their index.
    /// </summary>
    public static MultiAdUnitLoader Initialize(
        SceneObject holder, List<IInterstitialAd> interstitials, List<IBannerAd> banners, List<IRewardAd> rewards)
    {
        // The EventBus component passes the events of the units on to the listeners of the ad service.
        holder.AddComponent<EventBus>();
        var loader = holder.AddComponent<MultiAdUnitLoader>();
        loader.interstitials = new(loader, interstitials, (unit, loaded) => unit.InterstitialAdLoaded += loaded);
        loader.rewards = new(loader, rewards, (unit, loaded) => unit.RewardAdLoaded += loaded);
        loader.banners = new(loader, banners, loader.ListenToBanner);
        return loader;
    }

    public void LoadInterstitialAd() => interstitials.Load();
    public void LoadBannerAd() => banners.Load();
    public void LoadRewardAd() => rewards.Load();

    // ExpensiveAd returns the preferred unit among the loaded units.
    public IInterstitialAd? InterstitialAd() => interstitials.ExpensiveAd();
    public IRewardAd? RewardAd() => rewards.ExpensiveAd();
    public IBannerAd? BannerAd() => banners.ExpensiveAd();

    /// <summary>Destroys all units except the rewarded ones, which have no method for this.</summary>
    protected override void OnDestroy()
    {
        interstitials.Units.ForEach(unit => unit.Destroy());
        banners.Units.ForEach(unit => unit.Destroy());
    }

    private void ListenToBanner(IBannerAd banner, EventHandler loaded)
    {
        banner.BannerAdLoaded += (_, _) => HideBannerOnlyOnce(banner);
        banner.BannerAdLoaded += loaded;
    }

    /// <summary>
    /// Some networks show the first banner as soon as it has loaded. The app decides when a banner appears, so the first one is hidden.
    /// </summary>
    private void HideBannerOnlyOnce(IBannerAd banner)
    {
        if (!isBannerWasHidingOnInitialization) banner.Hide();
        isBannerWasHidingOnInitialization = true;
    }

    private sealed class Waterfall<T>(MultiAdUnitLoader loader, List<T> units, Action<T, EventHandler> listen) where T : class, IAd
    {
        /// <summary>
        /// The indices of the units that are loaded. The unit with the lowest index is preferred. A unit may report from any thread, so the
        /// set is only used under a lock.
        /// </summary>
        private readonly SortedSet<int> loaded = [];
        private readonly HashSet<int> listenedTo = [];

        /// <summary>
        /// The length of the latest pause in seconds. As in older builds, it grows until the game ends, even if a unit has loaded
        /// meanwhile.
        /// </summary>
        private float retryDelay;

        public List<T> Units => units;

        public bool HasLoaded
        {
            get
            {
                lock (loaded) return loaded.Count > 0;
            }
        }

        /// <summary>Each call starts a pass of its own. When a unit has loaded, all passes end.</summary>
        public void Load() => loader.StartRoutine(Pass());

        /// <summary>Takes the preferred unit out of the loaded units. Without a loaded unit, the result is null.</summary>
        public T? ExpensiveAd()
        {
            lock (loaded)
            {
                if (loaded.Count == 0) return null;
                var best = loaded.Min;
                loaded.Remove(best);
                return units[best];
            }
        }

        private IEnumerator Pass()
        {
            for (var i = 0; i < units.Count && !HasLoaded; i++)
            {
                if (units[i].IsSpent) continue;
                Ask(i);
                yield return Wait.RealSeconds(AdSettings.AdLoadTimeout);
            }
            if (HasLoaded) yield break;
            retryDelay += AdSettings.DelayForRepeatLoad;
            loader.CallLater(Load, retryDelay);
        }

        private void Ask(int index)
        {
            var unit = units[index];
            var isFirstTime = listenedTo.Add(index);
            if (isFirstTime) listen(unit, (_, _) => MarkAsLoaded(index));
            loader.OnStartLoad.Raise(loader, new AdEventArgs { UniqueId = unit.UniqueId });
            unit.Load();
        }

        /// <summary>
        /// Marks the unit at once. Listeners of the ad service hear a little later that the unit has loaded, and they may show it then.
        /// </summary>
        private void MarkAsLoaded(int index)
        {
            lock (loaded) loaded.Add(index);
        }
    }
}
