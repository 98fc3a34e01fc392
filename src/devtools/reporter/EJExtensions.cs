using System.Collections;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Kelvo.ToolKit.DevTools;

/// <summary>A bug to report. It may have no version and no assignee: then these are null or empty.</summary>
public sealed record Issue(string Summary, string Description, int TypeId, string? VersionId, string? Assignee);

public sealed record Attachment(string FileName, byte[] Content, string Type = "application/octet-stream")
{
    public Attachment(string fileName, string text) : this(fileName, Encoding.UTF8.GetBytes(text)) { }
}

/// <summary>Posts and reads issues.</summary>
public static class EJExtensions
{
    private static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>
    /// Calls <paramref name="sent"/> once the tracker has accepted the issue and the attachments are on their way. Nobody waits until the
    /// attachments have arrived.
    /// </summary>
    public static IEnumerator SendBugRoutine(this TrackerSettings tracker, Issue issue, Attachment[] attachments, Action sent)
    {
        var request = tracker.Request("issue", "POST")?.WithBody(Body(tracker.ProjectKey, issue), "application/json").Send();
        yield return request;
        if (TrackerSettings.Answer(request)?["key"] is not { } key) yield break;
        foreach (var attachment in attachments) SendWebRequestWithAttachments(tracker, $"{key}", attachment);
        sent();
    }

    /// <summary>Calls <paramref name="callback"/> with the issue's JSON text, or with null after a failure.</summary>
    public static IEnumerator GetBugJsonRoutine(this TrackerSettings tracker, string issue, Action<string?>? callback)
    {
        var request = tracker.Request($"issue/{Uri.EscapeDataString(issue)}")?.Send();
        yield return request;
        callback?.Invoke(request is { Error: null } ? request.Text : null);
    }

    private static void SendWebRequestWithAttachments(TrackerSettings tracker, string key, Attachment file)
    {
        // Request returns null only for an unsafe site. The issue was just sent to this site, so the site is safe.
        var request = tracker.Request($"issue/{Uri.EscapeDataString(key)}/attachments", "POST")!;
        // The tracker refuses attachments without this header.
        request.Headers["X-Atlassian-Token"] = "no-check";
        request.WithFile("file", file.FileName, file.Content, file.Type).Send();
    }

    /// <summary>
    /// Puts the JSON of the issue together by hand, so that the tracker gets exactly the same text as from older builds, down to the blanks
    /// before some values and the empty name of the type.
    /// </summary>
    private static string Body(string project, Issue issue)
    {
        List<(string name, string value)> fields =
        [
            ("project", $$"""{"key":{{Quote(project)}}}"""),
            ("summary", Quote(issue.Summary)),
            ("description", Quote(issue.Description)),
            ("issuetype", $$"""{"id":{{issue.TypeId}},"name":""}"""),
        ];
        if (issue.VersionId is { Length: > 0 } version)
        {
            fields.Add(("fixVersions", $" [{WithId(version)}]"));
            fields.Add(("versions", $" [{WithId(version)}]"));
        }
        // This custom field of the tracker and the component below are the same for every bug.
        fields.Add(("customfield_10017", """ [{"value": "Development"}]"""));
        if (issue.Assignee is { Length: > 0 } assignee) fields.Add(("assignee", $" {WithId(assignee)}"));
        fields.Add(("components", """ [{"name": "Google"}]"""));
        var members = fields.Select(field => $"\"{field.name}\":{field.value}");
        return """{"fields":{""" + string.Join(',', members) + "}}";
    }

    private static string WithId(string id) => """{"id": """ + Quote(id) + "}";

    private static string Quote(string text) => JsonSerializer.Serialize(text, Plain);
}
