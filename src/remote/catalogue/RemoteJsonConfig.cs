using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// A document that the object store can renew: as it was last downloaded, else as it was built into the game, else empty.
/// A new layout of the record ignores copies that were stored for an older one.
/// </summary>
public abstract class RemoteJsonConfig<T> where T : RemoteJsonConfig<T>, new()
{
    private string? fileContent;

    /// <summary>The generation of the record's layout.</summary>
    public abstract int FormatIteration { get; }

    /// <summary>Names the record in the local preferences.</summary>
    public abstract string LocalPrefsTopic { get; }

    /// <summary>Whether that name includes the app store of this build.</summary>
    public abstract bool StoreDependent { get; }

    /// <summary>Whether the stored copy has the layout that this build knows.</summary>
    public bool CanUseCachedConfig => LocalPrefs.GetInt(FormatIterationKey) == FormatIteration;

    private string FormatIterationKey => new VnkAnalyticsKey(LocalPrefsTopic, "formatIteration", StoreDependent).ToString();

    /// <summary>The result is never null; <paramref name="sourcePath"/> is empty when neither copy could be used.</summary>
    public static T CreateFromSavedData(string cachePath, string resourcePath, out string sourcePath)
    {
        var empty = new T();
        var hasCache = empty.CanUseCachedConfig && File.Exists(cachePath);
        if (hasCache && Guard(() => RecordJson.Read<T>(Folders.ReadText(cachePath))) is { } cached)
        {
            sourcePath = cachePath;
            return cached;
        }
        if (Guard(() => RecordJson.Read<T>(Assets.Load<TextAsset>(resourcePath)?.Text)) is { } builtIn)
        {
            sourcePath = resourcePath;
            return builtIn;
        }
        sourcePath = "";
        return empty;
    }

    /// <summary>The result is null when the text is no such document. The text is kept, so that it is stored just as it came.</summary>
    public static T? CreateFromServerResponce(string? text)
    {
        var config = Guard(() => RecordJson.Read<T>(text));
        if (config != null) config.fileContent = text;
        return config;
    }

    public bool SaveToFile(string path) => Guard(() =>
    {
        Folders.Replace(path, fileContent.Or(RecordJson.Write(this, pretty: true)));
        if (!CanUseCachedConfig)
        {
            LocalPrefs.SetInt(FormatIterationKey, FormatIteration);
            if (!LocalPrefs.Save()) return false;
        }
        fileContent = null;
        return true;
    });

    private static TResult? Guard<TResult>(Func<TResult> action)
    {
        try
        {
            return action();
        }
        catch (Exception e)
        {
            Debug.LogError(e);
            return default;
        }
    }
}
