using Kelvo.Engine;
using static Kelvo.ToolKit.Content.LSSettings;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Chooses the letter that the child has to find. In a teaching scene, that is a letter that the child has not learned yet, from the first
/// group with such letters. Otherwise the child practises a letter that it has learned.
/// </summary>
internal sealed class TrueLetterChoice(LSSettings settings, LetterRequest request)
{
    private readonly string scene = Scenes.Active?.Name ?? "";
    private string candidates = "";

    /// <summary>Returns a letter, or an empty text when no letter fits.</summary>
    public string Choose(IEnumerable<string> newestFirst)
    {
        if (LetterRequest.Groups(settings) is not { } groups) return "";
        candidates = string.Concat(groups.Select(group => group.chars));
        TraceCandidates("Добавление всех символов языка из всех методических групп");
        DropRecent(newestFirst);
        DropFoodExceptions();
        DropLettersOnScreen();

        var rated = settings.CurrentRatings.Where(letter => candidates.Contains(letter.chr)).ToArray();
        var learned = Array.FindAll(rated, letter => letter.rating > settings.learnedCharRating);
        var unlearned = Letters(rated.Except(learned));
        settings.Trace($"Фильтр букв по рейтингу : zeroRatingChars : {unlearned}");
        settings.Trace($"Фильтр букв по рейтингу : nonZeroRatingChars : {Letters(learned)}");
        var taught = TypeOfScene() == SceneType.Teaching ? Teach(groups, unlearned) : null;
        return taught ?? Repeat(learned);
    }

    private void DropRecent(IEnumerable<string> newestFirst)
    {
        foreach (var letter in newestFirst.Take(request.dontReturnLastUsedTrueCharsCount))
        {
            Drop(letter);
            TraceCandidates($"Убрана повторяющаяся буква : {letter}");
        }
    }

    private void DropFoodExceptions()
    {
        foreach (var food in settings.sceneFoodExceptions.GetValueOrDefault(scene) ?? [])
        {
            var letter = Array.Find(LSController.FoodCollection.Letters, row => row.FoodName == food.ToString());
            Drop(letter?.LetterName);
        }
        TraceCandidates("Поиск исключений для текущей сцены");
    }

    private void DropLettersOnScreen()
    {
        if (request.charsAlredyAtScene == null) return;
        var shown = request.charsAlredyAtScene.OfType<string>().Where(letter => letter != "").ToArray();
        foreach (var letter in shown) Drop(letter);
        TraceCandidates("Убираем оставшиеся буквы на сцене из правильных");
        // If one letter of a bad word is on the screen, no other letter of this word may join it.
        foreach (var word in request.BadWords(settings).Where(word => shown.Any(word.Contains)))
            candidates = string.Concat(candidates.Where(letter => !word.Contains(letter)));
        TraceCandidates("Фильтр матов по оставшимся буквам на сцене");
    }

    /// <summary>A scene that is not in the list counts as a teaching scene.</summary>
    private SceneType TypeOfScene()
    {
        if (!settings.sceneTypes.TryGetValue(scene, out var type))
            LearningLog.Say("Не удалось определить тип сцены. Сцена не найдена в списке сцен!");
        settings.Trace($"Получаем тип сцены : currentSceneType : {type}");
        return type;
    }

    private string? Teach(LangGroup[] groups, string unlearned)
    {
        var leftInGroups = groups.Select(group => string.Concat(group.chars.Where(unlearned.Contains)));
        var choices = leftInGroups.FirstOrDefault(letters => letters != "", "");
        settings.Trace($"Формируем алфавит из букв с нулевым рейтингом с учётом методических групп : trueLangGroup : {choices}");
        return choices == "" ? null : choices[Rng.Range(0, choices.Length)].ToString();
    }

    private string Repeat(CharRating[] learned)
    {
        settings.Trace(
            $"Формируем алфавит из букв с ненулевым рейтингом без учёта методических групп : trueLangGroup : {Letters(learned)}");
        if (learned.Length == 0)
        {
            LearningLog.Say("Не можем найти подходящую правильную букву!");
            return "";
        }

        // A letter with a low rating comes more often than a letter with a high rating. But wrong answers can make ratings and their sum
        // negative. All letters then come equally often.
        var sum = settings.CurrentRatings.Sum(letter => letter.rating);
        var even = sum <= 0 || learned.Any(letter => letter.rating <= 0);

        // Each letter gets some tickets in a raffle. For example, if the ratings of all letters have the sum 60, a letter with the rating
        // 12 gets 50 tickets, and a letter with the rating 15 gets 40 tickets.
        var tickets = Array.ConvertAll(learned, letter => even ? 1 : MathF.Ceiling(sum * 10 / letter.rating));
        var drawn = Rng.Value * tickets.Sum();
        for (var i = 0; i < learned.Length; i++)
        {
            drawn -= tickets[i];
            if (drawn < 0) return learned[i].chr;
        }
        return learned[^1].chr;
    }

    private void Drop(string? letter)
    {
        if (!string.IsNullOrEmpty(letter)) candidates = candidates.Replace(letter, "");
    }

    private void TraceCandidates(string step) => settings.Trace($"{step} : _trueChar : {candidates}");

    private static string Letters(IEnumerable<CharRating> ratings) => string.Concat(ratings.Select(letter => letter.chr));
}
