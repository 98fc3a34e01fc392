using System.Globalization;
using System.Text.RegularExpressions;

namespace Kelvo.Engine;

/// <summary>
/// Plays the game by itself, one command a line; <c>#</c> begins a comment, names with spaces stand in quotes:
/// <code>
/// wait 1.5            seconds
/// wait Carrot         until the object is there
/// scene MAP           until that scene is open
/// open MAP            goes there
/// hear CARROT         until that sound plays
/// tap Carrot          or a place in pixels from the bottom left: tap 512 384; or in shares of the window: tap 50% 50%
/// drag Carrot Basket  each may be a place
/// key Escape
/// type hello
/// expect Carrot       fails when it is not there
/// expect no Carrot
/// shot FILE.png
/// </code>
/// </summary>
public sealed partial class PlayScript(string text, string file)
{
    private const float Patience = 20;
    private readonly Pointer pointer = new();
    private IEnumerator<int>? steps;

    public bool Done { get; private set; }

    /// <summary>The line that did not come true and why.</summary>
    public string? Failure { get; private set; }

    /// <summary>Call it before every frame.</summary>
    public void NextFrame()
    {
        if (Done) return;
        try { Done = !(steps ??= Run()).MoveNext(); }
        catch (Exception e) when (e is FormatException or IOException or ArgumentException)
        {
            (Failure, Done) = (e.Message, true);
        }
    }

    private IEnumerator<int> Run()
    {
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            var words = Words().Matches(line).Select(m => m.Value.Trim('"')).TakeWhile(w => !w.StartsWith('#')).ToArray();
            if (words.Length == 0) continue;
            foreach (var frame in Do(words[0], words[1..], FormatError)) yield return frame;

            FormatException FormatError(string what) => new($"{file}:{number}: {what}");
        }
    }

    /// <summary>Each step that it yields is a frame.</summary>
    private IEnumerable<int> Do(string command, string[] words, Func<string, FormatException> error)
    {
        switch (command, words.Length)
        {
            case ("wait", 1) when Number(words[0]) is { } seconds: return Frames(seconds);
            case ("wait", 1): return Until(() => Search.Find(words[0]), $"{words[0]} did not appear", error);
            case ("scene", 1): return Until(() => Scenes.Active?.Name == words[0], $"the scene {words[0]} did not open", error);
            case ("open", 1) when Scenes.Load(words[0]) is { } load:
                return Until(() => load.Done, $"the scene {words[0]} did not open", error);
            case ("hear", 1): return Until(() => SoundMix.Plays(words[0]), $"{words[0]} was not heard", error);
            case ("tap", 1 or 2): return Drag(() => Place(words, error), null);
            case ("drag", 2 or 3 or 4):
                var first = words.Length > 2 && Along(words[0], 1) != null ? 2 : 1;
                return Drag(() => Place(words[..first], error), () => Place(words[first..], error));
            case ("key", 1) when Enum.TryParse<Keys>(words[0], ignoreCase: true, out var key): return Press(key);
            case ("type", 1): return Type(words[0]);
            case ("expect", 1): return Expect(Search.Find(words[0]), $"{words[0]} is not there", error);
            case ("expect", 2) when words[0] == "no": return Expect(!Search.Find(words[1]), $"{words[1]} is there", error);
            case ("shot", 1): return Shot(words[0]);
            default: throw error($"this is no command: {command} {string.Join(' ', words)}");
        }
    }

    private static IEnumerable<int> Frames(float seconds) => Enumerable.Range(0, Mathf.CeilToInt(seconds * 60));

    private static IEnumerable<int> Until(Func<bool> test, string otherwise, Func<string, FormatException> error)
    {
        foreach (var frame in Frames(Patience))
        {
            if (test()) yield break;
            yield return frame;
        }
        throw error($"{otherwise} within {Patience} seconds");
    }

    private static IEnumerable<int> Expect(bool test, string otherwise, Func<string, FormatException> error) =>
        test ? [] : throw error(otherwise);

    private IEnumerable<int> Drag(Func<Vector2> from, Func<Vector2>? to)
    {
        const int frames = 20;
        var start = from();
        pointer.Press(start);
        yield return 0;
        if (to != null)
            for (var i = 1; i <= frames; i++)
            {
                pointer.Move(Vector2.Lerp(start, to(), (float)i / frames));
                yield return i;
            }
        pointer.Release();
        yield return 0;
        yield return 0;
    }

    private static IEnumerable<int> Press(Keys key)
    {
        InputState.Add(new(InputKind.KeyDown, (long)key));
        yield return 0;
        InputState.Add(new(InputKind.KeyUp, (long)key));
        yield return 0;
    }

    private static IEnumerable<int> Type(string words)
    {
        InputState.Add(new(InputKind.Text) { Text = words });
        yield return 0;
    }

    private static IEnumerable<int> Shot(string png)
    {
        Folders.Replace(png, Graphics.Capture().EncodePng());
        return [];
    }

    private static Vector2 Place(string[] words, Func<string, FormatException> error)
    {
        if (words.Length == 2)
            return new(Along(words[0], Screen.Width) ?? throw error($"{words[0]} is no place"),
                Along(words[1], Screen.Height) ?? throw error($"{words[1]} is no place"));
        return Search.Find(words[0]) is { } o ? Pixels.Of(o) : throw error($"{words[0]} is not there");
    }

    private static float? Along(string word, int length) => word.EndsWith('%') ? Number(word[..^1]) / 100 * length : Number(word);

    private static float? Number(string word) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;

    [GeneratedRegex("\"[^\"]*\"|[^\\s\"]+")]
    private static partial Regex Words();
}
