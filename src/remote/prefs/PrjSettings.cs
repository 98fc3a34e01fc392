using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// Settings of the whole project. They hold the brand and, for each platform, the app store and the switches of the build.
/// </summary>
public sealed class PrjSettings : DataAsset
{
    public const string AssetName = "PrjSettings";
    public const string SubPath = "Settings/";

    private static PrjSettings? held;

    public VornAppBrand Brand = VornAppBrand.VORN;
    public PrjPlatformSettingsDictionary? platformSettings;

    /// <summary>Used for platforms without an entry in <see cref="platformSettings"/>.</summary>
    public PrjPlatformSettings defaultSettings = new();

    static PrjSettings() => Statics.OnReset(() => held = null);

    /// <summary>The settings are loaded once, and a missing asset gives the defaults.</summary>
    public static PrjSettings instance => held ??= LoadOrNew<PrjSettings>(SubPath + AssetName);

    public static VornAppPlatform ActiveRuntimePlatform => EnumExtensions.Platform;

    public PrjPlatformSettings ActivePlatformSettings
    {
        get => platformSettings?.GetValueOrDefault(EnumExtensions.Platform) ?? defaultSettings;
        set
        {
            platformSettings ??= [];
            platformSettings[EnumExtensions.Platform] = value;
        }
    }

    /// <summary>Adds the platform and the app store to a name. For example, "AppSettings" becomes "AppSettings_android_google".</summary>
    public static string GetAssetNameToActivePlatform(string assetName) =>
        $"{assetName}_{EnumExtensions.Platform.ConvertToString()}_{instance.ActivePlatformSettings.AppStore.ConvertToString()}";

    public sealed class PrjPlatformSettingsDictionary : SerializableDictionaryBase<VornAppPlatform, PrjPlatformSettings>;

    public sealed class PrjPlatformSettings
    {
        public VornAppStore AppStore = VornAppStore.std;
        [BoolSettings("KELVO_STORE")] public bool KelvoStore;
        [BoolSettings("USING_ADS")] public bool UsingAds;
        [BoolSettings("USING_STATE_MACHINES")] public bool UsingStateMachineRuntime;
        [BoolSettings("USING_BONE_ANIMATION")] public bool UsingBoneAnimation;
        [BoolSettings("USING_SPRITE_MESHES")] public bool UsingSpriteMeshes;
        [BoolSettings("USING_GALLERY_SCREENSHOT")] public bool UsingGalleryScreenshot;
        [BoolSettings("USING_CLOUD_ANALYTICS")] public bool UsingCloudAnalytics;
        [BoolSettings("USING_CLOUD_DYNAMIC_LINKS")] public bool UsingCloudDynamicLinks;
        [BoolSettings("VORN_DEBUG")] public bool VornDebug;
        [BoolSettings("FILE_STORAGE_DEBUG")] public bool FileStorageDebug;
        [BoolSettings("TV_DEBUG")] public bool TvDebug;
        [BoolSettings("PREFS_DEBUG")] public bool PrefsDebug;
        [BoolSettings("ANALYTICS_DEBUG")] public bool AnalyticsDebug;

        public PrjPlatformSettings ShallowCopy() => (PrjPlatformSettings)MemberwiseClone();
    }
}
