using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

public static class JsonHelper
{
    /// <summary>A text that is nothing but a list.</summary>
    public static T[]? FromJsonArray<T>(string json) => RecordJson.Read<T[]>(json);
}
