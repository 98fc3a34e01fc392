using System.Globalization;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

public sealed partial class LSSettings
{
    public enum SceneType { Teaching, Repeating }

    /// <summary>
    /// The foods for <see cref="sceneFoodExceptions"/>, and a few other things such as DOG. The names are compared with those in the letter
    /// table. Old files may store a name as a number, so new names are added at the end.
    /// </summary>
    public enum FoodName
    {
        APPLE_YELLOW, BANANA, BELLPEPPER, BLACKBERRY_BLACK, BLACKBERRY_PURPLE, BLUEBERRY, BROCCOLI, CABBAGE_GREEN, CABBAGE_PURPLE, CARROT,
        CAULIFLOWER, CHILIPEPPER, CHOCOLATE, COCONUT, CORN_BLACK, CORN_YELLOW, CUCUMBER, DOG, EGG, EGGPLANT_PURPLE, EGGPLANT_WHITE, GARLIC,
        GRAPES_BLUE, GRAPES_PINK, GRAPES_PURPLE, ICECREAM_PINK, JELLY_BLUE, JELLY_PINK, LEMON, LOLLIPOP, MAFIN, MELON, MULBERRY,
        MUSHROOM_BROWN, MUSHROOM_WHITE, ONION, ORANGE, PEAR, PLUM_BLUE, POMEGRANATE, POTATO, PUMPKIN, RADISH_BLACK, RASPBERRY, TOMATO,
        WATERMELON, LETTER_X, HAMBURGER_EXPORT,
        APPLE, BEAN, BREAD, CHOCICE, DILL, DONUT, FIG, HAZELNUT, HEDGEHOG, HONEY, KIWI, MARSHMALLOW, NECTARINE, QUINCE, RADISH_PINK, SORREL,
        STRAWBERRY, UDON, VANILLA, XCRACKER, YOGURT, YUZU, ZUCCHINI,
        GNOCCHI, HAM, LETTUCE, OLIVE, QUICHE, SPINACH, TEA, WRAP, ZIGZAG,
        FLOATINGISLAND, PINEAPPLE, UPSIDEDOWN, UTENSILS,
        CHEESE, COOKIE, JAM,
    }

    /// <summary>Letters that are taught together. The given text may have spaces between them.</summary>
    public sealed class LangGroup(string chars)
    {
        public string chars = chars.Replace(" ", "");
    }

    public sealed class CharRating(string chr, float rating)
    {
        public string chr = chr;
        public float rating = rating;

        /// <summary>Writes letter and rating as "A:1.5".</summary>
        public string Serialize() => FormattableString.Invariant($"{chr}:{rating}");

        /// <exception cref="FormatException">The text is no rating.</exception>
        public static CharRating Deserialize(string text) => text.Split(':') is [{ Length: > 0 } letter, var rating, ..]
            ? new(letter, float.Parse(rating, NumberStyles.Float, CultureInfo.InvariantCulture))
            : throw new FormatException($"\"{text}\" is no rating");
    }

    public abstract class Table<TKey, TValue>(IDictionary<TKey, TValue>? source)
        : SerializableDictionaryBase<TKey, TValue>(source ?? new Dictionary<TKey, TValue>()) where TKey : notnull;

    public sealed class SceneTypesDictionary(IDictionary<string, SceneType>? source = null) : Table<string, SceneType>(source);

    public sealed class LangCharGroupsDictionary(IDictionary<VornAppUILang, LangGroup[]>? source = null)
        : Table<VornAppUILang, LangGroup[]>(source);

    public sealed class CharsRatingDictionary(IDictionary<VornAppUILang, CharRating[]>? source = null)
        : Table<VornAppUILang, CharRating[]>(source);

    public sealed class LangsBadWordsIntersectionsDictionary(IDictionary<VornAppUILang, VornAppUILang[]>? source = null)
        : Table<VornAppUILang, VornAppUILang[]>(source);

    public sealed class LangsBadWordsDictionary(IDictionary<VornAppUILang, string[]>? source = null)
        : Table<VornAppUILang, string[]>(source);

    public sealed class SceneFoodExceptionsDictionary(IDictionary<string, FoodName[]>? source = null) : Table<string, FoodName[]>(source);
}
