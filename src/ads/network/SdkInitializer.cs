using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AdvertisementService.Network;

/// <summary>
/// Starts the simulated network. The network is ready when the computer is online. The settings that a real network would receive are
/// written to the event log.
/// </summary>
public sealed class SdkInitializer : ISdkInitializer
{
    private static readonly ILog log = LogFactory.CreateFor<SdkInitializer>();

    public event EventHandler? OnInitialized;

    public bool IsInitialized { get; private set; }

    public void Execute()
    {
        SetRequestConfiguration();

        // As with a real network, the answer comes later than the call.
        MainThread.Run(HandleInitCompleteAction);
    }

    private static void SetRequestConfiguration() => EventLog.Write(Request.Service, "configuration", new Dictionary<string, object?>
    {
        ["testDevices"] = string.Join(',', [.. AdSettings.TestDeviceIds, "SIMULATOR"]),
        ["childDirected"] = AdSettings.ForChild ? "True" : "Unspecified",
        ["underAgeOfConsent"] = AdSettings.ForUnderAge ? "True" : "Unspecified",
        ["maxAdContentRating"] = AdSettings.ContentRating,
    });

    private void HandleInitCompleteAction()
    {
        log.Debug("I/Ads-ToolKit Network Initialization complete");
        // Without "Engine.", the word "Network" would mean the namespace of this file.
        IsInitialized = Engine.Network.Online;
        var state = IsInitialized ? "Ready" : "NotReady";
        log.Debug("I/Ads-ToolKit Network adapter - {0} {1} on this computer", AdUnit.Mediation, state);

        // The event is also raised after a failure. Listeners look at IsInitialized.
        OnInitialized?.Invoke(null, EventArgs.Empty);
    }
}

public static class Request
{
    /// <summary>The name of the ad network's entries in the event log.</summary>
    public const string Service = "ads";

    /// <summary>Returns the parameters of an ad request under the present rules.</summary>
    public static Dictionary<string, object?> Build() =>
        new() { ["childDirected"] = AdSettings.ForChild, ["max_ad_content_rating"] = AdSettings.ContentRating };
}
