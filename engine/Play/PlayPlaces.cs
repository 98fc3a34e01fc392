namespace Kelvo.Engine;

/// <summary>Finds a place on the screen anew in every frame, because its object may move. Null means that the object is missing.</summary>
internal delegate Vector2? PlayPlace();

/// <summary>Turns words into places on the screen.</summary>
internal sealed class PlayPlaces(PlayValues values)
{
    /// <summary>
    /// Two numbers in a row are one place, as in "100 50%". A word that names a list gives a place for each item. With
    /// <paramref name="press"/>, the first place is a point where nothing covers its object, so that the object receives the press.
    /// </summary>
    public List<PlayPlace> Of(string[] words, bool press = false)
    {
        List<PlayPlace> places = [];
        for (var i = 0; i < words.Length; i++)
        {
            if (Coordinate(words[i], Screen.Width) is not { } x)
            {
                // A word that is no number names an object, a point or a list.
                places.AddRange(Named(words[i], press && places.Count == 0));
                continue;
            }
            i++;
            if (i == words.Length || Coordinate(words[i], Screen.Height) is not { } y)
                throw new PlayFailure($"{words[i - 1]} is only half a place");
            places.Add(() => new(x, y));
        }
        return places;
    }

    private IEnumerable<PlayPlace> Named(string word, bool press)
    {
        var parts = word.Split('@');
        Vector3? offset = parts is [_, var written] ? Offset(written) : null;
        // When nothing stands before "@x,y", it is a point in world space.
        if (parts[0] == "") return [() => PixelOf(Vector3.Zero, offset, press)];
        var value = values.Read(parts[0]);
        if (PlayValues.Items(value) is { } items)
            return items.Select((item, i) => new PlayPlace(() => PixelOf(item, offset, press && i == 0)));
        return [() => PixelOf(value, offset, press)];
    }

    private Vector2 Offset(string written) => written.Split(',') is [var x, var y]
        ? new(values.ReadNumber(x), values.ReadNumber(y))
        : throw new PlayFailure($"an offset is written as @x,y and not as @{written}");

    private static Vector2? PixelOf(object? value, Vector3? offset, bool press)
    {
        if (value is Vector2 point) value = (Vector3)point;
        if (value is Vector3 world)
        {
            if (Camera.Main is not { } camera) return null;
            return (Vector2)camera.WorldToScreen(world + (offset ?? default));
        }
        if (PlayValues.ObjectOf(value) is not { ActiveInHierarchy: true } o) return null;
        if (offset is { } shift) return Pixels.Of(o, o.Transform.Position + shift);
        var uncovered = press ? Pixels.Uncovered(o) : null;
        return uncovered ?? Pixels.Of(o, Pixels.Area(o).center);
    }

    /// <summary>Reads a number of pixels or a percentage of the length. Returns null for any other word.</summary>
    private static float? Coordinate(string word, int length) =>
        word.EndsWith('%') ? PlayValues.Number(word[..^1]) / 100 * length : PlayValues.Number(word);
}
