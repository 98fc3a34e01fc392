/*
 * Turns ad callbacks into state machine events. Each handler ignores its sender and arguments and
 * gives Relay the event name set for it, and Relay logs the callback before it broadcasts.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Passes ad events on to all state machines.</summary>
public sealed class ADSListenerAndBrodcastToFSM : Script
{
    public string EventInterstitialOpen = "", EventInterstitialClose = "", EventRewardOpen = "", EventRewardClose = "";

    public void InterstitialAdOpened(object? sender, EventArgs args) => Relay(EventInterstitialOpen, nameof(InterstitialAdOpened));

    public void InterstitialAdClosed(object? sender, EventArgs args) => Relay(EventInterstitialClose, nameof(InterstitialAdClosed));

    public void RewardAdOpened(object? sender, EventArgs args) => Relay(EventRewardOpen, nameof(RewardAdOpened));

    public void RewardAdClosed(object? sender, EventArgs args) => Relay(EventRewardClose, nameof(RewardAdClosed));

    private static void Relay(string machineEvent, string handler)
    {
        // The handler's own name makes the text, so InterstitialAdOpened logs
        // "OnInterstitialAdOpened", and renaming a handler changes the log.
        EngineConsole.Log("On" + handler);
        StateMachine.Broadcast(machineEvent);
    }
}
