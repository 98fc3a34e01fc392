using System.Globalization;

namespace Kelvo.Engine;

/// <summary>The shape of values that a file writes as a single text: strings, numbers, bools, enums, dates and the like.</summary>
internal sealed class ScalarShape(Type type, string wanted, Func<string, object?> parse) : Shape
{
    /// <summary>An error message lists at most this many names of an enum.</summary>
    private const int MostNamesInError = 12;
    private static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    public override bool IsPlain => true;
    public override object? Copy(object value, Copier copier) => value;

    public override object? Read(YamlNode node, AuthoredReader reader, object? present)
    {
        if (node.Text is { } text && parse(text) is { } value) return value;
        var written = node.IsEmpty ? "nothing" : $"{node}";
        throw node.Error($"{wanted} is wanted, not {written}");
    }

    public override string ToString() => type.Name;

    public static Shape? TryMake(Type type)
    {
        if (type.IsEnum)
        {
            var names = string.Join(", ", Enum.GetNames(type).Take(MostNamesInError));
            return new ScalarShape(type, $"one of {names}", text => Named(type, text));
        }
        Func<string, object?>? parse = Type.GetTypeCode(type) switch
        {
            TypeCode.String => text => text,
            TypeCode.Boolean => text => text switch { "true" => true, "false" => false, _ => null },
            TypeCode.Char => text => text.Length == 1 ? text[0] : null,
            TypeCode.Single => text => float.TryParse(text, NumberStyles.Float, Invariant, out var n) ? n : null,
            TypeCode.Double => text => double.TryParse(text, NumberStyles.Float, Invariant, out var n) ? n : null,
            TypeCode.Decimal => text => decimal.TryParse(text, NumberStyles.Float, Invariant, out var n) ? n : null,
            TypeCode.DateTime => text => DateTime.TryParse(text, Invariant, DateTimeStyles.RoundtripKind, out var moment) ? moment : null,
            // The codes of all integer types lie between these two.
            >= TypeCode.SByte and <= TypeCode.UInt64 => text => Whole(type, text),
            _ when type == typeof(TimeSpan) => text => TimeSpan.TryParse(text, Invariant, out var span) ? span : null,
            _ when type == typeof(Guid) => text => Guid.TryParse(text, out var id) ? id : null,
            _ => null,
        };
        return parse == null ? null : new ScalarShape(type, Wanted(type), parse);
    }

    private static string Wanted(Type type)
    {
        if (type == typeof(string)) return "a text";
        if (type == typeof(bool)) return "true or false";
        if (type == typeof(char)) return "a single character";
        if (type == typeof(float) || type == typeof(double)) return "a number";
        return type.IsPrimitive ? "a whole number" : $"a {type.Name}";
    }

    private static object? Whole(Type type, string text)
    {
        // A decimal can hold every value of every integer type.
        if (!decimal.TryParse(text, NumberStyles.AllowLeadingSign, Invariant, out var n)) return null;
        try { return Convert.ChangeType(n, type, Invariant); }
        catch (OverflowException) { return null; }
    }

    /// <summary>
    /// An enum value is written by its name, and never by its number. Several flags are separated by commas. "ping-pong" means PingPong.
    /// </summary>
    private static object? Named(Type type, string text)
    {
        if (text.Length == 0 || char.IsAsciiDigit(text[0]) || text[0] is '-' or '+') return null;
        if (Enum.TryParse(type, text, out var exact)) return exact;
        return Enum.TryParse(type, text.Replace("-", ""), ignoreCase: true, out var alike) ? alike : null;
    }
}
