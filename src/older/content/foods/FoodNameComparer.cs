namespace Kelvo.ToolKit.Content;

/// <summary>The older look-up, by exact id.</summary>
public static class FoodNameComparer
{
    // For these foods OldNameCompyer returns no name or no tag, although dict has one.
    private static readonly string[] WithoutName = ["CABBAGE_PURPLE", "ICECREAM_PINK"];

    private static readonly string[] WithoutTag =
        ["ICECREAM_PINK", "CORN_BLACK", "MULBERRY", "RADISH_BLACK", "GRAPES_PINK", "JELLY_PINK", "RASPBERRY", "RADISH_PINK"];

    /// <summary>Returns the food's template name in the second edition, and its colour tag, which may be null.</summary>
    public static string?[] OldNameCompyer(string name)
    {
        if (!JW_OldNameComparer.dict.TryGetValue(name, out var entry)) return ["", null];
        var nameJD2 = WithoutName.Contains(name) ? "" : entry.nameJD2;
        var tag = WithoutTag.Contains(name) ? null : entry.tag;
        return [nameJD2, tag];
    }
}
