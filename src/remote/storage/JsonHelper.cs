using System.Text.Json;
using System.Text.RegularExpressions;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

public static partial class JsonHelper
{
    /// <summary>Reads a text that contains only a list. Returns null if the text is malformed.</summary>
    public static T[]? FromJsonArray<T>(string json)
    {
        try { return RecordJson.Read<T[]>(json); }
        catch (JsonException) { return null; }
    }

    /// <summary>Reads a text with a record that contains a list and its length.</summary>
    public static N? FromJsonNestedArray<T, N>(string json) where N : class, INestedResults<T> => RecordJson.Read<N>(json);

    /// <summary>
    /// Leaves out the members that the table service fills in itself. None of them may be the last member of the record, because only a
    /// member with a comma behind it is left out. An id that is not empty stays, because it tells which record is meant.
    /// </summary>
    public static string ToJsonExcludingSystemProperties(object record) => SystemProperties().Replace(RecordJson.Write(record), "");

    [GeneratedRegex("""
        (
          "id":""
        | "(createdAt|updatedAt)":"[0-9TZ:.-]*"
        | "version":"[A-Z0-9+/=]*"
        | "deleted":(true|false)
        | "ROW_NUMBER":"[0-9]*"
        ),
        """, RegexOptions.IgnoreCase | RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex SystemProperties();
}
