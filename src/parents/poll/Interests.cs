namespace JollyDishes;

/// <summary>Reads the child's interests from the answers of the poll.</summary>
public static class Interests
{
    /// <summary>Returns the categories that were picked in the poll, and then all others. The list is empty before the poll.</summary>
    public static List<string> Ranked(List<string> categories)
    {
        var numbers = PlayerPrefs.GetString(ZX_PollPrefsKeys.CategoriesOrderBasedOnInterests).Split('_');
        // Before the poll the stored text is empty, and Split returns one empty piece.
        if (numbers.Length < 2) return [];
        var all = numbers.Select(number => int.TryParse(number, out var place) ? categories.ElementAtOrDefault(place - 1) : null);
        // Some picks stand at the end of this list, so the picks are read from a setting of their own. Its names have blanks instead of
        // underscores.
        var picks = PlayerPrefs.GetString(ZX_PollPrefsKeys.SelectedInterestsForAnalytics).Replace(' ', '_').Split(',');
        return [.. picks.Intersect(categories).Union(all.OfType<string>())];
    }
}
