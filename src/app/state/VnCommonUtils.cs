using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.App;

/// <summary>
/// Fits the interface to the screen. The interface is laid out for a camera size of 768, or 1024 on upright screens. The class also reads
/// versions and opens links.
/// </summary>
public static class VnCommonUtils
{
    public const int CountTypeAspect = 4;

    private const float FourByThree = 1.33333f, ThreeByFour = 0.75f, NineBySixteen = 0.5625f;

    private static float knownAspect = -1, knownSize = -1;

    static VnCommonUtils() => Statics.Begin(static () =>
    {
        ResetAspect();
        // Components that fit themselves to the resized window need the new measurements.
        Screen.Resized += ResetAspect;
    });

    private static bool Landscape => Screen.Width > Screen.Height;
    private static float ScreenAspect => (float)Screen.Width / Screen.Height;

    public static float baseAspect
    {
        get
        {
            MeasureScreen();
            return knownAspect;
        }
    }

    public static float baseOrtographicSizeToUI
    {
        get
        {
            MeasureScreen();
            return knownSize;
        }
    }

    public static string appVersion => AppVersionPlugin.GetAppVersion();

    public static void ResetAspect()
    {
        knownAspect = -1;
        knownSize = -1;
    }

    /// <summary>Classifies the camera's aspect, or the screen's aspect if there is no camera.</summary>
    public static VornAppAspectRatio GetAspectRatio(Camera? camera) =>
        AspectClass(camera ? camera.Aspect : ScreenAspect);

    /// <summary>The index goes from 0 to 3; a screen of another shape counts as 4:3.</summary>
    public static int GetAspectRatioToIndex(Camera? camera)
    {
        var aspect = GetAspectRatio(camera);
        if ((int)aspect is >= 0 and < CountTypeAspect) return (int)aspect;
        if (Game.DebugBuild) EngineConsole.Error("Not supported VnCommonUtils.GetAspectRatioIndex:index: " + aspect);
        return 0;
    }

    /// <summary>The camera size for the interface. On some screens, the edges of the interface lie outside the camera's view.</summary>
    public static float CalcCamSizeToUIView(Camera? camera)
    {
        if (!camera) camera = Camera.Main;
        var size = baseOrtographicSizeToUI;
        var aspect = camera ? camera.Aspect : ScreenAspect;
        var isUpright = aspect < 1;
        return AspectClass(aspect) switch
        {
            // A 3:2 screen shows the same width as a 4:3 screen: 682 * 3/2 is nearly 768 * 4/3, and 1152 * 2/3 is 1024 * 3/4. Screens of
            // 16:10 and 16:9 get the same sizes, for old scenes.
            VornAppAspectRatio.Aspect3by2 or VornAppAspectRatio.Aspect16by10 or VornAppAspectRatio.Aspect16by9 => isUpright ? 1152 : 682,
            // On the widest screens the interface looks smaller, for old scenes.
            VornAppAspectRatio.Aspect195by90 => 900,
            VornAppAspectRatio.Aspect4by3 => size,

            // Upright screens narrower than 9:16 show the same width as a 9:16 screen, for old scenes.
            VornAppAspectRatio.AspectOthers when isUpright => SizeWithWidthOf(NineBySixteen),

            // All remaining screens are nearly square. They show the whole width of the interface, which is laid out for 4:3, or for 3:4 on
            // upright screens.
            _ => SizeWithWidthOf(isUpright ? ThreeByFour : FourByThree),
        };

        float SizeWithWidthOf(float otherAspect)
        {
            var halfWidth = size * otherAspect;
            return halfWidth / aspect;
        }
    }

    /// <summary>The camera's size, divided by the size that the interface is laid out for.</summary>
    public static float ScaleUnitToPoint(Camera? camera) => SizeOf(camera) / baseOrtographicSizeToUI;

    /// <summary>The scale for things that are laid out for a 4:3 screen and are larger on wide screens.</summary>
    public static float ScaleUnitToPoint34(Camera? camera)
    {
        if (!camera) camera = Camera.Main;
        var isLandscape = camera && camera.Aspect > 1;
        var isNarrow = GetAspectRatio(camera)
            is VornAppAspectRatio.AspectOthers or VornAppAspectRatio.Aspect5by4 or VornAppAspectRatio.Aspect4by3;
        var isWide = isLandscape && !isNarrow;
        // A 3:2 screen is 1.125 times as wide as a 4:3 screen of the same height. Wider screens get the same factor, for old scenes.
        return ScaleUnitToPoint(camera) * (isWide ? 1.125f : 1);
    }

    /// <summary>The position at which the interface's upper edge lies on the upper edge of the camera's view.</summary>
    public static Vector3 CalcPositionToUIView(Camera? camera, float planeZ)
    {
        if (!camera) camera = Camera.Main;
        return CalcPositionToUIView(camera ? camera.Transform.Position : default, camera, planeZ);
    }

    public static Vector3 CalcPositionToUIView(Vector3 from, Camera? camera, float planeZ)
    {
        var drop = baseOrtographicSizeToUI - SizeOf(camera);
        return new(from.x, from.y - drop, from.z + planeZ);
    }

    /// <summary>Brings an object before the camera, or hides it behind the far plane.</summary>
    public static void SetObjectPlane(SceneObject o, bool beforeCamera, Camera? camera, float planeZ)
    {
        if (!camera) camera = Camera.Main;
        if (!camera) return;
        var at = o.Transform.Position;
        var z = beforeCamera ? camera.Transform.Position.z + planeZ : at.z + 2 * camera.Far;
        o.Transform.Position = at with { z = z };
    }

    public static SceneObject? LoadCustomizeTemplate(string path) =>
        Assets.Load<SceneObject>("custom/" + path) ?? Assets.Load<SceneObject>("default/" + path);

    public static Version GetAppVersion(string version) => AppSettings.AppInformation.GetAppVersion(version);
    public static int GetAppBundleCode(Version version) => AppSettings.AppInformation.GetAppBundleCode(version);
    public static int GetAppBundleCode(string version) => AppSettings.AppInformation.GetAppBundleCode(version);
    public static int GetAssetBundleCode(Version version) => AppSettings.AppInformation.GetAssetBundleCode(version);
    public static int GetAssetBundleCode(string version) => AppSettings.AppInformation.GetAssetBundleCode(version);

    public static string GetTypeForPlayerPrefs<T>() => AppConfig.ToolKitPrefsPrefix + typeof(T).Name;
    public static string GetObjectTypeForPlayerPrefs(object o) => AppConfig.ToolKitPrefsPrefix + o.GetType().Name;

    /// <summary>Counts how often the caller opened a link, then opens it.</summary>
    public static void OpenUriWithAudit(string key, string uri) => UriUtil.OpenUriWithAudit(key, uri);

    /// <summary>Counts the link under the type of the sender. Without a sender, the link is not opened.</summary>
    public static void OpenUriWithAudit(object? sender, string uri)
    {
        if (sender != null) OpenUriWithAudit(GetObjectTypeForPlayerPrefs(sender), uri);
    }

    public static void OpenUriWithAudit<T>(string uri) => OpenUriWithAudit(GetTypeForPlayerPrefs<T>(), uri);

    public static bool IsAppInstalled(string? appId) =>
        !string.IsNullOrEmpty(appId) && SysUtilsProxy.AppIsInstalled(UriUtil.GetAppLocalUri(appId));

    private static float SizeOf(Camera? camera)
    {
        if (!camera) camera = Camera.Main;
        return camera ? camera.Size : baseOrtographicSizeToUI;
    }

    /// <summary>Measures only once after each <see cref="ResetAspect"/>.</summary>
    private static void MeasureScreen()
    {
        if (knownAspect <= 0) knownAspect = Landscape ? FourByThree : ThreeByFour;
        if (knownSize <= 0) knownSize = Landscape ? 768 : 1024;
    }

    /// <summary>Each limit lies a little below the class's own aspect, so that similar screens belong to the class too.</summary>
    private static VornAppAspectRatio AspectClass(float aspect) => aspect switch
    {
        > 1.9f => VornAppAspectRatio.Aspect195by90,
        > 1 => LandscapeClass(aspect),
        >= 0.79f => VornAppAspectRatio.Aspect5by4,
        >= 0.74f => VornAppAspectRatio.Aspect4by3,
        >= 0.65f => VornAppAspectRatio.Aspect3by2,
        >= 0.61f => VornAppAspectRatio.Aspect16by10,
        >= 0.545f => VornAppAspectRatio.Aspect16by9,
        _ => VornAppAspectRatio.AspectOthers,
    };

    private static VornAppAspectRatio LandscapeClass(float aspect) => aspect switch
    {
        >= 1.7f => VornAppAspectRatio.Aspect16by9,
        >= 1.59f => VornAppAspectRatio.Aspect16by10,
        >= 1.49f => VornAppAspectRatio.Aspect3by2,
        >= 1.28f => VornAppAspectRatio.Aspect4by3,
        >= 1.2f => VornAppAspectRatio.Aspect5by4,
        _ => VornAppAspectRatio.AspectOthers,
    };
}
