/*
 * Checks the calculations behind strokes without drawing them: reading the notation, measuring
 * curves, building ribbons and tiled bands, spreading dots, fading backgrounds and copying bone
 * weights. Most tests call static helpers on small shapes whose results can be worked out by hand.
 * Polyline turns corners into a curve of straight parts, and AssertNear compares points with a
 * small tolerance.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Calligraphy;
using Kelvo.ToolKit.Content;
using Curve = Kelvo.ToolKit.Calligraphy.Curve;

namespace JollyDish.Tests;

/// <summary>The geometry and the meshes of strokes.</summary>
public sealed class StrokeShapeTests : GameTest
{
    private static readonly Vector2[] ThreePoints = [new(0, 0), new(15, 0), new(30, 0)];

    [Fact]
    public void Written_strokes_are_centred_and_a_faulty_line_costs_only_its_letter()
    {
        // F has an incomplete arc and G refers to itself. Each logs one error and is left out,
        // while D and E stay usable; E takes over the strokes of D.
        var table = StrokeNotation.Read("# no: letter\nD: 0,800 0,0 | arc 0,400 400,400 90 -90\nE: like D\nF: 0,0 arc 1\nG: like G");
        Assert.Equal(["D", "E"], table.Keys);
        Assert.Equal(2, Host.Errors.Length);
        // The letter spans 0 to 400 in x and 0 to 800 in y, so its centre (200, 400) is
        // subtracted: the start (0, 800) becomes (-200, 400) and the centre of the arc (-200, 0).
        AssertNear(new(-200, 400), table["E"][0].Segments[0].Start);
        Assert.All(table["E"][1].Points(20), point => Assert.Equal(400, Vector2.Distance(point, new(-200, 0)), 0.5f));
        // The half circle consists of more than one segment. The first ends a quarter of the way
        // round, at the rightmost point.
        AssertNear(new(200, 0), table["E"][1].Segments[0].End);
    }

    [Fact]
    public void A_stroke_is_walked_by_length_and_searched_for_its_nearest_point()
    {
        // The legs are 300 and 200 long, 500 together. The expected values below follow from these
        // lengths.
        var curve = Polyline(new(0, 300), new(0, 0), new(200, 0));
        var table = LengthProgressCurveCounter.GetLengthToUnnormalizedCurve(curve);
        Assert.Equal((101, 5), (table.Count, BezierMath.GetPathByStep(Polyline(new(0, 0), new(100, 0)), 30).Count));
        // The whole part of a position counts the legs and the rest is the share of the next one:
        // 1.5 means 300 + 100 = 400.
        Assert.Equal(400, curve.LengthProgress(1.5f), 0.01f);
        AssertNear(new(100, 0), BezierMath.PointAtLength(curve, table, 400));
        // Here 0.5 means half of the total length, not the middle of a leg: 250 of 500 lies 50
        // above the corner.
        AssertNear(new(0, 50), BezierMath.CubicInterpolation(curve, 0.5f));
        // The curve is prolonged past its end in its last direction, from x = 200 by 125 to 325.
        AssertNear(new(325, 0), BezierMath.GetEndCurvePoint(curve, 125));
        Assert.Equal(30, BezierMath.GetRangeFromPointToCurve(curve, new(100, 30), out var position), 0.01f);
        Assert.Equal(1.5f, position, 0.001f);
        // Limited to the first leg, the nearest point is (0, 30), which is 100 away. It lies 270
        // of 300 along the leg, hence 0.9.
        Assert.Equal(100, BezierMath.GetRangeFromPointToCurve(curve, new(100, 30), 0, 1, out position), 0.01f);
        Assert.Equal(0.9f, position, 0.002f);
    }

    /// <summary>
    /// A bend of n slices adds 2n + 1 vertices and 6n indices. The first case bends by about 6
    /// degrees and still gets one slice; 90 degrees give 5 slices, 11 and 30; a full turn back
    /// gives 10 slices, 21 and 60.
    /// </summary>
    [Theory]
    [InlineData(200, 10, 3, 6)]
    [InlineData(100, 100, 11, 30)]
    [InlineData(100, -100, 11, 30)]
    [InlineData(0, 0, 21, 60)]
    public void A_ribbon_has_a_slice_for_every_18_degrees_of_a_bend(float x, float y, int vertices, int indices)
    {
        Vector2[] points = [new(0, 0), new(100, 0), new(x, y)];
        var mesh = MeshFromPointsTools.GenerateMeshFromLine(points, 20, 10);
        // The 24 vertices and 69 indices are the share that does not depend on the bend.
        Assert.Equal((24 + vertices, 69 + indices), (mesh.VertexCount, mesh.Triangles.Length));
        // The slices of a bend meet halfway between the line and the inner edge.
        Assert.All(mesh.Vertices, vertex =>
            Assert.Contains(points, point => MathF.Round(Vector2.Distance(point, vertex), 2) is 0 or 5 or 10));
    }

    [Fact]
    public void A_tiled_band_is_the_same_whether_built_at_once_or_grown()
    {
        var whole = MeshGenerator.GenerateTiledMeshFromPoints(10, 10, 3, [ThreePoints]);
        Assert.Equal((31, 78), (whole.VertexCount, whole.Triangles.Length));
        (int vertex, Vector2 at, Vector2 uv)[] known =
            [
                (0, new(0, -5), new(0, 1)), (5, new(-5, 0), new(-0.5f, 0.5f)), (14, new(15, 5), new(1.5f, 0)),
                (25, new(35, 0), new(3.5f, 0.5f))
            ];
        // The texture coordinate along the band is x divided by the tile length of 10, so the
        // round start at -5 has -0.5 and the round end at 35 has 3.5. Across the band it runs from
        // 1 at y = -5 to 0 at y = 5.
        foreach (var (vertex, at, uv) in known)
        {
            AssertNear(at, whole.Vertices[vertex]);
            AssertNear(uv, whole.Uv[vertex]);
        }

        var vertices = new List<Vector3>();
        var uvs = new List<Vector2>();
        var triangles = new List<int>();
        var u = 0f;
        TiledMeshRuntimeGenerator.AddStartRound(ThreePoints, vertices, uvs, triangles, 10, 10, u);
        TiledMeshRuntimeGenerator.AddStartLine(ThreePoints, vertices, uvs, triangles, 3, 10, 10, u);
        for (var i = 1; i <= 2; i++)
        {
            // The round end of the step before must go before the band grows, or its vertices and
            // triangles would remain in the middle and the lists would differ from the whole mesh.
            if (i > 1) TiledMeshRuntimeGenerator.RemoveLastHalfRound(vertices, uvs, triangles);
            // This call moves u on by reference, and the round end after it continues from the new
            // value.
            TiledMeshRuntimeGenerator.AddLine(ThreePoints, i, vertices, uvs, triangles, 3, 10, 10, ref u);
            TiledMeshRuntimeGenerator.AddEndRound(ThreePoints, i, vertices, uvs, triangles, 10, 10, u);
        }
        Assert.Equal(whole.Vertices, vertices);
        Assert.Equal(whole.Uv, uvs);
        Assert.Equal(whole.Triangles, triangles);
    }

    /// <summary>
    /// The wanted gap is adjusted so that the last dot ends with the part. For 100 with dashes and
    /// gaps of 10, six dashes leave 40 for five gaps of 8. A part that is not the first also begins
    /// with a gap: from 40 to 110, four dashes leave 30 for four gaps of 7.5. Round dots are drawn
    /// 5 shorter at both ends. An empty part or a dash of zero gives no dots.
    /// </summary>
    [Theory]
    [InlineData(true, false, 100, 0, 10, 10, "0-10 18-28 36-46 54-64 72-82 90-100")]
    [InlineData(true, false, 20, 0, 10, 10, "10-20")]
    [InlineData(true, false, 6, 0, 10, 10, "0-6")]
    [InlineData(true, false, 50, 0, 10, 100, "0-10")]
    [InlineData(false, false, 110, 40, 10, 10, "48-58 65-75 82-92 100-110")]
    [InlineData(true, true, 100, 0, 30, 10, "5-25 40-60 75-95")]
    [InlineData(true, true, 8, 0, 30, 10, "4-4")]
    [InlineData(true, true, 100, 0, 30, -1, "5-20 33-48 62-77 90-105")]
    [InlineData(false, false, 60, 50, 30, 30, "30-60")]
    [InlineData(false, false, 100, 100, 10, 10, "")]
    [InlineData(true, false, 100, 0, 0, 0, "")]
    public void Dots_are_spread_so_that_the_last_ends_with_its_part(
        bool first, bool round, float length, float indent, float dash, float gap, string dots)
    {
        MeshGenerator.InitDotParameters(first, [0, length], out var starts, out var ends, round, indent, 5, dash, gap);
        Assert.Equal(dots, string.Join(' ', starts.Zip(ends, (from, to) => $"{MathF.Round(from)}-{MathF.Round(to)}")));
    }

    [Fact]
    public void A_dot_that_fills_a_short_first_part_has_no_gap()
    {
        // The dash of 10 is cut to the 6 that are there. One dot has no neighbour, which is
        // reported as a gap of -1.
        MeshGenerator.GetBestDotParameters(true, 6, 10, 10, out var length, out var count, out var gap, out var startsWithGap);
        Assert.Equal((6, 1, -1, false), (length, count, gap, startsWithGap));
    }

    [Fact]
    public void Dots_fade_around_an_indent()
    {
        var curve = Polyline(new(0, 300), new(0, 0), new(200, 0));
        // The corner lies at length 300. The first indent keeps the line invisible from there to
        // 340, with slopes of 100 on both sides; the other two leave no trace in the keys.
        var alpha = BackgroundGenerator.GetAlphaCurve(new([curve], 100) { indents = [new(0, 1, 40), new(0, 2, 10), new(1, 0, 10)] }, curve);
        Assert.Equal([(0, 1), (200, 1), (300, 0), (340, 0), (440, 1), (500, 1)],
            alpha.Keys.Select(key => (Mathf.RoundToInt(key.Time), (int)key.Value)));
    }

    [Fact]
    public void A_flat_mesh_takes_the_four_strongest_bones_of_the_triangle_under_each_vertex()
    {
        var example = new SceneObject().AddComponent<SkinnedMeshRenderer>();
        example.SharedMesh = new()
        {
            Vertices = [new(0, 0, 0), new(0, 100, 0), new(100, 0, 0)],
            Triangles = [0, 1, 2],
            BoneWeights = [new(1, 1), new(2, 0.6f, 3, 0.4f), new(4, 0.8f, 5, 0.2f)],
        };
        // The first vertex lies in the triangle with shares of 0.5, 0.25 and 0.25, the second one
        // outside of it.
        var target = new Mesh { Vertices = [new(25, 25, 0), new(90, 90, 0)] };
        MeshFromPointsTools.CopyWeights(target, example);
        var inside = target.BoneWeights[0];
        Assert.Equal((1, 4, 2, 3), (inside.bone0, inside.bone1, inside.bone2, inside.bone3));
        // The bones get 0.5, 0.2, 0.15, 0.1 and 0.05. The fifth is dropped, and the rest is
        // divided by its sum of 0.95 so that the weights add up to 1 again.
        Assert.Equal(0.5f / 0.95f, inside.weight0, 0.001f);
        Assert.Equal(default, target.BoneWeights[1]);
    }

    /// <summary>
    /// Control points at a third and two thirds of a leg make a cubic part that is straight and is
    /// passed at an even speed, so positions can be calculated like on a line.
    /// </summary>
    private static Curve Polyline(params Vector2[] corners) =>
        new([.. corners.Zip(corners[1..], (a, b) => new CurvePart(a, a + (b - a) / 3, b + (a - b) / 3, b))]);

    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.02f, $"{actual}, not {expected}");
}
