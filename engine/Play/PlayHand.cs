namespace Kelvo.Engine;

/// <summary>The movements of a scripted player. Each item that a method yields is a frame.</summary>
internal sealed class PlayHand(Random chance)
{
    private const int Fingers = 4;
    private static readonly Keys[] Arrows = [Keys.Left, Keys.Right, Keys.Up, Keys.Down];
    private readonly Pointer pointer = new();

    /// <summary>
    /// Numbers the frames of some seconds from 0. The little that is taken off keeps a rounding error from adding a frame.
    /// </summary>
    public static IEnumerable<int> Frames(float seconds) => Enumerable.Range(0, Math.Max(0, Mathf.CeilToInt(seconds * 60 - 0.001f)));

    public IEnumerable<int> Press(Vector2 at)
    {
        pointer.Press(at);
        yield return 0;
    }

    /// <summary>The game sees the release in the first frame, and has a second one to react.</summary>
    public IEnumerable<int> Release()
    {
        pointer.Release();
        yield return 0;
        yield return 0;
    }

    /// <summary>Follows a place that moves, and keeps to where it was last when it vanishes.</summary>
    public IEnumerable<int> Move(Func<Vector2?> place, float seconds)
    {
        var start = pointer.At;
        var end = pointer.At;
        var frames = Math.Max(1, Frames(seconds).Count());
        for (var i = 1; i <= frames; i++)
        {
            if (place() is { } present) end = present;
            pointer.Move(Vector2.Lerp(start, end, (float)i / frames));
            yield return i;
        }
    }

    /// <summary>The hand goes to and fro over a rectangle, from its top to its bottom.</summary>
    public IEnumerable<int> Rub(Rect area, float seconds)
    {
        var strokes = Math.Max(2, (int)(seconds * 6));
        return Enumerable.Range(0, strokes).SelectMany(stroke => Move(() => EndOf(stroke), seconds / strokes));

        Vector2 EndOf(int stroke)
        {
            var x = stroke % 2 == 0 ? area.XMin : area.XMax;
            return new(x, area.YMax - area.height * stroke / (strokes - 1));
        }
    }

    /// <summary>A turn a second, clockwise for positive turns, beginning where the pointer is.</summary>
    public IEnumerable<int> Circle(Vector2 centre, float turns)
    {
        Vector3 arm = pointer.At - centre;
        foreach (var frame in Frames(Math.Abs(turns)))
        {
            var turn = Quaternion.Euler(0, 0, -6f * (frame + 1) * Math.Sign(turns));
            pointer.Move(centre + (Vector2)(turn * arm));
            yield return frame;
        }
    }

    public static IEnumerable<int> Key(Keys key, float seconds)
    {
        InputState.Add(new(InputKind.KeyDown, (long)key));
        foreach (var frame in Frames(seconds).DefaultIfEmpty()) yield return frame;
        InputState.Add(new(InputKind.KeyUp, (long)key));
        yield return 0;
    }

    public static IEnumerable<int> Type(string text)
    {
        InputState.Add(new(InputKind.Text) { Text = text });
        yield return 0;
    }

    /// <summary>Several fingers land and lift in any order, on the places or anywhere.</summary>
    public IEnumerable<int> Drum(float seconds, List<Func<Vector2?>> places)
    {
        var down = new Vector2?[Fingers];
        foreach (var frame in Frames(seconds))
        {
            // In half of the frames no finger moves.
            var finger = chance.Next(Fingers * 2);
            if (finger < Fingers && !Lift(finger)) Land(finger);
            yield return frame;
        }
        for (var finger = 0; finger < Fingers; finger++) Lift(finger);
        // The game has two frames again, as after every release.
        yield return 0;
        yield return 0;

        void Land(int finger)
        {
            var at = Somewhere(places);
            down[finger] = at;
            InputState.Add(new(InputKind.TouchDown, finger, at));
        }

        bool Lift(int finger)
        {
            if (down[finger] is not { } at) return false;
            InputState.Add(new(InputKind.TouchUp, finger, at));
            down[finger] = null;
            return true;
        }
    }

    /// <summary>Taps, drags, drags off the window, drumming and arrow keys, one after the other as chance has it.</summary>
    public IEnumerable<int> Fidget(float seconds, List<Func<Vector2?>> places)
    {
        var left = Frames(seconds).Count();
        while (left > 0)
        {
            foreach (var frame in AnyMove(places))
            {
                yield return frame;
                left--;
            }
        }
    }

    private IEnumerable<int> AnyMove(List<Func<Vector2?>> places) => chance.Next(10) switch
    {
        < 4 => Press(Somewhere(places)).Concat(Release()),
        < 7 => Drag(Somewhere(places), Somewhere(places)),
        7 => Drag(Somewhere(places), BesideWindow()),
        8 => Drum(0.5f, places),
        _ => Key(Arrows[chance.Next(Arrows.Length)], 0.3f),
    };

    private Vector2 BesideWindow()
    {
        var x = chance.Next(2) == 0 ? -0.2f : 1.2f;
        var y = chance.NextSingle();
        return new(Screen.Width * x, Screen.Height * y);
    }

    private IEnumerable<int> Drag(Vector2 from, Vector2 to) =>
        Press(from).Concat(Move(() => to, chance.NextSingle() / 2)).Concat(Release());

    /// <summary>
    /// The hand keeps away from the window's edges when it has no places, since the buttons that leave a scene stand there.
    /// </summary>
    private Vector2 Somewhere(List<Func<Vector2?>> places)
    {
        if (places.Count > 0 && places[chance.Next(places.Count)]() is { } place) return place;
        var x = 0.15f + 0.7f * chance.NextSingle();
        var y = 0.1f + 0.7f * chance.NextSingle();
        return new(Screen.Width * x, Screen.Height * y);
    }
}
