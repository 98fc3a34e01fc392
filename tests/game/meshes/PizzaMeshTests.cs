/*
 * Checks the meshes that ZQ_MeshGen builds for slices, dotted lines, notched pictures and ribbons.
 * The tests call the shared generator instance directly and compare vertex counts, positions,
 * texture coordinates and the signed sum from Area, which a triangle wound the wrong way would
 * lower. Angles start at the top of the picture and grow clockwise, and slice vertices are
 * relative to its centre.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Meshes;

namespace JollyDish.Tests.Meshes;

public sealed class PizzaMeshTests : GameTest
{
    private static readonly Vector2 Middle = new(0.5f, 0.5f), Size = new(400, 200);

    /// <summary>Clockwise triangles count as positive.</summary>
    internal static float Area(Mesh mesh)
    {
        var v = mesh.Vertices;
        return mesh.Triangles.Chunk(3).Sum(t => -Vector3.Cross(v[t[1]] - v[t[0]], v[t[2]] - v[t[0]]).z / 2);
    }

    /// <summary>
    /// On 400 by 200, 0 to 45 degrees runs from the middle of the top edge 100 to the right, which
    /// gives 100 * 100 / 2 = 5000. An end below the start wraps round: 45 to 0 is the whole 80000
    /// less that triangle.
    /// </summary>
    [Theory]
    [InlineData(0, 45, 3, 5000)]
    [InlineData(10, 90, 4, 19118.4f)]
    [InlineData(90, 270, 5, 40000)]
    [InlineData(90, 360, 6, 60000)]
    [InlineData(45, 0, 7, 75000)]
    [InlineData(-90, 270, 7, 80000)]
    public void A_slice_fans_over_the_corners_between_its_angles(float from, float to, int points, float area)
    {
        var slice = ZQ_MeshGen.instance.AngleMesh(Middle, Size, from, to, 0);
        Assert.Equal(points, slice.VertexCount);
        Assert.Equal(area, Area(slice), 0.5f);
    }

    [Theory, InlineData(45), InlineData(135), InlineData(225), InlineData(315)]
    public void A_single_piece_that_is_cut_at_a_corner_is_the_whole_picture(float angle)
    {
        var piece = ZQ_MeshGen.instance.AngleMesh(Middle, new(400, 400), angle, angle + 360, 0);
        Assert.Equal(160000, Area(piece), 0.5f);
    }

    [Fact]
    public void The_tip_of_a_slice_moves_out_between_its_cuts()
    {
        // Both cut edges move in by 10, so the quarter of 200 by 100 keeps 190 by 90.
        var slice = ZQ_MeshGen.instance.AngleMesh(Middle, Size, 0, 90, 10);
        Assert.True(Vector3.Distance(new(10, 10), slice.Vertices[0]) < 0.01f);
        Assert.Equal(190 * 90, Area(slice), 0.5f);
    }

    [Fact]
    public void A_dotted_line_ends_at_the_outline()
    {
        var pizza = new SceneObject("Pizza");
        pizza.Transform.Position = new(500, 300);
        pizza.AddComponent<PolygonCollider2D>().Points = [new(-50, -50), new(-50, 50), new(100, 50), new(100, -50)];
        // The collider ends at x 100 while half the width is 200, so the end has to come from the
        // outline, relative to the pizza's position.
        var line = ZQ_MeshGen.instance.GenerateDottedLine(pizza, Size, Middle, 90, 40, 80, 0.2f);
        Assert.Equal(100, line.Vertices[2].x, 0.3f);
        Assert.Equal(4, line.Vertices[2].y, 0.001f);
        Assert.True(line.Uv[2] == new Vector2(3, 0.6f));
    }

    [Fact]
    public void A_notch_is_left_out_and_a_ribbon_follows_its_path()
    {
        var generator = ZQ_MeshGen.instance;
        var start = generator.CreDraw(new(0, 0), new(100, 0), 20, 50, 3, out _);
        // The four points are not in order round the diamond. It is 200 wide and 100 high, which
        // makes 10000.
        var notched = generator.MeshWithNotch(Size, [new(0.75f, 0.5f), new(0.5f, 0.75f), new(0.5f, 0.25f), new(0.25f, 0.5f)]);
        Assert.Equal(80000 - 10000, Area(notched), 0.5f);

        // The notch that was cut in between doesn't turn the ribbon's angle.
        var ribbon = generator.AddDraw(start, new(150, 0), 20, 50, 3, out _, out var angle);
        Assert.Equal((3000, 180), (MathF.Round(Area(ribbon)), MathF.Round(angle)));
        Assert.True(ribbon.Uv[^1] == new Vector2(3, 0.83f));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_notch_may_have_several_points_to_the_left_below_or_above_its_centre(bool above)
    {
        Vector2[] notch = [new(0.25f, 0.35f), new(0.26f, 0.45f), new(0.5f, 0.9f), new(0.75f, 0.5f), new(0.5f, 0.25f)];
        // Mirroring keeps the area but reverses the direction round the notch.
        if (above) notch = Array.ConvertAll(notch, point => point with { y = 1 - point.y });
        var notched = ZQ_MeshGen.instance.MeshWithNotch(Size, notch);
        Assert.Equal(80000 - 13780, Area(notched), 0.5f);
    }
}
