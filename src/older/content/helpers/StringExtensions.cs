/*
 * Tests strings for content, and tells the compiler that a true result rules out null.
 */
using System.Diagnostics.CodeAnalysis;

namespace JollyDishes;

public static class StringExtensions
{
    public static bool NotEmpty([NotNullWhen(true)] this string? text) => !string.IsNullOrEmpty(text);
}
