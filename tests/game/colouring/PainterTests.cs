/*
 * Checks the painting toolkit on a headless host: how pixels are mixed, which tiles a stamp
 * touches, what the CPU and GPU painters keep between strokes, how pools hand items out again and
 * how marker meshes are filled. The painter tests mostly go through Stamp, which runs Begin, Paint
 * and End, and then read painter.Tiles, keyed by column and row with tiles 64 pixels wide. The GPU
 * tests also step the host after each stroke. The pixmap pool is static and outlives a single
 * test, so a test that counts on reuse has to empty it first.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Colouring;

namespace JollyDish.Tests.Colouring;

public sealed class PainterTests() : Kelvo.Engine.Tests.HeadlessTest(new HeadlessHost(256, 256, HeadlessHost.CanDraw))
{
    [Fact]
    public void Pixels_are_combined()
    {
        // The first argument is the paint and the second the ground. Red gets 255 * 128 / 255 =
        // 128 and blue keeps the remaining 127, while the opaque ground keeps the result opaque.
        Assert.Equal(new(128, 0, 127), CanvasPainter_CPU.PaintOp_AlphaBlend(new(255, 0, 0, 128), new(0, 0, 255)));
        // A ground with alpha 0 must not lend its hidden blue to the result.
        Assert.Equal(new(255, 0, 0, 128), CanvasPainter_CPU.PaintOp_AlphaBlend(new(255, 0, 0, 128), new(0, 0, 255, 0)));
        // Alpha is the larger of the two, 200, but the colours mix as in ordinary blending: red
        // weighs 100 and blue 200 * 155 / 255 = 121.6, which gives 115 and 139 once the fractions
        // are cut.
        Assert.Equal(new(115, 0, 139, 200), CanvasPainter_CPU.PaintOp_AlphaMax(new(255, 0, 0, 100), new(0, 0, 255, 200)));
        // The paint is scaled by its own alpha before it is added: 100 * 128 / 255 = 50.
        Assert.Equal(new(50, 0, 0, 128), CanvasPainter_CPU.PaintOp_Add(new(100, 0, 0, 128), default));
        // Only alpha shrinks, 200 * 127 / 255 = 99, and the colour of the ground stays.
        Assert.Equal(new(1, 2, 3, 99), CanvasPainter_CPU.PaintOp_Erase(new(0, 0, 0, 128), new(1, 2, 3, 200)));
    }

    [Fact]
    public void A_stamp_on_a_border_paints_both_tiles_which_are_used_again()
    {
        // What earlier tests have parked would be handed out first.
        CanvasPainter.TextureTile.Pool_Pixmap.Clear();
        var painter = new CanvasPainter_CPU { Brush = new((Texture?)null, 16, Color.Red), EraserMode = true };
        // End returns the number of tiles that changed. An eraser finds nothing on an empty canvas
        // and must not create tiles for it.
        Assert.Equal(0, Stamp(painter, 0, 30));
        painter.EraserMode = false;
        // The brush covers -8 to 8, so it needs column -1 as well as column 0.
        Assert.Equal(2, Stamp(painter, 0, 30));
        var left = painter.Tiles[new(-1, 0)];
        var right = painter.Tiles[new(0, 0)];
        Assert.Equal((Color.Red, Color.Red), (left.texture_front!.GetPixel(63, 30), right.texture_front!.GetPixel(0, 30)));

        // The pixmap is remembered before the empty tile set drops both tiles and parks their
        // pixmaps in the pool.
        var used = left.pixmap;
        painter.IntersectTileSet([]);
        Stamp(painter, 30, 100);
        Assert.Same(used, painter.Tiles[new(0, 1)].pixmap);
        // This pixel was red in the old tile and lies outside the new stamp, so it is clear only
        // if the pixmap was wiped before its second use.
        Assert.Equal(0, used![63, 30].a);
    }

    [Fact]
    public void Tiles_may_be_dropped_before_their_new_paint_is_shown()
    {
        var painter = new CanvasPainter_CPU { Brush = new((Texture?)null, 16, Color.Red) };
        painter.Begin();
        painter.Paint(30, 30);
        // The tile goes away between Paint and End, so End has nothing left to show and must cope
        // with that. The next stroke has to work as usual.
        painter.IntersectTileSet([]);
        Assert.Equal(0, painter.End());
        Assert.Equal(1, Stamp(painter, 30, 30));
    }

    /// <summary>
    /// With size 10, x = 58 ends at 63 and stays in column 0, while x = 59 ends at 64 and touches
    /// column 1. Fractions go upwards to whole pixels: size 8.6 at 59 ends at 63.3 and still visits
    /// column 1, but size 10 at 68.5 begins at 63.5 and no longer visits column 0. A brush of size
    /// 0 still visits one tile.
    /// </summary>
    [Theory]
    [InlineData(10, 58, "0")]
    [InlineData(10, 59, "0 1")]
    [InlineData(8.6f, 59, "0 1")]
    [InlineData(9, 58.6f, "0 1")]
    [InlineData(10, 68, "0 1")]
    [InlineData(10, 68.5f, "1")]
    [InlineData(0, 30, "0")]
    public void A_stamp_visits_the_tiles_under_its_rectangle(float brushSize, float x, string columns)
    {
        var painter = new CanvasPainter_CPU { Brush = new((Texture?)null, brushSize, Color.Red) };
        Stamp(painter, x, 30);
        Assert.Equal(columns, string.Join(' ', painter.Tiles.Keys.Select(key => key.x)));
    }

    [Fact]
    public void A_stamp_that_stays_in_its_place_keeps_its_skipmap()
    {
        var painter = new PixmapPainter();
        painter.SetBrush(PixmapPainter.CircleBrush(8, feather: 1));
        var whole = painter.Skipmap;
        painter.Move(0, 0, end_stroke: false);
        // A step of one pixel overlaps the previous stamp and gets a skipmap of its own; a step of
        // zero keeps that one, and the step of two further down brings back the whole brush.
        painter.Move(1, 0, end_stroke: false);
        var moved = painter.Skipmap;
        Assert.NotEqual(whole, moved);
        painter.Move(1, 0, end_stroke: false);
        Assert.Equal(moved, painter.Skipmap);
        painter.Move(3, 0, end_stroke: false);
        Assert.Equal(whole, painter.Skipmap);
    }

    [Fact]
    public void A_brush_whose_picture_is_gone_paints_with_a_disc()
    {
        var picture = new Texture(8, 8);
        // DestroyNow takes effect at once, so the brush is built from a picture that is already
        // dead and has to make its own texture and pixmap.
        EngineObject.DestroyNow(picture);
        var brush = new CanvasPainterBrush(picture, 8, Color.Red);
        Assert.True(brush.CachedTexture);
        Assert.Equal(new(255, 0, 0), brush.CachedPixmap![4, 4]);
    }

    [SkippableFact]
    public void The_GPU_adds_each_cycle_to_the_tile_and_erases()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var painter = new CanvasPainter_GPU { Brush = new((Texture?)null, 10, Color.Red) };
        // Column 1 begins at 64, so the stamps land at 16, 46, 46 and 31 inside the tile. The
        // second stamp is erased by the third, and the last one must leave the first untouched.
        foreach (var (x, erases) in ((int, bool)[])[(80, false), (110, false), (110, true), (95, false)])
        {
            painter.EraserMode = erases;
            Stamp(painter, x, 20);
            Host.Step();
        }
        var tile = painter.Tiles[new(1, 0)].texture_front!;
        Assert.Equal((Color.Red, Color.Red, 0f), (tile.GetPixel(17, 20), tile.GetPixel(32, 20), tile.GetPixel(47, 20).a));
    }

    [SkippableFact]
    public void The_GPU_paints_every_stamp_of_a_stroke_also_when_the_computer_is_slow()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var brush = new CanvasPainterBrush((Texture?)null, 10, Color.Red);
        var painter = new CanvasPainter_GPU();
        // No frame is drawn while the strokes are made, so the stamps have to wait. Each must
        // remember its own brush, because the painter's brush is null again before the stroke
        // ends.
        Host.Draws = false;
        foreach (var x in (int[])[10, 30, 50])
        {
            painter.Begin();
            painter.Brush = brush;
            painter.Paint(x, 20);
            // The next point of the stroke gets no stamp.
            painter.Brush = null;
            painter.Paint(x + 1, 20);
            painter.End();
            Host.Step();
        }
        var tile = painter.Tiles[new(0, 0)].texture_front!;
        // Each stamp reaches 5 pixels to both sides, so 20 and 40 lie in the gaps.
        Assert.Equal([Color.Red, Color.Clear, Color.Red, Color.Clear, Color.Red],
            new[] { 10, 20, 30, 40, 50 }.Select(x => tile.GetPixel(x, 20)));
    }

    [Fact]
    public void A_pool_trims_its_surplus_in_steps()
    {
        var pool = new Pool<object>(new Things(), capacity: 2, decay: 1) { autoUnregister = true };
        // ToArray takes all twelve things before the first release; otherwise a released one could
        // be handed out again. Two stay in use.
        foreach (var thing in Enumerable.Range(0, 12).Select(_ => pool.Take()).ToArray()[2..]) Assert.Null(pool.Release(thing));
        List<int> counts = [];
        for (var frame = 0; frame < 300; frame++, Host.Step()) counts.Add(pool.count);
        // The count includes the things in use. The surplus over the capacity of 2 goes 10, 7, 5,
        // 3, 2, 1, 0, and Distinct leaves out how many frames each step lasts.
        Assert.Equal([12, 9, 7, 5, 4, 3, 2], counts.Distinct());
    }

    [Fact]
    public void A_pool_takes_back_the_very_item_even_if_another_one_is_equal()
    {
        // Both things are equal by value, so the pool has to compare references to know which one
        // came back.
        var pool = new Pool<object>(new Things(), decay: float.PositiveInfinity) { autoUnregister = true };
        var things = new[] { pool.Take(), pool.Take() };
        pool.Release(things[0]);
        Assert.Same(things[1], Assert.Single(pool.Taken));
    }

    [Fact]
    public void Named_hints_build_on_the_unnamed_ones_before_them()
    {
        // The unnamed entry reaches b and c, which follow it, but not a. For c the unreadable x
        // also cancels the earlier 4, and d, which has no entry, gets nothing. Keys ignore case.
        var manager = new SceneObject().AddComponent<PoolManager>(m =>
            m.Hints = ["a: capacity=4, clear=false", "decay=0.5", "b: Capacity=-4", "c: capacity=4, capacity=x"]);
        Assert.Equal(["Hints{Capacity=4, Clear=False}", "Hints{Capacity=-4, Decay=0.5}", "Hints{Decay=0.5}", "Hints{}"],
            "abcd".Select(name => manager.GetHint($"{name}").ToString()));
        var pool = new Pool<object>(new Things(), "b") { autoUnregister = true };
        // A capacity of -4 ends up as 4, with nothing created in advance.
        Assert.Equal((4, 0, 0.5f), (pool.capacity, pool.count, pool.decay));
    }

    [Fact]
    public void Trails_and_spots_fill_their_meshes()
    {
        var trail = new SceneObject().AddComponent<MarkerTrail>();
        foreach (var x in (float[])[0, 0.05f, 0.26f]) trail.AddSegment(new(x, 0, 5), 1, interpolate: true);
        trail.Rebuild(0, 0);
        // Three points give four quads because of the interpolation. The last corner is 0.26 + 1,
        // and the depth of 5 is flattened to 0.
        Assert.Equal((16, new Vector3(1.26f, 1, 0)), (trail.mesh.VertexCount, trail.mesh.Vertices[^1]));
        Assert.Equal([1, 0, 2, 2, 3, 1], trail.mesh.Triangles[..6]);
        trail.segments.Clear();
        trail.Rebuild(0, 0);
        Assert.Equal(0, trail.mesh.VertexCount);

        var marker = new SceneObject().AddComponent<MulticolorMarker>();
        var first = marker.AddSpot(default, 1, update_mesh: false);
        marker.RemoveSpot(first, update_mesh: false);
        // The removed node is used again, with the new place and size.
        Assert.Same(first, marker.AddSpot(new(1, 2, 3), 0.5f, update_mesh: true));
        Vector3[] corners = [new(0.5f, 1.5f, 3), new(0.5f, 2.5f, 3), new(1.5f, 2.5f, 3), new(1.5f, 1.5f, 3)];
        Assert.Equal(corners, marker.mesh!.Vertices[..4]);
        // The spot had the second quad before, which is now empty.
        Assert.All(marker.mesh.Vertices[4..8], corner => Assert.Equal(new(1, 2, 3), corner));
        var written = new Vector3[4];
        first.Value.Update(written, new Color32[4]);
        Assert.Equal(corners, written);
        // The mesh has room for 500 quads of four corners, however few spots there are.
        Assert.Equal(2000, marker.mesh.VertexCount);
    }

    [Fact]
    public void Spots_stay_on_show_until_their_object_is_destroyed()
    {
        var picture = new SceneObject();
        var marker = picture.AddComponent<MulticolorMarker>();
        var shown = picture.GetComponent<MeshFilter>()!.SharedMesh!;
        // Destroying the component alone must not take the mesh with it, since the MeshFilter
        // still shows it. Destroy works by the next step, hence the Step before each check.
        EngineObject.Destroy(marker);
        Host.Step();
        Assert.True(shown.Alive);
        EngineObject.Destroy(picture);
        Host.Step();
        Assert.False(shown.Alive);
    }

    /// <summary>
    /// Makes a stroke of a single point and returns what End reports, the number of changed tiles.
    /// </summary>
    private static int Stamp(CanvasPainter painter, float x, float y)
    {
        painter.Begin();
        painter.Paint(x, y);
        return painter.End();
    }

    /// <summary>
    /// A record without members, so two instances are equal by value though they are different
    /// objects.
    /// </summary>
    private sealed record Thing;

    private sealed class Things : Pool<object>.Gate
    {
        public override object Create(object? args = null) => new Thing();
        public override object Show(object obj, object? args = null, bool force = false) => obj;
    }
}
