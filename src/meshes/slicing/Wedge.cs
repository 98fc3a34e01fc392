using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using static Kelvo.ToolKit.Meshes.ZQ_MeshGen;

namespace Kelvo.ToolKit.Meshes;

/// <summary>
/// A piece of the unit square: from its apex to the border, and clockwise along the border from point One to point Two.
/// <see cref="ZQ_MeshGen.F"/> returns how far along the border a point lies: 0 to 4, clockwise from the lower left corner.
/// <see cref="ZQ_MeshGen.P"/> returns the point at such a distance. Beyond 4 it goes round again, so 5 gives the same point as 1.
/// </summary>
public readonly record struct Wedge(Vector2 Apex, Vector2 One, Vector2 Two)
{
    /// <summary>The apex, the first point, the corners on the way, the second point.</summary>
    public Vector2[] Outline
    {
        get
        {
            var from = (int)F(One);
            var to = (int)F(Two);
            // Between two points on the same edge there are no corners, even where the piece should go round all four, for old scenes.
            var corners = Enumerable.Range(from + 1, (to - from + 4) % 4);
            return [Apex, One, .. corners.Select(corner => P(corner)), Two];
        }
    }

    /// <summary>
    /// Returns the border points in clockwise order. If there are fewer than two points, the points of the preset are used instead.
    /// </summary>
    public static Vector2[] ArrayCreator(IReadOnlyList<Vector2> points, int preset)
    {
        var cuts = points.Count >= 2 ? points : Preset(preset);
        return [.. cuts.Select(AlongBorder).Order().Select(P)];
    }

    /// <summary>
    /// Moves the apex towards the border, between the two cuts. The cuts keep their directions, so a gap opens between neighbouring pieces.
    /// <paramref name="size"/> is the square's size in mesh units.
    /// </summary>
    public Wedge Sdvig(Vector2 size, float notch)
    {
        if (notch == 0) return this;
        var first = (One - Apex).Mul(size).Normalized;
        var second = (Two - Apex).Mul(size).Normalized;
        var tip = Apex + ((first + second) * notch).Div(size);
        return new(tip, BorderPoint(tip, first.Div(size)), BorderPoint(tip, second.Div(size)));
    }

    /// <summary>
    /// How far along the border a point lies. The corners have the distances 0 to 3. Rounding can put the end of a diagonal cut slightly
    /// beside a corner.
    /// </summary>
    private static float AlongBorder(Vector2 point)
    {
        var corner = Array.FindIndex(BasicUV(), each => (each - point).SqrMagnitude < 1e-10f);
        return corner >= 0 ? corner : Math.Max(0, F(point)) % 4;
    }

    private static Vector2[] Preset(int number) => number switch
    {
        < 0 => RandomCuts(),
        0 => Preset(Rng.Range(1, 5)),
        1 => BasicUV(),
        2 => Cross(0.5f, 0.5f),
        // The two values of the next crosses differ slightly, for old scenes.
        3 => Cross(1 / 1.33f, 0.75f),
        4 => Cross(1 / 3f, 0.33f),
        _ => [],
    };

    private static Vector2[] Cross(float leftAndBottom, float topAndRight) =>
        [new(0, leftAndBottom), new(topAndRight, 1), new(1, topAndRight), new(leftAndBottom, 0)];

    private static Vector2[] RandomCuts()
    {
        // The border has the length 4. When the last of the random cuts lies beyond the end of the border, all cuts are drawn again.
        for (var attempt = 0; attempt < 100; attempt++)
        {
            var distance = 0f;
            var ends = new float[4];
            for (var i = 0; i < ends.Length; i++)
            {
                distance += Rng.Range(0.65f, 1.2f);
                ends[i] = distance;
            }
            if (distance <= 4) return Array.ConvertAll(ends, P);
        }
        return BasicUV();
    }
}
