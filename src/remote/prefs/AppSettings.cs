using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Remote;

/// <summary>The settings of this build. There is one asset for each platform and store.</summary>
public sealed partial class AppSettings : DataAsset
{
    public const string assetName = "AppSettings";
    public const string subPath = "Settings/";
    public const string bundleVersionPattern = @"^([\d\.]+)$";

    private static AppSettings? held;

    public AppInformation appInfo = new();
    public SceneSettings scene = new();
    public CloudSettings cloudSettings = new();
    public PromoSettings promo = new();
    public UISettings ui = new();
    public EffectSettings effect = new();

    static AppSettings() => Statics.OnReset(() => held = null);

    /// <summary>The settings are loaded once, and a missing asset gives the defaults.</summary>
    public static AppSettings instance => held ??= LoadOrNew<AppSettings>(subPath + assetFullName);

    public static string assetNameSuffix => PrjSettings.GetAssetNameToActivePlatform("");
    public static string assetFullName => PrjSettings.GetAssetNameToActivePlatform(assetName);
    public static VornAppPlatform activePlatform => EnumExtensions.Platform;

    // Old code reads these settings by names with a capital letter.
    public SceneSettings Scene => scene;
    public UISettings UI => ui;
    public EffectSettings Effect => effect;

    public static bool IsSupportLocalization(VornAppUILang language) => instance.ui.supportedLang.GetValueOrDefault(language);

    /// <summary>The numbers of special scenes in the build. The number −1 means that there is no such scene.</summary>
    public sealed class SceneSettings
    {
        [Authored] private int _mainIndex = 1;
        [Authored] private int _bannerIndex = -1;

        public int logoIndex => 0;
        public int mainIndex { get => _mainIndex; set => _mainIndex = value; }
        public int bannerIndex => _bannerIndex;
    }

    public sealed class CloudSettings
    {
        public string dynamicLinksDomain = "";
        public string ProviderToken = "";
    }

    public sealed class EffectSettings
    {
        public FadingParams fading = new();
        public BackScreenParams parentalGateBackScreen = new();
        public BackScreenParams crossPromoBannerBackScreen = new();
    }
}

public static class AppVersionPlugin
{
    public static string GetAppVersion() => Device.App.Version;
}
