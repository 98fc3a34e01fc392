using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace JollyDishes;

/// <summary>Knows the short name of the build's store, as remote keys have it.</summary>
public sealed class RemoteSettingsController : Script
{
    public List<RemoteSettingsData> lstRemoteData = [];
    public string currentPlatform = "";

    public static string GetPlatform() => AnalyticsKey.GetStoreShortName(PrjSettings.instance.ActivePlatformSettings.AppStore);

    protected override void OnStart() => currentPlatform = GetPlatform();
}

/// <summary>An authored name of a remote value, and the shared variable that it goes to.</summary>
public sealed class RemoteSettingsData
{
    public string group = "", name = "", globalVar = "";
    public VornAppUILang lang;
    public VornAppCountryCode country;
}

public enum TypeVar { INT = 0, FLOAT = 1, STRING = 2, BOOL = 3, ENUM = 4 }

/// <summary>An authored name of a remote value, with its type.</summary>
public sealed class RemoteData : DataAsset
{
    public string key = "";
    public TypeVar typeVariable;
}
