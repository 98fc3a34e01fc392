using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace JollyDishes;

/// <summary>Gives the short name of the build's app store. Remote keys contain this name.</summary>
public sealed class RemoteSettingsController : Script
{
    public string currentPlatform = "";

    /// <summary>Has no effect, but old scenes set it.</summary>
    public List<RemoteSettingsData> lstRemoteData = [];

    public static string GetPlatform() => AnalyticsKey.GetStoreShortName(PrjSettings.instance.ActivePlatformSettings.AppStore);

    protected override void OnStart() => currentPlatform = GetPlatform();
}

/// <summary>The name of a remote value, and the global variable that receives the value.</summary>
public sealed class RemoteSettingsData
{
    public string group = "", name = "", globalVar = "";
    public VornAppUILang lang;
    public VornAppCountryCode country;
}

public enum TypeVar { INT = 0, FLOAT = 1, STRING = 2, BOOL = 3, ENUM = 4 }

/// <summary>The name and the type of a remote value.</summary>
public sealed class RemoteData : DataAsset
{
    public string key = "";
    public TypeVar typeVariable;
}
