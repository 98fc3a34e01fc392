namespace Kelvo.ToolKit.Platform.Extensions;

public static class StringExtensions
{
    /// <summary>Makes the first letter small. Old reports expect that a text of a single letter stays as it is.</summary>
    public static string? ToCamelCase(this string? value) =>
        value is { Length: > 1 } ? char.ToLowerInvariant(value[0]) + value[1..] : value;

    /// <summary>Removes the "(Clone)" that a copied object has in its name.</summary>
    public static string ReplaceCloneInValue(this string value) => value.Replace("(Clone)", "");
}
