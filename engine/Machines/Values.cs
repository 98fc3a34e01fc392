using System.Collections;
using System.Globalization;

namespace Kelvo.Engine;

/// <summary>Converts values from one kind to another.</summary>
internal static class Values
{
    /// <summary>Returns the value that an unset variable of a kind has: 0, false, an empty text or null.</summary>
    public static object? Zero(Type kind)
    {
        if (kind == typeof(string)) return "";
        if (kind == typeof(Quaternion)) return Quaternion.Identity;
        return kind.IsValueType ? Activator.CreateInstance(kind) : null;
    }

    /// <summary>For a value that cannot be converted, the <see cref="Zero"/> of the kind is returned.</summary>
    public static object? Convert(object? value, Type kind)
    {
        if (value == null) return Zero(kind);
        if (kind.IsInstanceOfType(value)) return value;
        if (kind == typeof(string)) return Variable.TextOf(value);
        if (kind.IsEnum && value is string name) return Enum.TryParse(kind, name, ignoreCase: true, out var member) ? member : Zero(kind);
        if (kind.IsEnum) return Enum.ToObject(kind, Convert(value, typeof(int))!);
        return value switch
        {
            Vector2 v when kind == typeof(Vector3) => (Vector3)v,
            IList { Count: 2 or 3 } parts when kind == typeof(Vector3) || kind == typeof(Vector2) =>
                Convert(new Vector3(Part(parts, 0), Part(parts, 1), Part(parts, 2)), kind),
            Vector3 v when kind == typeof(Vector2) => (Vector2)v,
            // A material stores a number in the x of a vector.
            Vector4 v when kind == typeof(float) => v.x,
            Component c when kind == typeof(SceneObject) => c.SceneObject,
            SceneObject o when kind.IsAssignableTo(typeof(Component)) => o.GetComponent(kind),
            // Numbers are cut off at the point, while ChangeType would round them.
            float f when kind == typeof(int) => (int)f,
            double d when kind == typeof(int) => (int)d,
            string text when kind == typeof(float) =>
                float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var f) ? f : 0f,
            string text when kind == typeof(int) => int.TryParse(text, CultureInfo.InvariantCulture, out var i) ? i : 0,
            string text when kind == typeof(Color) => Color.TryParse(text, out var color) ? color : Zero(kind),
            string text when kind == typeof(bool) => bool.TryParse(text, out var b) && b,
            IConvertible simple when kind.IsPrimitive => ChangedOrZero(simple, kind),
            _ => Zero(kind),
        };
    }

    /// <summary>
    /// Returns the value for a comparison with another value. A file writes a vector as a list, a colour as a text, and often a float or a
    /// text of digits as a whole number, so these are converted first.
    /// </summary>
    public static object? Like(object? value, object? other)
    {
        var isWrittenOtherwise = (value, other) is (IList, Vector2 or Vector3) or (string, Color) or (int, float) or (int or float, string);
        return isWrittenOtherwise ? Convert(value, other!.GetType()) : value;
    }

    private static object? ChangedOrZero(IConvertible value, Type kind)
    {
        try { return System.Convert.ChangeType(value, kind, CultureInfo.InvariantCulture); }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException) { return Zero(kind); }
    }

    private static float Part(IList parts, int index) => index < parts.Count ? (float)Convert(parts[index], typeof(float))! : 0;
}
