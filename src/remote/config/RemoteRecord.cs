using System.Text.Json;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Remote;

/// <summary>Reads records that are stored as JSON texts.</summary>
public static class RemoteRecord
{
    /// <summary>Reads a record from the remote values. Returns null if the record is missing or malformed.</summary>
    public static T? Load<T>(AnalyticsKey key) where T : class => Parse<T>(RemoteConfig.GetString(key), key.ToStringWithoutStore());

    /// <summary>Returns null if the text is empty or malformed. A malformed text also logs an error that names the source.</summary>
    public static T? Parse<T>(string? json, string source) where T : class
    {
        if (string.IsNullOrEmpty(json)) return null;
        try { return JsonMapper.Read<T>(json); }
        catch (JsonException e)
        {
            EngineConsole.Error($"{source}: {e.Message}");
            return null;
        }
    }
}
