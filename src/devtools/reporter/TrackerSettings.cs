using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>A tester's way into a project of the tracker. The password lives in memory only.</summary>
public sealed class TrackerSettings(string site, string user, string password, string projectKey)
{
    public string ProjectKey => projectKey;

    /// <summary>The result is null when the password would cross a network in the clear.</summary>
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

    /// <summary>The result is null after a failure, and for an answer that is no JSON object.</summary>
    public static JsonObject? Answer(WebRequest? request)
    {
        if (request is not { Error: null }) return null;
        // Otherwise two members of one name would fail only later, outside this try.
        JsonDocumentOptions strict = new() { AllowDuplicateProperties = false };
        try { return JsonNode.Parse(JsonText.Checked(request.Text), documentOptions: strict) as JsonObject; }
        catch (JsonException) { return null; }
    }
}
