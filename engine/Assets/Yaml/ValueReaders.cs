using System.Globalization;

namespace Kelvo.Engine;

/// <summary>
/// Reads values of types that have a notation of their own in files. Module initialisers register the readers. Texts, numbers, lists, maps
/// and records need no reader here.
/// </summary>
public static class ValueReaders
{
    private static readonly List<(Func<Type, bool> fits, Func<YamlNode, Type, AuthoredReader, object?> read)> Readers = [];

    static ValueReaders()
    {
        // Vector throws when the list has a wrong length, so the default values are never used.
        Register((n, _) => Vector(n, 2) is [var x, var y] ? new Vector2(x, y) : default);
        Register((n, _) => Vector(n, 2, 3) is [var x, var y, .. var rest] ? new Vector3(x, y, rest.FirstOrDefault()) : default);
        Register((n, _) => Vector(n, 4) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : default);
        Register((n, _) => Vector(n, 4) is [var x, var y, var w, var h] ? new Rect(x, y, w, h) : default);
        Register((n, _) => Vector(n, 3, 4) switch
        {
            [var x, var y, var z] => Quaternion.Euler(new(x, y, z)),
            [var x, var y, var z, var w] => new Quaternion(x, y, z, w),
            _ => default,
        });
        Register((n, r) => n.Items is [var center, var size]
            ? new Bounds(r.Read<Vector3>(center), r.Read<Vector3>(size))
            : throw n.Error("a box is written as [[x, y, z], [width, height, depth]]"));
        Register((n, _) => ReadColor(n));
        Register((n, _) => (Color32)ReadColor(n));
        Register((n, _) => Shader.Find(n.Text ?? "") ?? throw n.Error($"there is no shader \"{n}\""));
    }

    /// <summary>The reader throws a <see cref="YamlNode.Error"/> when the value does not fit the type.</summary>
    public static void Register<T>(Func<YamlNode, AuthoredReader, T?> read) =>
        Register(t => t == typeof(T), (node, _, reader) => read(node, reader));

    /// <summary>Registers one reader for several types.</summary>
    public static void Register(Func<Type, bool> fits, Func<YamlNode, Type, AuthoredReader, object?> read)
    {
        lock (Readers) Readers.Add((fits, read));
    }

    /// <summary>Reads a list of numbers, which must have one of the given lengths.</summary>
    public static float[] Vector(YamlNode node, params ReadOnlySpan<int> lengths)
    {
        if (!node.IsList || !lengths.Contains(node.Items.Count))
            throw node.Error($"{string.Join(" or ", lengths.ToArray())} numbers in brackets are wanted, not {node}");
        return [.. node.Items.Select(Number)];
    }

    public static float Number(YamlNode node) =>
        float.TryParse(node.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var n)
            ? n
            : throw node.Error($"a number is wanted, not {node}");

    internal static Func<YamlNode, Type, AuthoredReader, object?>? For(Type type)
    {
        lock (Readers)
            foreach (var (fits, read) in Readers)
                if (fits(type)) return read;
        return null;
    }

    private static Color ReadColor(YamlNode node) =>
        Color.TryParse(node.Text, out var color)
            ? color
            : throw node.Error($"a colour is written as \"#rrggbb\" or \"#rrggbbaa\" in quotation marks, not {node}");
}
