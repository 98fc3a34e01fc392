using System.Collections;
using System.Text.Json.Nodes;

namespace Kelvo.ToolKit.DevTools;

/// <summary>The tracker's data about a project. Entries that cannot be read are left out.</summary>
public sealed class ProjectData
{
    public string Name { get; private set; } = "";

    /// <summary>Only the versions that the tracker marks as not released.</summary>
    public List<EJProjVersionData> Versions { get; } = [];

    /// <summary>The id of each issue type by its name. Types that the tracker marks as sub-tasks are left out.</summary>
    public Dictionary<string, int> IssueTypes { get; } = [];

    public IEnumerator LoadDataRoutine(TrackerSettings tracker)
    {
        var request = tracker.Request($"project/{Uri.EscapeDataString(tracker.ProjectKey)}")?.Send();
        yield return request;
        if (TrackerSettings.Answer(request) is not { } project) yield break;
        Name = $"{project["name"]}";
        foreach (var type in Entries(project, "issueTypes"))
            if (Flag(type["subtask"]) != true && int.TryParse($"{type["id"]}", out var id)) IssueTypes.TryAdd($"{type["name"]}", id);
        foreach (var version in Entries(project, "versions"))
            if (Flag(version["released"]) == false && version["id"] is { } id && version["name"] is { } name)
                Versions.Add(new($"{id}", $"{name}"));
    }

    private static IEnumerable<JsonObject> Entries(JsonObject project, string list) =>
        (project[list] as JsonArray ?? []).OfType<JsonObject>();

    private static bool? Flag(JsonNode? value) => bool.TryParse($"{value}", out var flag) ? flag : null;
}
