namespace Kelvo.ToolKit.Remote;

/// <summary>The parameters behind the "?" of an address, in the order in which they were added.</summary>
public sealed class QueryParams
{
    private readonly OrderedDictionary<string, string> parameters = [];

    public void AddParam(string key, string value) => parameters.Add(key, value);

    public override string ToString() => UrlHelper.Query(parameters);
}

public static class UrlHelper
{
    public static string BuildQuery(string baseUrl, IReadOnlyDictionary<string, string>? queryParams, params string[] paths) =>
        BuildQuery(baseUrl, Query(queryParams ?? new Dictionary<string, string>()), paths);

    /// <summary>
    /// Escapes the paths and joins them without adding slashes between them. Returns an empty text if a path contains "." or "..", because
    /// such a path could lead out of the base address.
    /// </summary>
    public static string BuildQuery(string baseUrl, string queryString, params string[] paths)
    {
        if (paths.Any(path => path.Split('/', '\\').Any(segment => segment is ".." or "."))) return "";
        var folder = baseUrl.EndsWith('/') ? baseUrl : baseUrl + "/";
        return folder + string.Concat(paths.Select(Escape)) + queryString;
    }

    internal static string Query(IEnumerable<KeyValuePair<string, string>> pairs)
    {
        var text = string.Join('&', pairs.Select(pair => $"{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value)}"));
        return text == "" ? "" : "?" + text;
    }

    private static string Escape(string path) => string.Join('/', path.Split('/').Select(Uri.EscapeDataString));
}
