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

        /// <summary>Sets the member at the end of the path. If the value is null, the member stays as it is.</summary>
        public void SetValue(object? value)
        {
            if (m_Target) SetValueRecursive(value, m_Target, m_FieldPath);
        }

        /// <summary>
        /// Returns what must be stored in place of the owner, or null if the owner can stay. With the path "LocalPosition.y", y is set in a
        /// copy of the position, because the position is a struct. The copy is then stored as the new LocalPosition.
        /// </summary>
        private static object? SetValueRecursive(object? value, object? owner, string path)
        {
            // At the end of the path, the owner is the member itself.
            if (path == "") return value;
            var (member, store, rest) = ReadMember(owner, path);
            var newMember = SetValueRecursive(value, member, rest);
            // If the member can stay, its owner can stay too.
            if (newMember == null) return null;
            store(newMember);
            var isCopy = owner is ValueType;
            return isCopy ? owner : null;
        }

        /// <summary>Reads the first member of the path. Calling <c>store</c> gives this member a new value.</summary>
        private static (object? member, Action<object> store, string rest) ReadMember(object? owner, string path)
        {
            var (name, rest) = Cut(path);
            if (owner?.GetType().GetField(name) is { } field)
                return (field.GetValue(owner), changed => SetField(field, owner, changed), rest);
            if (owner?.GetType().GetProperty(name) is not { } property)
                throw new InvalidOperationException($"Member '{name}' on target {owner} is neither a field nor property");
            object[] index = [];
            var (first, after) = Cut(rest);
            if (property.GetIndexParameters().Length == 1 && int.TryParse(first, out var number))
            {
                index = [number];
                rest = after;
            }
            return (property.GetValue(owner, index), changed => SetProperty(property, owner, changed, index), rest);
        }

        private static void SetField(FieldInfo field, object owner, object value)
        {
            // The warning names only structs, but it is given for the read-only fields of classes too.
            if (field.IsInitOnly)
                EngineConsole.Warning("You probably shouldn't set a field on a readonly struct even though it works (sometimes)");
            field.SetValue(owner, value);
        }

        private static void SetProperty(PropertyInfo property, object owner, object value, object[] index)
        {
            if (!property.CanWrite) throw new InvalidOperationException($"Property '{property.Name}' on target {owner} is readonly");
            property.SetValue(owner, value, index);
        }

        private static (string first, string rest) Cut(string path)
        {
            var parts = path.Split('.', 2);
            return (parts[0], parts.ElementAtOrDefault(1) ?? "");
        }
    }
}
