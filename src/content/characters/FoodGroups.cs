namespace Kelvo.ToolKit.Content;

public enum FoodColor { Red, Green, Blue, Yellow, Purple, Orange, Brown, Pink, White, Black }

public enum FoodSize { High, Big, Middle, Little }

/// <summary>Food ids by colour and by size.</summary>
public static class FoodGroups
{
    // Colors stands in the order of FoodColor, and Sizes in the order of FoodSize.
    private static readonly (string tag, string[] foods)[] Colors =
    [
        ("RED", ["STRAWBERRY", "TOMATO", "CHILIPEPPER", "POMEGRANATE", "APPLE", "BEAN", "JAM"]),
        ("GRE",
            [
                "WATERMELON", "CUCUMBER", "CABBAGE_GREEN", "BROKKOLI", "APPLE_GREEN", "GRAPES_GREEN", "DILL", "KIWI", "SORREL", "ZUCCHINI",
                "LETTUCE", "SPINACH", "OLIVE",
            ]),
        ("BLU", ["PLUM_BLUE", "JELLY_BLUE", "BLUEBERRY", "LOLLIPOP", "GRAPES_BLUE"]),
        ("YEL", ["BANANA", "APPLE_YELLOW", "MELON", "CORN_YELLOW", "LEMON", "PEAR", "CHEESE", "HONEY", "QUINCE", "YUZU", "PINEAPPLE"]),
        // VIO stands for violet.
        ("VIO", ["EGGPLANT_PURPLE", "CABBAGE_PURPLE", "GRAPES_PURPLE", "BLACKBERRY_PURPLE", "FIG"]),
        ("ORA", ["PUMPKIN", "BELLPEPPER", "ONION", "CARROT", "ORANGE", "NECTARINE"]),
        // The hedgehog is no mistake: in the Russian alphabet, it stands for the letter "Ё".
        ("BRO", ["MAFIN", "COCONUT", "CHOCOLATE", "MUSHROOM_BROWN", "POTATO", "COOKIE", "CHOCICE", "HAZELNUT", "HEDGEHOG"]),
        ("PINK", ["GRAPES_PINK", "ICECREAM_PINK", "JELLY_PINK", "RASPBERRY", "RADISH_PINK", "DONUT", "MARSHMALLOW", "YOGURT", "HAM"]),
        ("WHI", ["MUSHROOM_WHITE", "EGG", "GARLIC", "CAULIFLOWER", "EGGPLANT_WHITE"]),
        ("BLA", ["BLACKBERRY_BLACK", "CORN_BLACK", "MULBERRY", "RADISH_BLACK"]),
    ];

    // The zigzag is no mistake: in the French alphabet, it stands for the letter "Z".
    private static readonly string[][] Sizes =
    [
        ["CORN_YELLOW", "CORN_BLACK", "EGGPLANT_PURPLE", "EGGPLANT_WHITE", "CUCUMBER", "ICECREAM_PINK", "CHILIPEPPER", "CARROT",
            "CHOCOLATE", "CHOCICE", "DILL", "VANILLA", "ZUCCHINI", "WRAP", "PINEAPPLE"],
        ["WATERMELON", "MELON", "PUMPKIN", "CABBAGE_PURPLE", "CABBAGE_GREEN", "GRAPES_PURPLE", "GRAPES_GREEN", "CAULIFLOWER",
            "BREAD", "HAM", "LETTUCE"],
        [
            "APPLE_YELLOW", "LEMON", "PEAR", "BROKKOLI", "MAFIN", "COCONUT", "POTATO", "JELLY_PINK", "JELLY_BLUE", "TOMATO", "POMEGRANATE",
            "BELLPEPPER", "ONION", "ORANGE", "RADISH_BLACK", "APPLE", "APPLE_GREEN", "CHEESE", "DONUT", "HEDGEHOG", "HONEY", "KIWI",
            "NECTARINE", "QUINCE", "UDON", "YOGURT", "YUZU", "QUICHE", "SPINACH", "TEA", "ZIGZAG", "UPSIDEDOWN",
            "FLOATINGISLAND", "UTENSILS", "JAM",
        ],
        [
            "BLACKBERRY_BLACK", "BLACKBERRY_PURPLE", "PLUM_BLUE", "MUSHROOM_WHITE", "MUSHROOM_BROWN", "BLUEBERRY", "LOLLIPOP",
            "RADISH_PINK", "GARLIC", "EGG", "MULBERRY", "RASPBERRY", "BEAN", "COOKIE", "FIG", "HAZELNUT", "MARSHMALLOW", "SORREL",
            "XCRACKER", "GNOCCHI", "OLIVE",
        ],
    ];

    public static IReadOnlyList<string> Of(FoodColor color) => Colors[(int)color].foods;

    public static IReadOnlyList<string> Of(FoodSize size) => Sizes[(int)size];

    /// <summary>Returns the tag of the food's colour, or "Untagged" for a food that is in no colour group.</summary>
    public static string TagOf(string id)
    {
        foreach (var (tag, foods) in Colors)
            if (foods.Contains(id)) return tag;
        return "Untagged";
    }
}
