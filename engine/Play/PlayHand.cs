namespace Kelvo.Engine;

/// <summary>The movements of a scripted player. After each item that a method yields, the game runs one frame.</summary>
internal sealed class PlayHand(Random chance)
{
    private const int Fingers = 4, StrokesPerSecond = 6;
    private static readonly Keys[] Arrows = [Keys.Left, Keys.Right, Keys.Up, Keys.Down];

    /// <summary>By how many units of the world a clumsy press misses at most.</summary>
    private const float LargestMiss = 25;

    private readonly Pointer pointer = new();
    private int clumsyStrokes;

    /// <summary>Yields once for each frame of the given time, and counts the frames from 0.</summary>
    public static IEnumerable<int> EachFrameOf(float seconds) => Enumerable.Range(0, Time.FramesIn(seconds));

    public IEnumerable<int> Press(Vector2 at)
    {
        pointer.Press(at);
        yield return 0;
    }

    /// <summary>The game sees the release in the first frame, and has a second frame to react.</summary>
    public IEnumerable<int> Release()
    {
        pointer.Release();
        yield return 0;
        yield return 0;
    }

    /// <summary>
    /// Moves the pointer to a place, even while that place moves. If the place vanishes, the pointer goes to where it was last.
    /// </summary>
    public IEnumerable<int> Move(PlayPlace place, float seconds)
    {
        var start = pointer.At;
        var end = pointer.At;
        var frames = Math.Max(1, Time.FramesIn(seconds));
        for (var i = 1; i <= frames; i++)
        {
            if (place() is { } present) end = present;
            pointer.Move(Vector2.Lerp(start, end, (float)i / frames));
            yield return i;
        }
    }

    /// <summary>Taps or draws just as a hand in the game has shown it, with one place for each frame.</summary>
    public IEnumerable<int> Repeat(Vector2[] way) => Press(way[0]).Concat(Follow(way[1..])).Concat(Release());

    /// <summary>
    /// As <see cref="Repeat"/>, but the whole move lies a little beside the shown one, and every second stroke ends halfway.
    /// </summary>
    public IEnumerable<int> RepeatClumsily(Vector2[] way)
    {
        var miss = Miss();
        Vector2[] own = [.. way.Select(place => place + miss)];
        var isStroke = way.Length > 1;
        if (isStroke) clumsyStrokes++;
        var endsHalfway = isStroke && clumsyStrokes % 2 == 0;
        return Repeat(endsHalfway ? own[..(own.Length / 2)] : own);
    }

    /// <summary>Moves the pointer left and right over a rectangle. The first stroke ends at the top, and the last at the bottom.</summary>
    public IEnumerable<int> Rub(Rect area, float seconds)
    {
        var strokes = Math.Max(2, (int)(seconds * StrokesPerSecond));
        return Enumerable.Range(0, strokes).SelectMany(stroke => Move(() => EndOf(stroke), seconds / strokes));

        Vector2 EndOf(int stroke)
        {
            var x = stroke % 2 == 0 ? area.XMin : area.XMax;
            return new(x, area.YMax - area.height * stroke / (strokes - 1));
        }
    }

    /// <summary>Moves the pointer around a centre, once in each second. Positive turns go clockwise.</summary>
    public IEnumerable<int> Circle(Vector2 centre, float turns)
    {
        var arm = pointer.At - centre;
        var degreesPerFrame = -360f / Time.FramesPerSecond * Math.Sign(turns);
        foreach (var frame in EachFrameOf(Math.Abs(turns)))
        {
            pointer.Move(centre + arm.Turned(degreesPerFrame * (frame + 1)));
            yield return frame;
        }
    }

    public static IEnumerable<int> Key(Keys key, float seconds)
    {
        InputState.Add(new(InputKind.KeyDown, (long)key));
        // Even with 0 seconds, the key stays down for one frame.
        foreach (var frame in EachFrameOf(seconds).DefaultIfEmpty()) yield return frame;
        InputState.Add(new(InputKind.KeyUp, (long)key));
        yield return 0;
    }

    public static IEnumerable<int> Type(string text)
    {
        InputState.Add(new(InputKind.Text) { Text = text });
        yield return 0;
    }

    /// <summary>Several fingers touch the screen and lift in random order. Without places, they touch anywhere.</summary>
    public IEnumerable<int> Drum(float seconds, List<PlayPlace> places)
    {
        var down = new Vector2?[Fingers];
        foreach (var frame in EachFrameOf(seconds))
        {
            // In half of the frames the number belongs to no finger, and nothing happens.
            var finger = chance.Next(Fingers * 2);
            if (finger < Fingers) LiftOrLand(finger);
            yield return frame;
        }
        for (var finger = 0; finger < Fingers; finger++) Lift(finger);
        // As in Release, the game gets two frames to react.
        yield return 0;
        yield return 0;

        void LiftOrLand(int finger)
        {
            if (down[finger] != null) Lift(finger);
            else Land(finger);
        }

        void Land(int finger)
        {
            var at = Somewhere(places);
            down[finger] = at;
            InputState.Add(new(InputKind.TouchDown, finger, at));
        }

        void Lift(int finger)
        {
            if (down[finger] is not { } at) return;
            InputState.Add(new(InputKind.TouchUp, finger, at));
            down[finger] = null;
        }
    }

    /// <summary>Makes random movements one after another: taps, drags, drags out of the window, drumming and arrow keys.</summary>
    public IEnumerable<int> Fidget(float seconds, List<PlayPlace> places)
    {
        var left = Time.FramesIn(seconds);
        while (left > 0)
        {
            foreach (var frame in AnyMove(places))
            {
                yield return frame;
                left--;
            }
        }
    }

    private IEnumerable<int> AnyMove(List<PlayPlace> places) => chance.Next(10) switch
    {
        < 4 => Press(Somewhere(places)).Concat(Release()),
        < 7 => Drag(Somewhere(places), Somewhere(places)),
        7 => Drag(Somewhere(places), BesideWindow()),
        8 => Drum(0.5f, places),
        _ => Key(Arrows[chance.Next(Arrows.Length)], 0.3f),
    };

    private IEnumerable<int> Follow(Vector2[] way)
    {
        foreach (var place in way)
        {
            pointer.Move(place);
            yield return 0;
        }
    }

    /// <summary>Returns a random distance in pixels.</summary>
    private Vector2 Miss()
    {
        if (Camera.Main is not { } camera) return Vector2.Zero;
        var units = new Vector2(LargestMiss * chance.NextSingle(), 0).Turned(360 * chance.NextSingle());
        return camera.WorldToScreen(units) - camera.WorldToScreen(Vector3.Zero);
    }

    private Vector2 BesideWindow()
    {
        var x = chance.Next(2) == 0 ? -0.2f : 1.2f;
        var y = chance.NextSingle();
        return new(Screen.Width * x, Screen.Height * y);
    }

    private IEnumerable<int> Drag(Vector2 from, Vector2 to) =>
        Press(from).Concat(Move(() => to, chance.NextSingle() / 2)).Concat(Release());

    /// <summary>
    /// Picks one of the places. Without places, it picks a point that is not near the window's edges, because the buttons that leave a
    /// scene are there.
    /// </summary>
    private Vector2 Somewhere(List<PlayPlace> places)
    {
        if (places.Count > 0 && places[chance.Next(places.Count)]() is { } place) return place;
        var x = 0.15f + 0.7f * chance.NextSingle();
        var y = 0.1f + 0.7f * chance.NextSingle();
        return new(Screen.Width * x, Screen.Height * y);
    }
}
