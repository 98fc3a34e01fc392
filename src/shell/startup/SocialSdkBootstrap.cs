using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Reports that the app is in use. The reports are meant for a social network, but they only go to the local event log.</summary>
public sealed class SocialSdkBootstrap : Script
{
    public const string ServiceName = "social";
    private static bool isInitialized;

    static SocialSdkBootstrap() => Statics.OnReset(() => isInitialized = false);

    protected override void OnWake()
    {
        // A further copy is not removed. Its OnPause writes the same reports again, which does no harm in a local log.
        if (isInitialized) return;
        isInitialized = true;
        Scenes.Keep(SceneObject);
        InitSocialSdk();
    }

    protected override void OnPause(bool paused)
    {
        if (!paused) InitSocialSdk();
    }

    private static void InitSocialSdk() => EventLog.Write(ServiceName, "activate app");
}
