using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>The part of <see cref="SaveableSettings{TEnumKey}"/> that does not depend on the type of the key.</summary>
public abstract class SaveableSettings
{
    public const string ResourcesDirPath = "Settings/";

    /// <summary>
    /// Settings with only one file may use this key or <see cref="GlobalSettingsEnum"/>. Only the name of the file differs:
    /// "Settings/Type_single" or "Settings/Type_global".
    /// </summary>
    public enum Single { single }
}

/// <summary>Settings that are authored as JSON resources, one file for each value of a key: "Settings/Type_key".</summary>
public abstract class SaveableSettings<TEnumKey>(TEnumKey key) : SaveableSettings where TEnumKey : struct, Enum
{
    /// <summary>The key is also stored in the file.</summary>
    [Authored] protected TEnumKey currentKey = key;

    /// <summary>Reads the file on each call. When the file is missing or empty, an error is logged and the result is null.</summary>
    public static TSettings? Load<TSettings>(TEnumKey key) where TSettings : SaveableSettings<TEnumKey>
    {
        var path = GetResourcesFilePath(typeof(TSettings), key);
        if (Assets.Load<TextAsset>(path)?.Text is { Length: > 0 } json) return RecordJson.Read<TSettings>(json);
        EngineConsole.Error("SaveableSettings: Can not load settings at path: " + path);
        return null;
    }

    protected static string GetResourcesFilePath(Type type, TEnumKey key) => $"{ResourcesDirPath}{type.Name}_{key}";
}

/// <summary>The key of all <see cref="GlobalSaveableSettings"/>.</summary>
public enum GlobalSettingsEnum { global }

/// <summary>Settings with one file for the whole game.</summary>
public abstract class GlobalSaveableSettings() : SaveableSettings<GlobalSettingsEnum>(GlobalSettingsEnum.global)
{
    public static TGlobalSettings? Load<TGlobalSettings>() where TGlobalSettings : GlobalSaveableSettings =>
        Load<TGlobalSettings>(GlobalSettingsEnum.global);
}
