using Kelvo.Engine;
using static System.FormattableString;

namespace Kelvo.ToolKit.Content;

/// <summary>The letter learning system: chooses the letters of each turn, and rates them by the child's answers.</summary>
public static class LSController
{
    public const float DEFAULT_trueHitRatingMultiplier = 1, DEFAULT_falseHitRatingMultiplier = 0.1f;

    private static Lesson lesson = new();

    static LSController() => Statics.OnReset(() => lesson = new());

    public static LSSettings lsSettings
    {
        get
        {
            if (!lesson.Settings) lesson.Settings = DataAsset.LoadOrNew<LSSettings>("LSSettings");
            return lesson.Settings;
        }
        set => lesson.Settings = value;
    }

    public static LetterContainer FoodCollection
    {
        get
        {
            lsSettings.Trace($"FoodCollection get : {QX_LoadFoodByLang.foodCollection.Letters.Length}");
            return QX_LoadFoodByLang.foodCollection;
        }
        set => QX_LoadFoodByLang.foodCollection = value;
    }

    /// <summary>All true letters since the start of the game, oldest first.</summary>
    public static List<string> lastUsedTrueChars => lesson.TrueChars;

    public static float currentSceneRating => Omnix_RatingScene.Instance.GetSceneRating();

    /// <summary>Each reading of this property chooses a new letter for the last request. The text is empty when no letter fits.</summary>
    public static string? TrueChar
    {
        get
        {
            // Letters that are newer than the rating file need a rating first.
            lsSettings.RecreateCharsRating();
            var choice = new TrueLetterChoice(lsSettings, lesson.Request);
            lesson.TrueChar = choice.Choose(Enumerable.Reverse(lastUsedTrueChars));
            lastUsedTrueChars.Add(lesson.TrueChar);
            return lesson.TrueChar;
        }
        set => lesson.TrueChar = value;
    }

    /// <summary>
    /// Each reading of this property chooses new letters to go with the true letter, or returns null when there are not enough letters.
    /// Setting the property has no effect, because no letters are stored.
    /// </summary>
    public static string[]? FalseChars
    {
        get => new FalseLetterChoice(lsSettings, lesson.Request, lesson.TrueChar ?? "").Choose();
        set { }
    }

    /// <summary>
    /// If <paramref name="maxCharsOnScreen"/> is 0, any number of letters is allowed. If <paramref name="falseCharsCountRequested"/> is -1,
    /// all false letters are wanted. A multiplier of 0 means its default.
    /// </summary>
    public static ReturnedData RequestChars(
        string?[]? charsAlredyAtScene, int maxCharsOnScreen, int falseCharsCountRequested, float trueHitRatingMultiplier,
        float falseHitRatingMultiplier, int dontReturnLastUsedTrueCharsCount)
    {
        lesson.Request = new(charsAlredyAtScene, maxCharsOnScreen, falseCharsCountRequested, dontReturnLastUsedTrueCharsCount);
        lesson.TrueMultiplier = trueHitRatingMultiplier;
        lesson.FalseMultiplier = falseHitRatingMultiplier;
        if (lsSettings.testMode) FullRequestDebug(lesson.Request);
        var trueChar = TrueChar!;
        var falseChars = FalseChars;
        return new(trueChar, falseChars);
    }

    /// <summary>
    /// In a letter game, chooses letters and does not use them. The code is then already compiled when the game chooses its first letters.
    /// </summary>
    public static void Rehearse()
    {
        if (!lsSettings.sceneTypes.ContainsKey(Scenes.Active?.Name ?? "")) return;
        lsSettings.RecreateCharsRating();
        var request = new LetterRequest([], maxCharsOnScreen: 2, falseCharsCountRequested: 1, dontReturnLastUsedTrueCharsCount: 0);
        var trueChar = new TrueLetterChoice(lsSettings, request).Choose([]);
        new FalseLetterChoice(lsSettings, request, trueChar).Choose();
    }

    /// <summary>Raises the rating of a letter that the child has found. Null or an empty text stands for the last true letter.</summary>
    public static void TrueCharHit(string? letter)
    {
        if (!string.IsNullOrEmpty(letter)) TrueChar = letter;
        var multiplier = lesson.TrueMultiplier != 0 ? lesson.TrueMultiplier : DEFAULT_trueHitRatingMultiplier;
        RateTrueChar(1, multiplier, "Send true char hit to increase it's rating", "trueHitRatingMultiplier");
    }

    /// <summary>
    /// Lowers the rating of the true letter, because the child has chosen a wrong one. The parameter is the true letter, and not the wrong
    /// one. An empty text stands for the last true letter. Unlike in TrueCharHit, null stands for no letter.
    /// </summary>
    public static void FalseCharHit(string? letter)
    {
        if (letter != "") TrueChar = letter;
        var multiplier = lesson.FalseMultiplier != 0 ? lesson.FalseMultiplier : DEFAULT_falseHitRatingMultiplier;
        RateTrueChar(-1, multiplier, "Send false char hit to decrease true char's rating", "falseHitRatingMultiplier");
    }

    public static void SaveCharRating()
    {
        if (RatingFile.Write(lsSettings.charsRating)) lsSettings.Trace("Char rating saved");
    }

    /// <summary>Replaces the ratings of all languages. When the file is missing or damaged, the old ratings stay.</summary>
    public static void LoadCharRating()
    {
        if (!File.Exists(RatingFile.Path)) lsSettings.Trace("Char rating file not found");
        else if (RatingFile.Read() is { } ratings)
        {
            lsSettings.charsRating = new(ratings);
            lsSettings.Trace("Char rating loaded");
        }
    }

    private static void RateTrueChar(int sign, float multiplier, string trace, string multiplierName)
    {
        if (string.IsNullOrEmpty(lesson.TrueChar))
        {
            LearningLog.Say("_trueChar is Empty!");
            return;
        }
        if (!lsSettings.charsRating.ContainsKey(lsSettings.currentLang))
        {
            // Russian for "the rating contains no letters of the current language". Some messages are in Russian, as in older builds.
            LearningLog.Say("Рейтинг не содержит букв текущего языка");
            return;
        }
        var change = currentSceneRating * multiplier;
        foreach (var letter in lsSettings.CurrentRatings.Where(letter => letter.chr == lesson.TrueChar))
        {
            letter.rating += sign * change;
            lsSettings.Trace(Invariant($"{trace} : new item.Rating : {letter.rating} : CURRENT_SCENE_RATING : {currentSceneRating}")
                + Invariant($" : {multiplierName} : {multiplier} : change : {change}"));
        }
    }

    private static void FullRequestDebug(LetterRequest request)
    {
        if (request.charsAlredyAtScene is not { } shown)
        {
            LearningLog.Say("charsAlredyAtScene is NULL");
            return;
        }
        foreach (var letter in shown)
            if (letter == null) LearningLog.Say("item in charsAlredyAtScene is NULL");
        // The Russian words mean "request true and false letters". The message calls maxCharsOnScreen by its older name charsRequested, and
        // falseCharsCountRequested by its older name minCharsCount.
        LearningLog.Say($"Запросить правильные и неправильные буквы : charsAlredyAtScene : {string.Concat(shown)}"
            + $" : charsRequested : {request.maxCharsOnScreen} : minCharsCount : {request.falseCharsCountRequested}"
            + Invariant($" : trueHitRatingMultiplier : {lesson.TrueMultiplier} : falseHitRatingMultiplier : {lesson.FalseMultiplier}")
            + $" : dontReturnLastUsedTrueCharsCount : {request.dontReturnLastUsedTrueCharsCount}");
    }

    public sealed class ReturnedData
    {
        public readonly string trueChar;
        public readonly string[]? falseChars;

        public ReturnedData(string trueChar, string[]? falseChars)
        {
            this.trueChar = trueChar;
            this.falseChars = falseChars;
            lsSettings.Trace($"<color=#00fc00>{trueChar} : {string.Concat(falseChars ?? [])}</color>");
        }
    }

    private sealed class Lesson
    {
        public readonly List<string> TrueChars = [];
        public LSSettings? Settings;
        public LetterRequest Request = LetterRequest.Default;
        public string? TrueChar;
        public float TrueMultiplier, FalseMultiplier;
    }
}
