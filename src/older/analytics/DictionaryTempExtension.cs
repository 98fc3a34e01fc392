/*
 * Joins key-value pairs into one line of text, in the order the sequence yields them.
 */
namespace Kelvo.ToolKit.Analytics;

public static class DictionaryTempExtension
{
    /// <summary>Returns a text for debugging, such as "dic:[a:1,b:null]".</summary>
    public static string GetContentString<TKey, TValue>(this IEnumerable<KeyValuePair<TKey, TValue>> map)
    {
        // Invariant formatting keeps 1.5 as "1.5" under every culture.
        var entries = map.Select(entry => FormattableString.Invariant($"{entry.Key}:{(object?)entry.Value ?? "null"}"));
        return $"dic:[{string.Join(',', entries)}]";
    }
}
