using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace JollyDishes.Remote;

public enum RemoteEntryTypes { Undefined = 0, Bool = 1, Int = 2, Float = 3, String = 4 }

/// <summary>
/// The remote service from which an entry was copied. Only a note for the authors of the settings: the game does not use it.
/// </summary>
public enum RemoteEntrySourceTypes { Cloud = 0, Engine = 1 }

/// <summary>A setting that has a default and may come from the remote values.</summary>
public sealed class RemoteEntry
{
    /// <summary>The key has the form "module_topic_action" with the module "vnk" or "app". Older settings have other keys.</summary>
    public string FullKeyName = "";
    public string StringValue = "";
    public RemoteEntryTypes Type;
    public RemoteEntrySourceTypes Source;

    /// <summary>Depends only on the form of the key. Authored lists may set this field, but that has no effect.</summary>
    [Authored] public bool IsLegacyKey { get => FullKeyName.Split('_') is not ["vnk" or "app", _, _]; set { } }

    public void SetType(string type) => Type = type switch
    {
        "bool" => RemoteEntryTypes.Bool,
        "int" => RemoteEntryTypes.Int,
        "float" => RemoteEntryTypes.Float,
        "string" => RemoteEntryTypes.String,
        _ => RemoteEntryTypes.Undefined,
    };

    public bool GetBoolValue() => bool.TryParse(StringValue, out var value) && value;
    public int GetIntValue() => int.TryParse(StringValue, CultureInfo.InvariantCulture, out var value) ? value : 0;
    public float GetFloatValue() => float.TryParse(StringValue, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public AnalyticsKey GetAnalyticsKey(bool setStore)
    {
        if (IsLegacyKey) return new LegacyAnalyticsKey(FullKeyName);
        var parts = FullKeyName.Split('_');
        return new AnalyticsKey(module: parts[0], topic: parts[1], action: parts[2], setStore);
    }

    /// <summary>The key without its module, as the preferences use it.</summary>
    public string GetShortKeyName() => IsLegacyKey ? FullKeyName : FullKeyName[(FullKeyName.IndexOf('_') + 1)..];

    public void StoreDefault(string name)
    {
        switch (Type)
        {
            case RemoteEntryTypes.Float: PlayerPrefs.SetFloat(name, GetFloatValue()); break;
            case RemoteEntryTypes.Int: PlayerPrefs.SetInt(name, GetIntValue()); break;
            case RemoteEntryTypes.Bool: PlayerPrefs.SetInt(name, GetBoolValue().ToInt()); break;
            default: PlayerPrefs.SetString(name, StringValue); break;
        }
    }

    /// <summary>Stores the remote value, or the default if there is no remote value.</summary>
    public void StoreRemote(string name)
    {
        var key = GetAnalyticsKey(setStore: true);
        switch (Type)
        {
            case RemoteEntryTypes.Float: PlayerPrefs.SetFloat(name, RemoteConfig.GetFloat(key, GetFloatValue())); break;
            case RemoteEntryTypes.Int: PlayerPrefs.SetInt(name, RemoteConfig.GetInteger(key, GetIntValue())); break;
            case RemoteEntryTypes.Bool: PlayerPrefs.SetInt(name, RemoteConfig.GetBool(key, GetBoolValue()).ToInt()); break;
            default: PlayerPrefs.SetString(name, RemoteConfig.GetString(key, StringValue)); break;
        }
    }
}
