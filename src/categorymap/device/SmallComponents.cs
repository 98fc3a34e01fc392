using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Takes its children out of sight when the stored flag is 0.</summary>
public sealed class Omnix_FlagActivator : Script
{
    public const string flagKey = "map_isActiveFlag";

    protected override void OnStart()
    {
        if (PlayerPrefs.GetInt(flagKey, 1) != 0) return;
        foreach (var child in Transform.Children)
        {
            if (child.GetComponent<MeshRenderer>() is not { } renderer) child.SceneObject.SetActive(false);
            else
            {
                renderer.Enabled = false;
                child.LocalPosition += new Vector3(50, 0, 0);
            }
        }
    }
}

/// <summary>The first one outlives scenes; later ones remove their objects.</summary>
public sealed class Omnix_DontDestroyOnLoad : Script
{
    private static SceneObject? checkDuplication;

    static Omnix_DontDestroyOnLoad() => Statics.OnReset(() => checkDuplication = null);

    protected override void OnWake()
    {
        if (checkDuplication) Destroy(SceneObject);
        else Scenes.Keep(checkDuplication = SceneObject);
    }
}

/// <summary>Tells all machines of a pause and of its end.</summary>
public sealed class WJ_ApplicationStateSender : Script
{
    public string openEventName = "", closeEventName = "";

    protected override void OnPause(bool paused) => StateMachine.Broadcast(paused ? closeEventName : openEventName);
}

/// <summary>Turns with the device's tilt while its angle is below 50 degrees.</summary>
public sealed class WJ_AccelerometerIconsMover : Script
{
    public float speed = 50;

    protected override void OnUpdate()
    {
        if (Transform.EulerAngles.z < 50) Transform.EulerAngles += new Vector3(0, 0, Input.Acceleration.x * Time.Delta * speed);
    }
}

/// <summary>Handlers for ad events that pass them on to all machines.</summary>
public sealed class ADSListenerAndBrodcastToFSM : Script
{
    public string EventInterstitialOpen = "", EventInterstitialClose = "", EventRewardOpen = "", EventRewardClose = "";

    public void InterstitialAdOpened(object? sender, EventArgs args) => Relay(EventInterstitialOpen, nameof(InterstitialAdOpened));

    public void InterstitialAdClosed(object? sender, EventArgs args) => Relay(EventInterstitialClose, nameof(InterstitialAdClosed));

    public void RewardAdOpened(object? sender, EventArgs args) => Relay(EventRewardOpen, nameof(RewardAdOpened));

    public void RewardAdClosed(object? sender, EventArgs args) => Relay(EventRewardClose, nameof(RewardAdClosed));

    private static void Relay(string machineEvent, string handler)
    {
        EngineConsole.Log("On" + handler);
        StateMachine.Broadcast(machineEvent);
    }
}

/// <summary>Only outlives scenes.</summary>
public sealed class NoADSListener : Script
{
    protected override void OnWake() => Scenes.Keep(SceneObject);
}
