using System.Runtime.CompilerServices;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;
// Kelvo.ToolKit.Content has another class with the same name.
using EnumExtensions = Kelvo.ToolKit.Enums.EnumExtensions;

namespace Kelvo.ToolKit.CategoryMap;

public sealed class SceneObjectsByPlatform
{
    public VornAppPlatform Platform;
    public SceneObject?[] PlatformObjects = [];
}

public static class SceneObjectsByPlatformExtension
{
    /// <summary>The last three parameters have no effect.</summary>
    public static void ActivateWithPlatform(
        this List<SceneObjectsByPlatform> entries, VornAppPlatform platform, bool? active = null, [CallerMemberName] string member = "",
        [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => entries.ActivateWithPlatformWithEditor(platform, active);

    /// <summary>
    /// Shows or hides all objects, as <paramref name="active"/> says. If it is null, only the objects of the given platform are shown.
    /// </summary>
    public static void ActivateWithPlatformWithEditor(this List<SceneObjectsByPlatform> entries, VornAppPlatform platform, bool? active)
    {
        foreach (var entry in entries)
        {
            var isOfPlatform = entry.Platform == platform;
            var isShown = active ?? isOfPlatform;
            foreach (var item in entry.PlatformObjects)
                if (item) item.SetActive(isShown);
        }
    }
}

public sealed class QJ_EnableSceneObjectByPlatform : Script
{
    public List<SceneObjectsByPlatform> SceneObjectsByPlatformsArray = [];

    protected override void OnWake() => SceneObjectsByPlatformsArray.ActivateWithPlatform(EnumExtensions.Platform);
}

/// <summary>Has no effect.</summary>
public sealed class CheckPlatform : Script;

/// <summary>Branches on the platform. All platforms other than iOS count as Android.</summary>
public sealed class ZJ_ComparePlatform : InstantAction
{
    public string? isAndroid, isIOS;

    protected override void Work() => Send(EnumExtensions.Platform == VornAppPlatform.ios ? isIOS : isAndroid);
}

/// <summary>A screen of 6.5 inches or more counts as a tablet.</summary>
public sealed class XQ_CheckDeviceType : InstantAction
{
    public string? isPhone, isTablet;

    protected override void Work()
    {
        var inches = SysUtilsProxy.screenSize;
        Log.Info(FormattableString.Invariant($"Getting device inches: {inches}"));
        Send(inches >= 6.5f ? isTablet : isPhone);
    }
}

/// <summary>There is no editor, so the event is never sent.</summary>
public sealed class XQ_IsEditor : InstantAction
{
    public string? editor;
    public Var<bool> isEditor = new();

    protected override void Work()
    {
        isEditor.Value = false;
        Log.Info("Standalone detected");
    }
}

/// <summary>Shows the descendant "Android". In spite of the name, the platform makes no difference. The action never finishes.</summary>
public sealed class WJ_PlatformSetActiveGO : MachineAction
{
    public override void Enter() => Owner.GetChildByName("Android")?.SetActive(true);
}

public sealed class QV_CheckGameIsInstalled : InstantAction
{
    public Var<string> appKey = "";
    public string? installed, noInstalled;

    protected override void Work() =>
        Send(AppsIdentifiersContoller.instance.IsInstalled(appKey.Value, forceCheck: true) ? installed : noInstalled);
}

/// <summary>Gives the code of the user's country, or "UN" for an unknown country.</summary>
public sealed class QV_GetCounty : InstantAction
{
    public Var<string> Country = new();

    protected override void Work() => Country.Value = CountryAnalyzer.UserCountry.ToString();
}
