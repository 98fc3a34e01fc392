/*
 * Adds conditional insertion and emptiness tests to collections; the tests stop at the first
 * element that decides the result.
 */
using System.Diagnostics.CodeAnalysis;

namespace Kelvo.ToolKit.Core;

public static class CollectionsExtensions
{
    /// <summary>Adds the item when the list exists and the condition holds.</summary>
    public static void Add<T>(this IList<T>? self, T config, bool when)
    {
        // The caller has already evaluated the item, even when nothing is added.
        if (when) self?.Add(config);
    }

    public static bool None<T>(this IEnumerable<T> self) => !self.Any();

    public static bool None<T>(this IEnumerable<T> self, Func<T, bool> match) => !self.Any(match);

    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IEnumerable<T>? self) => self == null || !self.Any();
}
