namespace Kelvo.Engine;

/// <summary>Reads values of one authored file into objects.</summary>
public sealed class AuthoredReader
{
    /// <summary>Sets the fields that a map names. Each one that does not fit is an error in the console; the others are set.</summary>
    public void Fill(object target, YamlNode map)
    {
        var type = AuthoredType.Of(target.GetType());
        foreach (var (key, value) in map.Entries)
        {
            try
            {
                var field = type.Find(key.Text!) ?? throw key.Error($"{target.GetType().Name} has no field \"{key.Text}\"");
                field.Set(target, Read(value, field.Type));
            }
            catch (AuthoringException e) { EngineConsole.Error(e.Message); }
        }
    }

    public T? Read<T>(YamlNode node) => (T?)Read(node, typeof(T));

    /// <summary>Throws an <see cref="AuthoringException"/> when the text does not fit the type.</summary>
    public object? Read(YamlNode node, Type type)
    {
        if (ValueReaders.For(type) is { } own) return own(node, type, this);
        if (type == typeof(string)) return node.Text;
        if (type.IsEnum && Enum.TryParse(type, node.Text, ignoreCase: true, out var named)) return named;
        if (type.IsPrimitive) return Convert.ChangeType(node.Text, type, System.Globalization.CultureInfo.InvariantCulture);
        throw node.Error($"{type.Name} cannot be written as \"{node}\"");
    }
}
