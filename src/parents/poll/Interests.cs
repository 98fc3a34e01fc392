namespace JollyDishes;

/// <summary>What the poll knows of the child's interests.</summary>
public static class Interests
{
    /// <summary>The categories, the most interesting first: those that were picked, then the others. Empty before the poll.</summary>
    public static List<string> Ranked(List<string> categories)
    {
        var ring = PlayerPrefs.GetString(ZX_PollPrefsKeys.CategoriesOrderBasedOnInterests).Split('_');
        // An empty text is one piece too.
        if (ring.Length < 2) return [];
        // In the ring every second pick stands at the end, so the picks are read on their own. Blanks stand for their underscores.
        var picks = PlayerPrefs.GetString(ZX_PollPrefsKeys.SelectedInterestsForAnalytics).Replace(' ', '_').Split(',');
        var rest = ring.Select(number => int.TryParse(number, out var place) ? categories.ElementAtOrDefault(place - 1) : null);
        return [.. picks.Intersect(categories).Union(rest.OfType<string>())];
    }
}
