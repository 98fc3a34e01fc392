using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// A document that the object store can update. The game uses the downloaded copy if there is one, otherwise the copy that was built into
/// the game, and otherwise an empty document. A downloaded copy is ignored if it was stored by a build that knew another layout.
/// </summary>
public abstract class RemoteJsonConfig<T> where T : RemoteJsonConfig<T>, new()
{
    private string? fileContent;

    /// <summary>The number of the document's layout.</summary>
    public abstract int FormatIteration { get; }

    /// <summary>Part of the key under which the local preferences store the layout of the downloaded copy.</summary>
    public abstract string LocalPrefsTopic { get; }

    /// <summary>Whether the key with <see cref="LocalPrefsTopic"/> also contains the app store of the build.</summary>
    public abstract bool StoreDependent { get; }

    /// <summary>Whether the downloaded copy has the layout that this build knows.</summary>
    public bool CanUseCachedConfig => LocalPrefs.GetInt(FormatIterationKey) == FormatIteration;

    private string FormatIterationKey => new VnkAnalyticsKey(LocalPrefsTopic, "formatIteration", StoreDependent).ToString();

    /// <summary>If neither copy can be used, returns an empty document, and <paramref name="sourcePath"/> is empty.</summary>
    public static T CreateFromSavedData(string cachePath, string resourcePath, out string sourcePath)
    {
        var empty = new T();
        var hasCache = empty.CanUseCachedConfig && File.Exists(cachePath);
        if (hasCache && TryRun(() => RecordJson.Read<T>(Folders.ReadText(cachePath))) is { } cached)
        {
            sourcePath = cachePath;
            return cached;
        }
        if (TryRun(() => RecordJson.Read<T>(Assets.Load<TextAsset>(resourcePath)?.Text)) is { } builtIn)
        {
            sourcePath = resourcePath;
            return builtIn;
        }
        sourcePath = "";
        return empty;
    }

    /// <summary>
    /// Returns null if the text cannot be read. Otherwise the document remembers the text, so that SaveToFile writes exactly this text.
    /// </summary>
    public static T? CreateFromServerResponce(string? text)
    {
        var config = TryRun(() => RecordJson.Read<T>(text));
        if (config != null) config.fileContent = text;
        return config;
    }

    public bool SaveToFile(string path) => TryRun(() =>
    {
        Folders.Replace(path, fileContent.Or(RecordJson.Write(this, pretty: true)));
        // The file now has the layout that this build knows, so the preferences must say so too.
        if (!CanUseCachedConfig)
        {
            LocalPrefs.SetInt(FormatIterationKey, FormatIteration);
            if (!LocalPrefs.Save()) return false;
        }
        // The downloaded text is written only once. Later calls write the values that the document has then.
        fileContent = null;
        return true;
    });

    /// <summary>Returns the default if the action throws. <see cref="DocumentUpdate{T}"/> logs the outcome.</summary>
    private static TResult? TryRun<TResult>(Func<TResult> action)
    {
        try
        {
            return action();
        }
        catch (Exception)
        {
            return default;
        }
    }
}
