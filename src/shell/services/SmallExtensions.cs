namespace Kelvo.ToolKit.Shell;

public static class CollectionExtensions
{
    public static string Separated<T>(this IEnumerable<T> items, string separator) => string.Join(separator, items);
}

public static class IntExtensions
{
    /// <summary>Only 1 is true, as stored switches have it.</summary>
    public static bool AsBool(this int value) => value == 1;
}
