using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using static Kelvo.ToolKit.Content.LSSettings;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Stores the letter ratings as a dictionary in an old binary format. Such a file names the types of its objects. For safety, reading it
/// never creates objects of these types, but only plain data.
/// </summary>
internal static class RatingFile
{
    private const string Rating = "JollyDishes.LSSettings+CharRating", RatingLibrary = "AJDCommonScripts";
    private const string Language = "Kelvo.ToolKit.Enums.VornAppUILang", LanguageLibrary = "Kelvo.ToolKit.Enums";
    private const string Generic = "System.Collections.Generic.";
    private const string Key = $"[{Language}, {LanguageLibrary}]", Value = $"[{Rating}[], {RatingLibrary}]";
    private const string KeyAndValue = $"[{Key},{Value}]";

    public static string Path => Folders.Persistent + "/LSCharRating.dat";

    /// <summary>When the file cannot be written, logs a warning and returns false.</summary>
    public static bool Write(IReadOnlyDictionary<VornAppUILang, CharRating[]> ratings)
    {
        // A dictionary in the old format has these four members. Only the pairs are read back. The version is the number of changes, which
        // is one for each pair.
        var root = new BinaryObject($"{Generic}Dictionary`2{KeyAndValue}")
        {
            ["Version"] = ratings.Count,
            ["Comparer"] = new BinaryObject($"{Generic}EnumEqualityComparer`1[{Key}]"),
            ["HashSize"] = ratings.Count,
            ["KeyValuePairs"] = ratings.Select(entry => Pair(entry.Key, entry.Value)).ToArray(),
        };
        try { BinaryRecords.Write(Path, root); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Warning($"{Path} cannot be written: {e.Message}");
            return false;
        }
        return true;
    }

    /// <summary>When the file does not hold letter ratings, logs a warning and returns null.</summary>
    public static Dictionary<VornAppUILang, CharRating[]>? Read()
    {
        try { return BinaryRecords.Read(Path) is { } root ? Ratings(root) : null; }
        catch (InvalidDataException e)
        {
            EngineConsole.Warning($"{Path} holds no letter ratings: {e.Message}");
            return null;
        }
    }

    private static BinaryObject Pair(VornAppUILang language, CharRating[] letters) => new($"{Generic}KeyValuePair`2{KeyAndValue}")
    {
        ["key"] = new BinaryObject(Language, LanguageLibrary) { ["value__"] = (int)language },
        ["value"] = letters.Select(l => new BinaryObject(Rating, RatingLibrary) { ["chr"] = l.chr, ["rating"] = l.rating }).ToArray(),
    };

    private static Dictionary<VornAppUILang, CharRating[]> Ratings(object root)
    {
        if (root is not BinaryObject dictionary || !dictionary.TypeName.StartsWith($"{Generic}Dictionary`2", StringComparison.Ordinal))
            throw new InvalidDataException("it is no dictionary");
        var ratings = new Dictionary<VornAppUILang, CharRating[]>();
        foreach (var entry in dictionary.Get<object?[]>("KeyValuePairs") ?? [])
        {
            if (entry is not BinaryObject pair || pair["key"] is not BinaryObject { TypeName: Language } key
                || key["value__"] is not int language || pair["value"] is not object?[] letters)
                throw new InvalidDataException("an entry is not a language with its letters");
            ratings[(VornAppUILang)language] = Array.ConvertAll(letters, Letter);
        }
        return ratings;
    }

    private static CharRating Letter(object? record)
    {
        if (record is BinaryObject { TypeName: Rating } letter && letter["chr"] is string { Length: > 0 } chr
            && letter["rating"] is float rating && float.IsFinite(rating)) return new(chr, rating);
        throw new InvalidDataException("an entry is not a rated letter");
    }
}
