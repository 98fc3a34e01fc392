/*
 * Turns the words of a pointer or key command into a function that yields once for each frame the
 * game must run. Moving picks the command while the script is compiled, but places and numbers are
 * read only when the command runs, so they can use variables set by earlier lines. The other
 * methods resolve words through places and values, wait with Until where something may still
 * appear, and leave the strokes to hand. A PlayFailure thrown on the way ends the script.
 */
namespace Kelvo.Engine;

/// <summary>The commands that move the pointer and press keys.</summary>
public sealed partial class PlayScript
{
    /// <summary>The time for one stroke to a place, when the script gives no time.</summary>
    private const float StrokeSeconds = 1 / 3f;

    /// <summary>The longest time for all strokes of one command, when the script gives no time.</summary>
    private const float PathSeconds = 2;

    /// <summary>
    /// Order matters: a pattern with "for" stands before its general form, which would otherwise
    /// take "for" and the time as places. Null makes CompileLine report that this is no command.
    /// </summary>
    private Command? Moving(string[] words) => words switch
    {
        ["tap", _, ..] => () => Press(words[1..]).Concat(hand.Release()),
        ["hold", _, .., "for", var time] =>
            () => Press(words[1..^2]).Concat(PlayHand.EachFrameOf(values.ReadNumber(time))).Concat(hand.Release()),
        ["press", _, ..] => () => Press(words[1..]),
        ["release"] => hand.Release,
        ["move", _, .., "for", var time] => () => Travel(words[1..^2], press: false, values.ReadNumber(time)),
        ["move", _, ..] => () => Travel(words[1..], press: false, seconds: null),
        ["drag", _, .., "for", var time] => () => Travel(words[1..^2], press: true, values.ReadNumber(time)).Concat(hand.Release()),
        ["drag", _, ..] => () => Travel(words[1..], press: true, seconds: null).Concat(hand.Release()),
        ["rub", var thing, "for", var time] => () => hand.Rub(AreaOf(thing), values.ReadNumber(time)),
        ["circle", var centre, var turns] => () => Circle(centre, turns),
        ["follow"] => () => Follow(hand.Repeat),
        ["follow", "clumsily"] => () => Follow(hand.RepeatClumsily),
        ["drum", var time, .. var on] => () => hand.Drum(values.ReadNumber(time), places.Of(on)),
        ["random", var time, .. var on] => () => hand.Fidget(values.ReadNumber(time), places.Of(on)),
        ["key", var name] when KeyOf(name) is { } key => () => PlayHand.Key(key, seconds: 0),
        ["key", var name, "for", var time] when KeyOf(name) is { } key => () => PlayHand.Key(key, values.ReadNumber(time)),
        ["type", var text] => () => PlayHand.Type(text.StartsWith('"') ? text.Trim('"') : PlayValues.Text(values.Read(text))),
        _ => null,
    };

    /// <summary>
    /// Waits until the first place is in the window and presses there. Then <paramref name="then"/> runs with all the places.
    /// </summary>
    private IEnumerable<int> Press(string[] words, Func<List<PlayPlace>, IEnumerable<int>>? then = null)
    {
        // InReach sets both variables while the script waits.
        List<PlayPlace> all = [];
        var at = Vector2.Zero;
        foreach (var frame in Until(InReach, "it was not in the window")) yield return frame;
        foreach (var frame in hand.Press(at)) yield return frame;
        if (then == null) yield break;
        foreach (var frame in then(all)) yield return frame;

        bool InReach()
        {
            // The words are read again in each frame, so an object or list item that appears
            // during the wait is found. An empty list only prolongs the wait.
            all = places.Of(words, press: true);
            if (all.FirstOrDefault()?.Invoke() is not { } first) return false;
            at = first;
            return Pixels.InWindow(at);
        }
    }

    /// <summary>
    /// With press, the pointer goes down at the first place and the strokes lead to the rest: "drag
    /// A B C" has two strokes, to B and to C.
    /// </summary>
    private IEnumerable<int> Travel(string[] words, bool press, float? seconds) =>
        press ? Press(words, all => Along(all[1..], seconds)) : Along(places.Of(words), seconds);

    private IEnumerable<int> Along(List<PlayPlace> path, float? seconds)
    {
        if (path.Count == 0 || path.Exists(place => place() == null)) throw new PlayFailure("a place to go to is not there");
        // Three places take 1/3 second each, but twelve take 2 / 12 = 1/6 second each.
        var usual = Math.Min(StrokeSeconds, PathSeconds / path.Count);
        // A given time is for the whole path: 3 seconds over four places make 0.75 each.
        var each = seconds is { } whole ? whole / path.Count : usual;
        return path.SelectMany(place => hand.Move(place, each));
    }

    private IEnumerable<int> Follow(Func<Vector2[], IEnumerable<int>> repeat)
    {
        // IsNew turns true only when a hand has ended its move. Take then clears it, so a second
        // "follow" waits for another move.
        foreach (var frame in Until(() => ShownMove.IsNew, "no hand showed a move")) yield return frame;
        foreach (var frame in repeat(ShownMove.Take())) yield return frame;
    }

    private IEnumerable<int> Circle(string centre, string turns)
    {
        var place = places.Of([centre])[0];
        // The centre is read once, so the circle does not follow an object that moves.
        if (place() is not { } at) throw new PlayFailure($"{centre} is not there");
        return hand.Circle(at, values.ReadNumber(turns));
    }

    private Rect AreaOf(string thing)
    {
        var o = PlayValues.ObjectOf(values.Read(thing)) ?? throw new PlayFailure($"{thing} is not there");
        var box = Pixels.Area(o);
        // The hand stays a little inside the edges.
        var low = Pixels.Of(o, box.center - box.extents * 0.9f);
        // With a centre of 5 and an extent of 2, the corners lie at 3.2 and 6.8.
        var high = Pixels.Of(o, box.center + box.extents * 0.9f);
        return new(low.x, low.y, high.x - low.x, high.y - low.y);
    }

    /// <summary>
    /// Null fails the guard in Moving, so an unknown key is reported at compile time.
    /// </summary>
    private static Keys? KeyOf(string name) => Enum.TryParse<Keys>(name, ignoreCase: true, out var key) ? key : null;
}
