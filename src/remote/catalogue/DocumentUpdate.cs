using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Remote;

/// <summary>Helps to keep a stored document at the version that a remote value demands.</summary>
public sealed class DocumentUpdate<T>(AnalyticsKey key, PromoLogger log, Func<T, int> versionOf) where T : RemoteJsonConfig<T>, new()
{
    /// <summary>Logs where the stored document was found.</summary>
    public void LogSource(T loaded, string source)
    {
        if (source == "") log.ForceError("can not find source file; init empty instance, v 0");
        else log.Info("init v ", versionOf(loaded), " from ", source);
    }

    /// <summary>
    /// Returns true if another version must be downloaded. Otherwise <paramref name="whyNot"/> is the reason for analytics.
    /// </summary>
    public bool IsDue(T current, out int version, out string whyNot)
    {
        version = RemoteConfig.GetInteger(key);
        if (version < 1)
        {
            whyNot = "wrongValue";
            log.Warning($"Remote Settings update failed; can not process value. Key = {key}. No further actions required.");
            return false;
        }
        var received = $"received Remote Settings update. Key = {key}, value = {version}. ";
        if (version == versionOf(current))
        {
            whyNot = "sameValue";
            log.Info(received, "Value is the same as the one saved previously, no further actions required.");
            return false;
        }
        whyNot = "";
        log.Info(received, "Saved instance is of v ", versionOf(current), ", so we'll proceed with config file update.");
        return true;
    }

    /// <summary>
    /// Stores and returns the downloaded document. If this fails, returns null, and <paramref name="failure"/> is the reason for analytics.
    /// </summary>
    public T? Accept(RestResponse response, int version, string file, out string failure)
    {
        if (response.IsError)
        {
            failure = "requestFailed";
            log.Error("received server responce with error. ", response.ErrorMessage, ". Url: ", response.Url);
            return null;
        }
        if (RemoteJsonConfig<T>.CreateFromServerResponce(response.Content) is not { } loaded)
        {
            failure = "parseError";
            log.Error("received server responce. Can not process file content. Url: ", response.Url);
            return null;
        }
        if (versionOf(loaded) != version)
        {
            failure = "versionMismatch";
            log.Warning($"received server responce. Version on server ({versionOf(loaded)}) is different from the requested one "
                + $"({version}). Url: ", response.Url);
            return null;
        }
        if (!loaded.SaveToFile(file))
        {
            failure = "saveError";
            log.Error("failed to save new data to the device. Url: ", response.Url);
            return null;
        }
        failure = "";
        log.Info("successfully updated from server (new version is ", version, ")");
        return loaded;
    }
}
