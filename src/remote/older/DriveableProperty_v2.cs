using System.Reflection;
using Kelvo.Engine;

namespace JollyDishes;

/// <summary>An authored list of object members that receive remote values.</summary>
public sealed class DriveableProperty_v2
{
    [Authored] private List<FieldWithRemoteSettingsKey_v2> m_Fields = [];

    public List<FieldWithRemoteSettingsKey_v2> fields { get => m_Fields; set => m_Fields = value; }

    public sealed class FieldWithRemoteSettingsKey_v2
    {
        [Authored] private EngineObject? m_Target;
        [Authored] private string m_FieldPath = "", m_RSKeyName = "", m_Type = "";

        public EngineObject? target { get => m_Target; set => m_Target = value; }

        /// <summary>
        /// Member names, joined by dots. A number after the name of an indexed property picks an element. The path comes from authored
        /// files, never from remote values.
        /// </summary>
        public string fieldPath { get => m_FieldPath; set => m_FieldPath = value; }
        public string rsKeyName { get => m_RSKeyName; set => m_RSKeyName = value; }
        public string type { get => m_Type; set => m_Type = value; }

        public void SetValue(object? value)
        {
            if (m_Target) SetValueRecursive(value, m_Target, m_FieldPath);
        }

        /// <summary>
        /// Sets the member at the end of the path, which begins at <paramref name="owner"/>. Returns what must replace the owner in the
        /// place from which it was read: the value if the path ends here, or the changed copy if the owner is a struct. Returns null if
        /// the owner stays, so no member can be set to null.
        /// </summary>
        private static object? SetValueRecursive(object? value, object? owner, string path)
        {
            if (path == "") return value;
            var (name, rest) = Cut(path);
            bool isChanged;
            if (owner?.GetType().GetField(name) is { } field) isChanged = SetField(field, value, owner, rest);
            else if (owner?.GetType().GetProperty(name) is { } property) isChanged = SetProperty(property, value, owner, rest);
            else throw new InvalidOperationException($"Member '{name}' on target {owner} is neither a field nor property");
            return isChanged && owner is ValueType ? owner : null;
        }

        private static bool SetField(FieldInfo field, object? value, object? owner, string rest)
        {
            if (SetValueRecursive(value, field.GetValue(owner), rest) is not { } changed) return false;
            // The text speaks of a struct, but old logs have it for the read-only fields of classes too.
            if (field.IsInitOnly)
                EngineConsole.Warning("You probably shouldn't set a field on a readonly struct even though it works (sometimes)");
            field.SetValue(owner, changed);
            return true;
        }

        private static bool SetProperty(PropertyInfo property, object? value, object? owner, string rest)
        {
            object[] index = [];
            var (first, after) = Cut(rest);
            if (property.GetIndexParameters().Length == 1 && int.TryParse(first, out var number))
            {
                index = [number];
                rest = after;
            }
            if (SetValueRecursive(value, property.GetValue(owner, index), rest) is not { } changed) return false;
            if (!property.CanWrite) throw new InvalidOperationException($"Property '{property.Name}' on target {owner} is readonly");
            property.SetValue(owner, changed, index);
            return true;
        }

        private static (string first, string rest) Cut(string path)
        {
            var parts = path.Split('.', 2);
            return (parts[0], parts.ElementAtOrDefault(1) ?? "");
        }
    }
}
