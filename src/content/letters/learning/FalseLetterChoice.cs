using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Chooses the wrong letters to show beside the true one, leaving out the beginnings of rude words that hold it.</summary>
internal sealed class FalseLetterChoice(LSSettings settings, LetterRequest request, string trueChar)
{
    private const int Attempts = 15;

    private readonly List<string> pool = [];
    private readonly int wanted = request.falseCharsCountRequested;

    /// <summary>In teaching order; null, with a message, when there are not enough.</summary>
    public string[]? Choose()
    {
        if (wanted == 0) return [];
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            if (AddAlphabet() is { } fault) return Fail(fault);
            if (pool.Count == 0) return Fail($"Cannot find any of false chars for {settings.currentLang}");
            pool.RemoveAll(letter => letter == trueChar);
            if (pool.Count < wanted) continue;
            while (wanted > 0 && pool.Count > wanted) pool.Remove(Rng.Pick(pool));
            return [.. pool];
        }
        return Fail("Не удаётся найти указанное количество неправильных букв с текущими настройками!\nУменьшите falseCharsCountRequested");
    }

    /// <summary>Gives the reason when the request cannot be met.</summary>
    private string? AddAlphabet()
    {
        if (LetterRequest.Groups(settings) is not { } groups) return null;
        pool.AddRange(groups.SelectMany(group => group.chars).Select(char.ToString));
        TracePool("Добавление символов языка из методических групп");
        if (pool.Count <= wanted)
            return $"falseCharsCountRequested превышает количество букв в методических группах языка {settings.currentLang}";

        foreach (var word in request.BadWords(settings))
        {
            if (trueChar == "") return "Не получено ни одной правильной буквы с текущими параметрами!";
            if (!word.Contains(trueChar)) continue;
            foreach (var letter in word[..(word.Length / 2)]) pool.Remove(letter.ToString());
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
