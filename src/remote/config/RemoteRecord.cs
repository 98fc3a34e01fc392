using System.Text.Json;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Remote;

/// <summary>Records that arrive as one JSON text each.</summary>
public static class RemoteRecord
{
    /// <summary>Reads the record from the remote values; it is null when they lack it or it is malformed.</summary>
    public static T? Load<T>(AnalyticsKey key) where T : class => Parse<T>(RemoteConfig.GetString(key), key.ToString());

    /// <summary>The result is null, with an error that names the source, when the text is malformed.</summary>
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
