namespace Kelvo.Engine;

/// <summary>How values of a type are written in files. Owners of a type register its notation here; plain types and records need none.</summary>
public static class ValueReaders
{
    private static readonly List<(Func<Type, bool> fits, Func<YamlNode, Type, AuthoredReader, object?> read)> Readers = [];

    /// <summary>Throws <see cref="YamlNode.Error"/> for what does not fit.</summary>
    public static void Register<T>(Func<YamlNode, AuthoredReader, T?> read) => Register(t => t == typeof(T), (node, _, reader) => read(node, reader));

    /// <summary>For families of types.</summary>
    public static void Register(Func<Type, bool> fits, Func<YamlNode, Type, AuthoredReader, object?> read)
    {
        lock (Readers) Readers.Add((fits, read));
    }

    internal static Func<YamlNode, Type, AuthoredReader, object?>? For(Type type)
    {
        lock (Readers)
            foreach (var (fits, read) in Readers)
                if (fits(type)) return read;
        return null;
    }
}
