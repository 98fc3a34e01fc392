using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>
/// Reads the remote value of a topic and an action in the app module. For the vnk module nothing is read, and the result variable keeps its
/// value.
/// </summary>
public sealed class Omnix_GetRemoteValue : InstantAction
{
    public module moduleKey;
    public VornAppStore store = VornAppStore.std;
    public Var<string> topic = "", action = "";
    public bool useCountryCode, useDefaultValue;

    /// <summary>Has no effect.</summary>
    public bool isErrorSend;
    public VornAppCountryCode countryCode;
    public Variable defaultValue = Variable.Nothing, value = Variable.Nothing;
    public string key = "";

#pragma warning disable CS8981 // Graphs know the enumeration by this lower-case name.
    public enum module { vnk, app }
#pragma warning restore CS8981

    protected override void Work()
    {
        key = KeyText();
        if (key == "") return;
        var missing = useDefaultValue && defaultValue.Bound ? defaultValue.ToString() : "";
        value.Boxed = RemoteValues.Text(key) ?? missing;
    }

    private string KeyText()
    {
        if (topic.Value == "" || action.Value == "" || moduleKey == module.vnk) return "";
        AnalyticsKey parts = new AppAnalyticsKey(topic.Value, action.Value);
        if (store != VornAppStore.std) parts = parts.SetStore(store);
        if (useCountryCode) parts = parts.SetCountry(countryCode);
        return AnalyticsKey.Create(parts);
    }
}

/// <summary>Stores a remote value in the preference of the same name. Without a remote value, the preference stays as it is.</summary>
public sealed class SaveRemoteSettings : InstantAction
{
    public Var<string> remoteName = "";

    protected override void Work()
    {
        if (RemoteValues.Text(remoteName.Value) is { } text) PlayerPrefs.SetString(remoteName.Value, text);
    }
}

/// <summary>Branches on whether a list such as RU,UA,BY holds the user's country.</summary>
public sealed class QY_StringContainUserCountry : RepeatableAction
{
    public Var<string> countries = "";
    public string? isTrue, isFalse;
    public string countriesValue = "";
    private bool isListed;

    public override void Enter()
    {
        var country = CountryAnalyzer.UserCountry.ToString();
        Log.Info("User country " + country);
        countriesValue = countries.Value;
        isListed = countriesValue.Contains(country);
        base.Enter();
    }

    protected override void Work() => Send(isListed ? isTrue : isFalse);
}

/// <summary>Branches on the store that the build is made for. For any other store than these three, no event is sent.</summary>
public sealed class Omnix_GetCurrentPlatform : InstantAction
{
    public string? Google, Aple, Amazon;

    protected override void Work() => Send(PrjSettings.instance.ActivePlatformSettings.AppStore switch
    {
        VornAppStore.google => Google,
        VornAppStore.apple => Aple,
        VornAppStore.amazon => Amazon,
        _ => null,
    });
}
