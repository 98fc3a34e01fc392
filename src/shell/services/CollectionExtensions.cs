/*
 * Offers string.Join as an extension: 1 and 2 with "/" give "1/2".
 */
namespace Kelvo.ToolKit.Shell;

public static class CollectionExtensions
{
    public static string Separated<T>(this IEnumerable<T> items, string separator) => string.Join(separator, items);
}
