using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Loads foods from the letter table into a scene. If names are given, the foods with these names are loaded. Otherwise all foods are
/// loaded that are not excluded.
/// </summary>
public sealed class CopyFoodLoader(
    string? applicationLanguage, SceneObject foodEtalon, SceneObject foodParent, string colliderType, bool oldName, bool setTag,
    bool colliderOnHead, bool noFoodDifferentColor, LetterContainer foodCollection, List<Clip> animations, List<string> foodNames,
    List<string> exceptionList, int loadFoodCount, bool randomize, FoodColor[] exceptionFoodByColor, FoodSize[] exceptionFoodBySize,
    List<string> exceptionFoodByName)
{
    private readonly FoodLoadSettings settings = new(
        applicationLanguage, foodEtalon, foodParent, Enum.Parse<FoodCollider>(colliderType), oldName, setTag, colliderOnHead,
        noFoodDifferentColor, foodCollection, animations, foodNames, exceptionList, loadFoodCount);

    public void Initialize()
    {
        // The constructor also gets a table, but only the table of the language is used.
        var table = LetterCollection.GetIt(settings.ApplicationLanguage, randomize);
        var complete = settings with { FoodCollection = table };
        if (complete.FoodNames.Count > 0)
        {
            new LoadFoodByListWithNames(complete).Load();
            return;
        }
        CreateFoodException(complete.ExceptionList);
        new LoadByFoodCount(complete).Load();
    }

    private void CreateFoodException(List<string> list)
    {
        FoodException.SetColorExceptionTo(list, exceptionFoodByColor);
        FoodException.SetSizeExceptionTo(list, exceptionFoodBySize);
        FoodException.SetNameExceptionTo(list, exceptionFoodByName);
        list.RemoveDuplicateElements();
    }
}

public static class LetterCollection
{
    /// <summary>Returns the letter table of a language or, without a language, the table that is meant for all languages.</summary>
    public static LetterContainer GetIt(string? applicationLanguage, bool shuffleLetters)
    {
        // The tables of this edition contain the foods that are listed in FoodException.
        var table = LetterContainer.Shipped(applicationLanguage ?? "", edition: "JD2") ?? new();
        if (shuffleLetters) Rng.Shuffle(table.Letters);
        return table;
    }
}

/// <summary>
/// Appends groups of food ids to a list of exclusions. Some foods have no colour group or no size group. Scenes can exclude them by name.
/// </summary>
public static class FoodException
{
    // The groups have the order of FoodColor.
    private static readonly string[][] ByColor =
    [
        ["STRAWBERRY", "TOMATO", "CHILIPEPPER", "POMEGRANATE"],
        ["WATERMELON", "CUCUMBER", "CABBAGE_GREEN", "BROKKOLI"],
        ["PLUM_BLUE", "JELLY_BLUE", "BLUEBERRY", "LOLLIPOP", "GRAPES_BLUE"],
        ["BANANA", "APPLE_YELLOW", "MELON", "CORN_YELLOW", "LEMON", "PEAR"],
        ["EGGPLANT_PURPLE", "CABBAGE_PURPLE", "GRAPES_PURPLE", "BLACKBERRY_PURPLE"],
        ["PUMPKIN", "BELLPEPPER", "ONION", "CARROT", "ORANGE"],
        ["MAFIN", "COCONUT", "CHOCOLATE", "MUSHROOM_BROWN", "POTATO"],
        ["GRAPES_PINK", "ICECREAM_PINK", "JELLY_PINK", "RASPBERRY", "RADISH_PINK"],
        ["MUSHROOM_WHITE", "EGG", "GARLIC", "CAULIFLOWER", "EGGPLANT_WHITE"],
        ["BLACKBERRY_BLACK", "CORN_BLACK", "MULBERRY", "RADISH_BLACK"],
    ];

    // The groups have the order of FoodSize.
    private static readonly string[][] BySize =
    [
        [
            "CORN_YELLOW", "CORN_BLACK", "EGGPLANT_PURPLE", "EGGPLANT_WHITE", "CUCUMBER", "ICECREAM_PINK", "CHILIPEPPER", "CARROT",
            "CHOCOLATE", "BANANA",
        ],
        ["WATERMELON", "MELON", "PUMPKIN", "CABBAGE_PURPLE", "CABBAGE_GREEN", "GRAPES_PURPLE", "GRAPES_GREEN", "CAULIFLOWER"],
        [
            "APPLE_YELLOW", "LEMON", "PEAR", "BROKKOLI", "MAFIN", "COCONUT", "POTATO", "JELLY_PINK", "JELLY_BLUE", "TOMATO",
            "POMEGRANATE", "BELLPEPPER", "ONION", "ORANGE", "RADISH_BLACK",
        ],
        [
            "BLACKBERRY_BLACK", "BLACKBERRY_PURPLE", "PLUM_BLUE", "MUSHROOM_WHITE", "MUSHROOM_BROWN", "BLUEBERRY", "LOLLIPOP",
            "RADISH_PINK", "GARLIC", "EGG", "MULBERRY", "RASPBERRY",
        ],
    ];

    // A scene may store a number that stands for no colour or no size. Such a number is left out.
    public static void SetColorExceptionTo(List<string> list, params FoodColor[] colors) =>
        list.AddRange(colors.Where(Enum.IsDefined).SelectMany(color => ByColor[(int)color]));

    public static void SetSizeExceptionTo(List<string> list, params FoodSize[] sizes) =>
        list.AddRange(sizes.Where(Enum.IsDefined).SelectMany(size => BySize[(int)size]));

    public static void SetNameExceptionTo(List<string> list, IEnumerable<string> names) => list.AddRange(names);

    public static void SetRedFood(List<string> list) => SetColorExceptionTo(list, FoodColor.Red);
    public static void SetGreenFood(List<string> list) => SetColorExceptionTo(list, FoodColor.Green);
    public static void SetBlueFood(List<string> list) => SetColorExceptionTo(list, FoodColor.Blue);
    public static void SetYellowFood(List<string> list) => SetColorExceptionTo(list, FoodColor.Yellow);
    public static void SetPurple(List<string> list) => SetColorExceptionTo(list, FoodColor.Purple);
    public static void SetOrangeFood(List<string> list) => SetColorExceptionTo(list, FoodColor.Orange);
    public static void SetBrownFood(List<string> list) => SetColorExceptionTo(list, FoodColor.Brown);
    public static void SetPinkFood(List<string> list) => SetColorExceptionTo(list, FoodColor.Pink);
    public static void SetWhiteFood(List<string> list) => SetColorExceptionTo(list, FoodColor.White);
    public static void SetBlackFood(List<string> list) => SetColorExceptionTo(list, FoodColor.Black);
    public static void SetHighFood(List<string> list) => SetSizeExceptionTo(list, FoodSize.High);
    public static void SetBigFood(List<string> list) => SetSizeExceptionTo(list, FoodSize.Big);
    public static void SetMiddleFood(List<string> list) => SetSizeExceptionTo(list, FoodSize.Middle);
    public static void SetLittleFood(List<string> list) => SetSizeExceptionTo(list, FoodSize.Little);
}
