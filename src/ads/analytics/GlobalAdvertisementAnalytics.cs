using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AdvertisementService;

public sealed record RequestAnalytics(long StartLoadTicks);

/// <summary>
/// Reports requests, impressions and clicks. Impressions and clicks are also counted over all runs, and certain totals are reported once.
/// </summary>
public sealed class GlobalAdvertisementAnalytics
{
    public const string AdImpressionCounterKey = "vnk_ad_number_impression", AdClickCounterKey = "vnk_ad_number_click";

    private static readonly ILog logger = LogFactory.CreateFor<GlobalAdvertisementAnalytics>();

    private readonly Dictionary<string, RequestAnalytics> startTimeCache = [];

    /// <summary>The impressions of all types of ads in all runs.</summary>
    public static int AdImpressionCounter
    {
        get => LocalPrefs.GetInt(AdImpressionCounterKey);
        set => LocalPrefs.SetInt(AdImpressionCounterKey, value);
    }

    public static int AdClickCounter { get => LocalPrefs.GetInt(AdClickCounterKey); set => LocalPrefs.SetInt(AdClickCounterKey, value); }

    public void OnStartLoadAd(object? sender, AdEventArgs e) => startTimeCache[e.UniqueId ?? ""] = new(Time.UtcNow.Ticks);

    /// <summary>Only rewarded ads report that they could not be shown, so there is no such method for the other kinds.</summary>
    public void OnRewardAdFailedToShow(object? sender, AdEventArgs e) => startTimeCache.Remove(e.UniqueId ?? "");

    public void SendMatchedRequestEvent(EventArgs e, string type, int requestNumber)
    {
        if (Described(e, type) is { } ad && MillisecondsSinceLoad(ad, type) is { } time)
            SendEvent(new MatchedRequest(type, ad.AdId, ad.Message, requestNumber, ad.Source, time));
    }

    /// <param name="impressionCounter">The impressions of this type of ad in this run.</param>
    public void SendAdImpressionEvent(EventArgs e, string type, int impressionCounter)
    {
        // As in older builds, an impression is only counted when its loading time is known.
        if (Described(e, type) is not { } ad || MillisecondsSinceLoad(ad, type) is not { } time) return;
        IncrementImpressionCounter();
        SendEvent(new AdImpression(type, ad.AdId, impressionCounter, ad.UniqueId, ad.Source, time));
    }

    public void SendAdClickEvent(EventArgs e, string type)
    {
        if (Described(e, type) is not { } ad) return;
        IncrementClickCounter();
        SendEvent(new AdClick(type, ad.AdId, ad.UniqueId, ad.Source));
    }

    private static void IncrementImpressionCounter()
    {
        AdImpressionCounter++;
        if (AdImpressionCounter == 10) SendEvent(new Ad10Impressions());
    }

    private static void IncrementClickCounter()
    {
        AdClickCounter++;
        if (AdClickCounter == 3) SendEvent(new Ad3Clicks());
        if (AdClickCounter == 5) SendEvent(new Ad5Clicks());
    }

    private int? MillisecondsSinceLoad(AdEventArgs ad, string type)
    {
        if (startTimeCache.TryGetValue(ad.UniqueId ?? "", out var request))
            return (int)((Time.UtcNow.Ticks - request.StartLoadTicks) / TimeSpan.TicksPerMillisecond);
        logger.Warning("No download start data, type:{0}, id:{1}", type, ad.AdId);
        return null;
    }

    private static AdEventArgs? Described(EventArgs e, string type)
    {
        if (e is not AdEventArgs) logger.Warning("Analytics event {0} has incorrect arguments type", type);
        return e as AdEventArgs;
    }

    private static void SendEvent(IAdAnalyticEvent adEvent) => AnalyticsService.TrackEvent(adEvent.EventName, adEvent.ToDictionary());
}
