using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>
/// Branches on the kind of ad that is stored for a place on the map. The text I1_R0_A1 holds three places, each with the letter of its
/// kind and 1 for on or 0 for off.
/// </summary>
public sealed class Omnix_CheckAdsAvailability : InstantAction
{
    public Var<int> PlaceIndex = new();
    public string? OnInterstitialEvent, OnRewardEvent, OnAutoEvent, OnAdsNotShownEvent;

    protected override void Work()
    {
        var (message, sentEvent) = Decide(PlayerPrefs.GetString("map_placeADS"));
        Log.Info(message);
        Send(sentEvent);
    }

    private (string message, string? sentEvent) Decide(string places)
    {
        if (!PlaceIndex.Bound) return NotShown("placeindex is not set");
        if (places == "") return NotShown("the list of places is not stored");
        return places.Split('_').ElementAtOrDefault(PlaceIndex.Value) switch
        {
            null => NotShown("placeindex is out of range"),
            not [_, '1', ..] => NotShown("ads turned off"),
            ['A', ..] => ("ads starting auto", OnAutoEvent),
            ['I', ..] => ("ads starting interstitial", OnInterstitialEvent),
            ['R', ..] => ("ads starting reward", OnRewardEvent),
            // The place has a letter that stands for no kind of ad.
            _ => NotShown("end path"),
        };
    }

    private (string, string?) NotShown(string reason) => ("ads not available, " + reason, OnAdsNotShownEvent);
}

/// <summary>Does nothing, because the navigation buttons show the ads between games.</summary>
public sealed class Omnix_ShowInterstitial : InstantAction
{
    public string? NoInterstitialEvent;

    protected override void Work() { }
}

/// <summary>Shows no video, and always sends the event for a missing video.</summary>
public sealed class Omnix_ShowReward : InstantAction
{
    public string? NoVideoEvent;

    protected override void Work() => Send(NoVideoEvent);
}
