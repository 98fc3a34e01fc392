using System.Reflection;

namespace Kelvo.ToolKit.Remote;

/// <summary>Finds the public members of a record by name.</summary>
public static class ReflectionHelper
{
    public static PropertyInfo? GetProperty(object record, string name) => record.GetType().GetProperty(name);
    public static FieldInfo? GetField(object record, string name) => record.GetType().GetField(name);
    public static bool HasProperty(object record, string name) => GetProperty(record, name) != null;
    public static bool HasField(object record, string name) => GetField(record, name) != null;
}
