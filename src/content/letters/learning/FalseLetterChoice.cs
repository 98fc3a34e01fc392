using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Chooses the wrong letters that are shown beside the true letter. First, some letters with which rude words begin are taken out of the
/// alphabet. A game that wants all letters gets all that are left. For any other game, letters are drawn with which no rude word can be
/// spelt, not even together with the letters that are already on the screen.
/// </summary>
internal sealed class FalseLetterChoice(LSSettings settings, LetterRequest request, string trueChar)
{
    private const int Attempts = 15;
    private const string TooFewHarmlessLetters =
        "Не удаётся найти указанное количество неправильных букв с текущими настройками!\nУменьшите falseCharsCountRequested";
    private const string NoTrueLetter = "Не получено ни одной правильной буквы с текущими параметрами!";

    private readonly List<string> pool = [];
    private readonly int wanted = request.falseCharsCountRequested;
    private readonly bool wantsAll = request.falseCharsCountRequested < 0;
    private string[] rudeWords = [];

    /// <summary>Returns the letters in teaching order. When there are not enough, logs a message and returns null.</summary>
    public string[]? Choose()
    {
        if (wanted == 0) return [];
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            // Each attempt adds the whole alphabet to the pool once more. If the alphabet has too few harmless letters, the game therefore
            // gets some of them several times.
            if (AddAlphabet() is { } fault) return Fail(fault);
            if (pool.Count == 0) return Fail($"Cannot find any of false chars for {settings.currentLang}");
            pool.RemoveAll(letter => letter == trueChar);
            if (wantsAll) return [.. pool];
            if (Draw() is { } letters) return letters;
        }
        return Fail(TooFewHarmlessLetters);
    }

    /// <summary>Returns a reason when the request cannot be met, or else null.</summary>
    private string? AddAlphabet()
    {
        // For a language without letters the pool stays empty, and Choose reports the empty pool.
        if (LetterRequest.Groups(settings) is not { } groups) return null;
        pool.AddRange(groups.SelectMany(group => group.chars).Select(char.ToString));
        TracePool("Добавление символов языка из методических групп");
        // The pool still contains the true letter, so it must have more than the wanted number of letters.
        if (pool.Count <= wanted)
            return $"falseCharsCountRequested превышает количество букв в методических группах языка {settings.currentLang}";

        rudeWords = [.. request.BadWords(settings).Where(word => word != "")];
        // An empty true letter would be found in every word below.
        if (rudeWords.Length > 0 && trueChar == "") return NoTrueLetter;
        // The true letter is always shown, so the words with this letter are the easiest to spell.
        foreach (var word in rudeWords.Where(word => word.Contains(trueChar))) RemoveFirstHalf(word);
        TracePool("Фильтр матов по количеству букв, которые могут присутствовать на сцене, с учётом перекрёстных языков");
        return null;
    }

    /// <summary>Removes the letters with which the word begins, so that it is hard to spell.</summary>
    private void RemoveFirstHalf(string word)
    {
        foreach (var letter in word[..(word.Length / 2)]) pool.Remove(letter.ToString());
    }

    /// <summary>Draws letters by chance. Returns null when too few letters are harmless.</summary>
    private string[]? Draw()
    {
        var left = Enumerable.Range(0, pool.Count).ToList();
        var drawn = new List<int>();
        var shown = trueChar + string.Concat(request.charsAlredyAtScene ?? []);
        while (drawn.Count < wanted && left.Count > 0)
        {
            var place = Rng.Pick(left);
            left.Remove(place);
            // The pool still has the letters of some rude words, such as those without the true letter.
            if (CompletesRudeWord(shown, pool[place])) continue;
            drawn.Add(place);
            shown += pool[place];
        }
        return drawn.Count < wanted ? null : [.. drawn.Order().Select(place => pool[place])];
    }

    /// <summary>A word that the shown letters already spell does not count, because no choice can take it away.</summary>
    private bool CompletesRudeWord(string shown, string letter) =>
        rudeWords.Any(word => !CanSpell(shown, word) && CanSpell(shown + letter, word));

    /// <summary>A game may show each letter several times, so the letters "A" and "N" are enough for the word "ANNA".</summary>
    private static bool CanSpell(string letters, string word) => word.All(letters.Contains);

    private void TracePool(string step) => settings.Trace($"{step} : _tempFalseChars : {string.Concat(pool)}");

    private static string[]? Fail(string reason)
    {
        LearningLog.Say(reason);
        return null;
    }
}
