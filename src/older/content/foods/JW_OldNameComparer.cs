using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// A food's template name in the older editions, and its colour tag. The name is empty for a food that the older editions do not have.
/// <see cref="nameJD2"/> is given only where the second edition has another name than the first.
/// </summary>
public readonly record struct TagName(string name, string tag, string nameJD2 = "")
{
    public string nameJD2 { get; } = nameJD2 == "" ? name : nameJD2;

    public string NameIn(bool jd1) => jd1 ? name : nameJD2;
}

/// <summary>Translates between today's food ids and the template names of the older editions.</summary>
public static class JW_OldNameComparer
{
    private static readonly ILog log = LogFactory.Create(typeof(JW_OldNameComparer));

    /// <summary>The order matters: the first entry that matches wins.</summary>
    public static readonly OrderedDictionary<string, TagName> dict = new()
    {
        ["BANANA"] = new("BANAN_PERS_CONTROL", "YEL"),
        ["APPLE_YELLOW"] = new("", "YEL"),
        ["MELON"] = new("MELON_PERS_CONTROL", "YEL"),
        ["CORN_YELLOW"] = new("KORN_PERS_CONTROL", "YEL"),
        ["LEMON"] = new("LEMON_PERS_CONTROL", "YEL"),
        ["PEAR"] = new("PEAR_PERS_CONTROL", "YEL"),
        ["EGGPLANT_PURPLE"] = new("SINIY_PERS_CONTROL", "VIO", "SINIJ_PERS_CONTROL"),
        ["CABBAGE_PURPLE"] = new("CABBAGE_PURPLE_PERS_CONTROL", "VIO"),
        ["GRAPES_PURPLE"] = new("", "VIO"),
        ["BLACKBERRY_PURPLE"] = new("BLACKBERRY_PERS_CONTROL", "VIO"),
        ["WATERMELON"] = new("ARBUZ_PERS_CONTROL", "GRE"),
        ["CUCUMBER"] = new("OGUREC_PERS_CONTROL", "GRE"),
        ["CABBAGE_GREEN"] = new("CABBAGE_PERS_CONTROL", "GRE"),
        ["BROKKOLI"] = new("BROKKOLI_PERS_CONTROL", "GRE"),
        ["MAFIN"] = new("MAFIN_PERS_CONTROL", "BRO"),
        ["COCONUT"] = new("COCONUT_PERS_CONTROL", "BRO"),
        ["CHOCOLATE"] = new("CHOCOLATE_PERS_CONTROL", "BRO"),
        ["MUSHROOM_BROWN"] = new("", "BRO"),
        ["POTATO"] = new("POTATO_PERS_CONTROL", "BRO"),
        ["PLUM_BLUE"] = new("PLUM_PERS_CONTROL", "BLU"),
        ["JELLY_BLUE"] = new("JELLY_PERS_CONTROL", "BLU"),
        ["BLUEBERRY"] = new("BLUEBERRY_PERS_CONTROL", "BLU"),
        ["LOLLIPOP"] = new("", "BLU"),
        ["GRAPES_BLUE"] = new("", "BLU"),
        ["STRAWBERRY"] = new("KLUBNIKA_PERS_CONTROL", "RED"),
        ["TOMATO"] = new("", "RED"),
        ["CHILIPEPPER"] = new("PERCHIK_PERS_CONTROL", "RED"),
        ["POMEGRANATE"] = new("POMEGRANATE_PERS_CONTROL", "RED"),
        ["PUMPKIN"] = new("TUKVA_PERS_CONTROL", "ORA"),
        ["BELLPEPPER"] = new("PEPPER_PERS_CONTROL", "ORA"),
        ["ONION"] = new("ONION_PERS_CONTROL", "ORA"),
        ["CARROT"] = new("CARROT_PERS_CONTROL", "ORA"),
        ["ORANGE"] = new("ORANGE_PERS_CONTROL", "ORA"),
        ["MUSHROOM_WHITE"] = new("SHAMPINYON_PERS_CONTROL", "WHI", "SHAMPINJON_PERS_CONTROL"),
        ["EGG"] = new("EGG_PERS_CONTROL", "WHI"),
        ["GARLIC"] = new("GARLIC_PERS_CONTROL", "WHI"),
        ["CAULIFLOWER"] = new("", "WHI"),
        ["EGGPLANT_WHITE"] = new("SINIY_PERS_CONTROL", "WHI", "SINIJ_PERS_CONTROL"),
        ["BLACKBERRY_BLACK"] = new("", "BLA"),
        ["CORN_BLACK"] = new("", "BLA"),
        ["MULBERRY"] = new("", "BLA"),
        ["RADISH_BLACK"] = new("", "BLA"),
        ["GRAPES_PINK"] = new("", "PINK"),
        ["ICECREAM_PINK"] = new("ICECREAM_PERS_CONTROL", "PINK"),
        ["JELLY_PINK"] = new("", "PINK"),
        ["RASPBERRY"] = new("", "PINK"),
        ["RADISH_PINK"] = new("", "PINK"),
    };

    /// <summary>Finds the first food whose id contains the name. For an unknown name an error is logged, and the texts are empty.</summary>
    public static string ConvertToOld(string name, bool jd1, out string tag)
    {
        // "EGG" has to be the whole id, because the first id that contains "EGG" is EGGPLANT_PURPLE.
        var id = name == "EGG" ? name : dict.Keys.FirstOrDefault(key => key.Contains(name, StringComparison.Ordinal));
        if (id == null) log.Error(name);
        var entry = id == null ? new TagName("", "") : dict[id];
        tag = entry.tag;
        return entry.NameIn(jd1);
    }

    /// <summary>
    /// Finds the name that exactly this food had in an edition. The name is empty for a food that the edition did not have. No error is
    /// logged, because many foods are newer than the old editions.
    /// </summary>
    public static string NameInEdition(string id, bool jd1) => dict.TryGetValue(id, out var entry) ? entry.NameIn(jd1) : "";

    /// <summary>
    /// Gives a food its name in an edition and, if wanted, its colour tag. A food that the edition did not have keeps its own name.
    /// </summary>
    public static void GiveOldName(SceneObject food, string id, bool jd1, bool setTag)
    {
        var name = NameInEdition(id, jd1);
        if (name != "") food.Name = name;
        if (setTag && dict.TryGetValue(id, out var entry)) food.Tag = entry.tag;
    }

    /// <summary>
    /// Finds a food's id. The name is the old template name without "_PERS_CONTROL", so "BANAN" gives BANANA. An unknown name is returned
    /// unchanged. "CABBAGE" gives CABBAGE_PURPLE, for old scenes.
    /// </summary>
    public static string ConvertToNew(string name) =>
        dict.FirstOrDefault(entry => entry.Value.name.Contains($"{name}_") || entry.Value.nameJD2.Contains($"{name}_")).Key ?? name;
}
