using System.Text.Json;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Analytics;

/// <summary>Reads single members of a tracker's stored JSON text. A missing or unreadable member is null.</summary>
internal readonly struct StoredJson
{
    private readonly JsonElement root;

    public StoredJson(string json)
    {
        try { root = JsonElement.Parse(JsonText.Checked(json)); }
        catch (JsonException) { root = default; }
    }

    public string? Text(string name) => Member(name, JsonValueKind.String)?.GetString();
    public ulong? Count(string name) => Member(name, JsonValueKind.Number) is { } member ? CountOf(member) : null;

    public TimeSpan? Seconds(string name)
    {
        var seconds = Member(name, JsonValueKind.Number)?.GetDouble();
        // TimeSpan cannot hold every number. The limit of 136 years is longer than any real duration.
        return seconds is >= 0 and < uint.MaxValue ? TimeSpan.FromSeconds(seconds.Value) : null;
    }

    public DateTime? Date(string name)
    {
        if (Member(name, JsonValueKind.Number) is not { } member || !member.TryGetInt64(out var binary)) return null;
        try { return DateTime.FromBinary(binary); }
        catch (ArgumentException) { return null; }
    }

    /// <summary>Returns the counts by name. An unreadable count means that the text is damaged, so the result is then empty.</summary>
    public Dictionary<string, ulong> Counts(string name)
    {
        Dictionary<string, ulong> counts = [];
        if (Member(name, JsonValueKind.Object) is not { } map) return counts;
        foreach (var entry in map.EnumerateObject())
        {
            if (CountOf(entry.Value) is not { } count) return [];
            counts[entry.Name] = count;
        }
        return counts;
    }

    private JsonElement? Member(string name, JsonValueKind kind) =>
        root.ValueKind == JsonValueKind.Object && root.TryGetProperty(name, out var member) && member.ValueKind == kind ? member : null;

    private static ulong? CountOf(JsonElement value)
    {
        if (value.ValueKind != JsonValueKind.Number) return null;
        // A count that is written as 3.0 is valid too.
        var number = value.GetDouble();
        return number >= 0 ? (ulong)number : null;
    }
}
