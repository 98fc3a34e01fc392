using System.Collections;
using System.Globalization;

namespace Kelvo.Engine;

/// <summary>
/// Calculates with numbers and vectors of any kind as three doubles. A plain number becomes three equal doubles. The fourth part of a
/// vector or colour is left out.
/// </summary>
internal static class Arithmetic
{
    public static (double x, double y, double z) Read(object? value) => value switch
    {
        Vector2 v => (v.x, v.y, 0),
        Vector3 v => (v.x, v.y, v.z),
        Vector4 v => (v.x, v.y, v.z),
        Color c => (c.r, c.g, c.b),
        // A file writes a vector as a list.
        IList => Read(Values.Convert(value, typeof(Vector3))),
        _ => Number(value) is { } n ? (n, n, n) : default,
    };

    public static (double, double, double) Each((double x, double y, double z) a, (double x, double y, double z) b,
        Func<double, double, double> operation) =>
        (operation(a.x, b.x), operation(a.y, b.y), operation(a.z, b.z));

    /// <summary>
    /// Turns three doubles into a vector or colour when all parts are wanted and the kind can hold them. Otherwise the result is the single
    /// number that the part names.
    /// </summary>
    public static object? Write((double x, double y, double z) value, VectorPart part, Type kind)
    {
        // A variable can hold these three kinds, but no Vector4.
        if (part == VectorPart.All && kind == typeof(Vector2)) return new Vector2((float)value.x, (float)value.y);
        if (part == VectorPart.All && kind == typeof(Vector3)) return new Vector3((float)value.x, (float)value.y, (float)value.z);
        if (part == VectorPart.All && kind == typeof(Color)) return new Color((float)value.x, (float)value.y, (float)value.z);
        // For a single number, "All" means x.
        var one = part switch
        {
            VectorPart.Y => value.y,
            VectorPart.Z => value.z,
            VectorPart.Length => Math.Sqrt(value.x * value.x + value.y * value.y + value.z * value.z),
            _ => value.x,
        };
        if (kind == typeof(int)) return WholePart(one);
        return (float)one;
    }

    /// <summary>
    /// A float is seldom exact, so 0.7 times 10 gives 6.9999999. As a float this is 7, and an integer variable must not get a 6.
    /// </summary>
    private static int WholePart(double number)
    {
        const int LargestExactFloat = 1 << 24;
        return Math.Abs(number) < LargestExactFloat ? (int)(float)number : (int)number;
    }

    /// <summary>
    /// Returns 0 for equal values, and otherwise a number below or above 0 that tells their order. Returns null for different values
    /// without an order, such as two objects.
    /// </summary>
    public static int? Compare(object? a, object? b, float tolerance)
    {
        if (Number(a) is { } x && Number(b) is { } y) return Math.Abs(x - y) <= tolerance ? 0 : x.CompareTo(y);
        if (a is string || b is string) return Math.Sign(string.CompareOrdinal(Variable.TextOf(a), Variable.TextOf(b)));
        return Same(a, b) ? 0 : null;
    }

    /// <summary>Vectors and colours are compared with ==, which accepts small differences, unlike Equals.</summary>
    private static bool Same(object? a, object? b) => (a, b) switch
    {
        (EngineObject or null, EngineObject or null) => ReferenceEquals(Living(a), Living(b)),
        (Vector3 v, Vector3 w) => v == w,
        (Vector2 v, Vector2 w) => v == w,
        (Color v, Color w) => v == w,
        _ => Equals(a, b),
    };

    /// <summary>Returns null for a destroyed object, so that it equals a missing object.</summary>
    private static object? Living(object? thing) => thing is EngineObject { Alive: false } ? null : thing;

    private static double? Number(object? value) => value switch
    {
        int i => i,
        float f => f,
        double d => d,
        string text when double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var d) => d,
        _ => null,
    };
}
