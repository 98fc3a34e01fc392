using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Chooses the wrong letters to show beside the true one, such that no rude word can be spelt with them.</summary>
internal sealed class FalseLetterChoice(LSSettings settings, LetterRequest request, string trueChar)
{
    private const int Attempts = 15;

    private readonly List<string> pool = [];
    private readonly int wanted = request.falseCharsCountRequested;
    private string[] rudeWords = [];

    /// <summary>Gives the letters in teaching order, or null, with a message, when there are not enough.</summary>
    public string[]? Choose()
    {
        if (wanted == 0) return [];
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            // The pool keeps its letters and gets the alphabet once more: doubles of harmless letters may then fill the places for which
            // the attempt before found none.
            if (AddAlphabet() is { } fault) return Fail(fault);
            if (pool.Count == 0) return Fail($"Cannot find any of false chars for {settings.currentLang}");
            pool.RemoveAll(letter => letter == trueChar);
            if (wanted < 0) return [.. pool];
            if (Draw() is { } letters) return letters;
        }
        return Fail("Не удаётся найти указанное количество неправильных букв с текущими настройками!\nУменьшите falseCharsCountRequested");
    }

    /// <summary>Games show letters more than once, so a word counts as spelt when each of its letters is there at all.</summary>
    private string[]? Draw()
    {
        var left = Enumerable.Range(0, pool.Count).ToList();
        var drawn = new List<int>();
        var shown = trueChar;
        while (drawn.Count < wanted && left.Count > 0)
        {
            var place = Rng.Pick(left);
            left.Remove(place);
            var together = shown + pool[place];
            if (rudeWords.Any(word => word.All(together.Contains))) continue;
            drawn.Add(place);
            shown = together;
        }
        return drawn.Count < wanted ? null : [.. drawn.Order().Select(place => pool[place])];
    }

    /// <summary>Gives the reason when the request cannot be met.</summary>
    private string? AddAlphabet()
    {
        if (LetterRequest.Groups(settings) is not { } groups) return null;
        pool.AddRange(groups.SelectMany(group => group.chars).Select(char.ToString));
        TracePool("Добавление символов языка из методических групп");
        if (pool.Count <= wanted)
            return $"falseCharsCountRequested превышает количество букв в методических группах языка {settings.currentLang}";

        rudeWords = [.. request.BadWords(settings).Where(word => word != "")];
        // The true letter is needed only to tell which of the words could be spelt.
        if (rudeWords.Length > 0 && trueChar == "") return "Не получено ни одной правильной буквы с текущими параметрами!";
        foreach (var word in rudeWords)
        {
            if (!word.Contains(trueChar)) continue;
            // Half of the word's letters go at once, which leaves fewer for the draw to refuse.
            var firstHalf = word[..(word.Length / 2)];
            foreach (var letter in firstHalf) pool.Remove(letter.ToString());
        }
        TracePool("Фильтр матов по количеству букв, которые могут присутствовать на сцене, с учётом перекрёстных языков");
        return null;
    }

    private void TracePool(string step) => settings.Trace($"{step} : _tempFalseChars : {string.Concat(pool)}");

    private static string[]? Fail(string reason)
    {
        LearningLog.Say(reason);
        return null;
    }
}
