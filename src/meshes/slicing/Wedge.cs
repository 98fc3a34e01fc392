using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using static Kelvo.ToolKit.Meshes.ZQ_MeshGen;

namespace Kelvo.ToolKit.Meshes;

/// <summary>A piece of the unit square: from an apex to the border, clockwise from one border point to the other.</summary>
public readonly record struct Wedge(Vector2 Apex, Vector2 One, Vector2 Two)
{
    /// <summary>The apex, the first point, the corners on the way, the second point.</summary>
    public Vector2[] Outline
    {
        get
        {
            var from = (int)F(One);
            var to = (int)F(Two);
            // Two points on one edge get no corners, even if the piece should run all the way round. Old scenes are cut so, and it stays.
            var corners = Enumerable.Range(from + 1, (to - from + 4) % 4);
            return [Apex, One, .. corners.Select(corner => P(corner)), Two];
        }
    }

    /// <summary>Border points in clockwise order: the given ones, or with fewer than two a preset; none for an unknown preset.</summary>
    public static Vector2[] ArrayCreator(IReadOnlyList<Vector2> points, int preset)
    {
        var cuts = points.Count >= 2 ? points : Preset(preset);
        return [.. cuts.Select(AlongBorder).Order().Select(P)];
    }

    /// <summary>Moves the apex outwards; both cuts keep their direction. <paramref name="size"/> is the square's in mesh units.</summary>
    public Wedge Sdvig(Vector2 size, float notch)
    {
        if (notch == 0) return this;
        var first = (One - Apex).Mul(size).Normalized;
        var second = (Two - Apex).Mul(size).Normalized;
        var tip = Apex + ((first + second) * notch).Div(size);
        return new(tip, BorderPoint(tip, first.Div(size)), BorderPoint(tip, second.Div(size)));
    }

    // Rounding can put the end of a diagonal a hair beyond its corner.
    private static float AlongBorder(Vector2 point) => Math.Max(0, F(point)) % 4;

    private static Vector2[] Preset(int number) => number switch
    {
        < 0 => RandomCuts(),
        0 => Preset(Rng.Range(1, 5)),
        1 => BasicUV(),
        2 => Cross(0.5f, 0.5f),
        3 => Cross(1 / 1.33f, 0.75f),
        4 => Cross(1 / 3f, 0.33f),
        _ => [],
    };

    /// <summary>The cuts meet the left and the lower side at one place, and the upper and the right side at the other.</summary>
    private static Vector2[] Cross(float leftAndBottom, float topAndRight) =>
        [new(0, leftAndBottom), new(topAndRight, 1), new(1, topAndRight), new(leftAndBottom, 0)];

    private static Vector2[] RandomCuts()
    {
        for (var attempt = 0; attempt < 100; attempt++)
        {
            var sum = 0f;
            var ends = new float[4];
            for (var i = 0; i < ends.Length; i++)
            {
                sum += Rng.Range(0.65f, 1.2f);
                ends[i] = sum;
            }
            if (sum <= 4) return Array.ConvertAll(ends, P);
        }
        return BasicUV();
    }
}
