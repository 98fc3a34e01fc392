using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>A tester's way into a project of the tracker. The password lives in memory only.</summary>
public sealed class TrackerSettings(string site, string user, string password, string projectKey)
{
    public string ProjectKey => projectKey;

    /// <summary>Returns null if the password would be sent over a network without encryption.</summary>
    public WebRequest? Request(string path, string method = "GET")
    {
        if (!IsSafe(site)) return null;
        var credentials = Convert.ToBase64String(Encoding.UTF8.GetBytes($"{user}:{password}"));
        return new($"{site.TrimEnd('/')}/rest/api/2/{path}", method) { Headers = { ["Authorization"] = $"Basic {credentials}" } };
    }

    public static bool IsSafe(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri)) return false;
        return uri.Scheme == "https" || uri is { Scheme: "http", IsLoopback: true };
    }

    /// <summary>Returns null if the request failed or if its answer is not a JSON object.</summary>
    public static JsonObject? Answer(WebRequest? request)
    {
        if (request is not { Error: null }) return null;
        // With this option, Parse throws if a name occurs twice. Otherwise the exception would come when the object is read, after the try.
        JsonDocumentOptions strict = new() { AllowDuplicateProperties = false };
        try { return JsonNode.Parse(JsonText.Checked(request.Text), documentOptions: strict) as JsonObject; }
        catch (JsonException) { return null; }
    }
}
