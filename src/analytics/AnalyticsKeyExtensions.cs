namespace Kelvo.ToolKit.Analytics;

public static class AnalyticsKeyExtensions
{
    /// <summary>
    /// Splits the text of a "vnk" or "app" key into its parts. A text in any other form is a legacy key, and the whole text becomes the
    /// topic.
    /// </summary>
    public static (string? module, string? topic, string? action, string? store) AnalyticsKeyParts(this string text) =>
        text.Split('_', StringSplitOptions.RemoveEmptyEntries) switch
        {
            [("vnk" or "app") and var module, var store, var topic, var action] => (module, topic, action, store),
            [("vnk" or "app") and var module, var topic, var action] => (module, topic, action, null),
            _ => ("legacy", text, null, null),
        };

    public static AnalyticsKey AsAnalyticsKey(this string text) => AnalyticsKey.Create(text.AnalyticsKeyParts());

    /// <summary>Returns the name of a remote value, and the name under which the value is stored on this machine.</summary>
    public static (string remote, string cache) RemoteAndCacheKeys(this AnalyticsKey key, Func<AnalyticsKey, string> toName, string prefix)
    {
        var remote = toName(key);
        return (remote, $"{prefix}_{remote}");
    }

    public static (string remote, string cache) RemoteAndCacheKeysWithStore(this AnalyticsKey key, string prefix) =>
        key.RemoteAndCacheKeys(toName: k => k.ToString(), prefix);

    public static (string remote, string cache) RemoteAndCacheKeysWithoutStore(this AnalyticsKey key, string prefix) =>
        key.RemoteAndCacheKeys(toName: k => k.ToStringWithoutStore(), prefix);

    /// <summary>Returns the elements whose index satisfies the predicate. A key uses this to leave out a part of its name.</summary>
    public static IEnumerable<T> WhereIndex<T>(this IEnumerable<T> items, Func<int, bool> predicate) =>
        items.Where((_, index) => predicate(index));
}
