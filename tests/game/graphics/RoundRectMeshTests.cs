/*
 * Checks in a stepped scene that a rounded rectangle keeps its mesh, material, collider and shadow
 * object in step with its fields and transform. The usual path is to build one with Add, write
 * fields or move it, call Host.Step, and then read the mesh through MeshOf, the material or the
 * collider. Written values are expected to show after a step, not at the moment of writing.
 * Shadows are rectangles of their own, tied to an owner through shadowObject, and sizes may also
 * come from the children when fitToChildren is set.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests.Drawing;

/// <summary>Rounded rectangles before a camera of one unit a pixel.</summary>
public sealed class RoundRectMeshTests : GameTest
{
    public RoundRectMeshTests() : base(2048, 1536) => AddCamera();

    /// <summary>
    /// Without prepare the rectangle keeps its defaults, on which many expected numbers rest: 100
    /// by 100 units, white, with the pivot in the middle.
    /// </summary>
    private static RoundRectMesh Add(Action<RoundRectMesh>? prepare = null, Transform? parent = null)
    {
        var o = new SceneObject("Rectangle");
        o.Transform.SetParent(parent);
        return o.AddComponent<RoundRectMesh>(r => prepare?.Invoke(r));
    }

    private static Mesh MeshOf(Component c) => c.GetComponent<MeshFilter>()!.SharedMesh!;

    [Theory]
    [InlineData(0, 1, 1, 100, 100, 0)]
    [InlineData(10, 1, 1, 80, 80, 10)]
    [InlineData(110, 1, 1, 1, 1, 50)]
    [InlineData(10, 2, 1, 90, 80, 10)]
    [InlineData(10, -1, 2, 80, 90, 10)]
    public void The_collider_has_the_same_outline(float radius, float scaleX, float scaleY, float w, float h, float edge)
    {
        // The box is the outline less its round edge, and the edge adds the corners back. The edge
        // isn't stretched with the transform, so each axis loses twice the edge divided by its
        // absolute scale: radius 10 at scale 2 gives 100 - 20 / 2 = 90, and a mirrored axis of -1
        // gives 80. Radius 110 is cut to half the side, 50, which would leave a box of 0, so the
        // size stops at 1.
        var r = Add(r => r.roundRect.borderRadius = radius);
        r.Transform.LocalScale = new(scaleX, scaleY, 1);
        Host.Step();
        var collider = r.GetComponent<BoxCollider2D>()!;
        Assert.Equal((new Vector2(w, h), edge), (collider.Size, collider.EdgeRadius));
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(1.6f)]
    public void A_scaled_rectangle_is_touched_exactly_where_it_is_seen(float scale)
    {
        var r = Add(r =>
        {
            r.size = new(200, 100);
            r.roundRect.borderRadius = 40;
        });
        r.Transform.LocalScale = new(scale, scale, 1);
        Host.Step();
        // One quadrant is scanned, a little past the half size of 100 by 50. Points are in the
        // rectangle's own units and are multiplied by the scale only for the ray, so the same
        // outline is expected at both scales.
        for (var x = 0; x <= 120; x += 3)
            for (var y = 0; y <= 70; y += 3)
            {
                // The middles of the round corners lie 40 units inside the edges.
                var beyondMiddles = Vector2.Max(new Vector2(x, y) - new Vector2(60, 10), Vector2.Zero).Magnitude;
                // The distance is taken from the nearest corner middle, or is 0 inside the inner
                // box. At (90, 39) the offset is (30, 29), about 41.7 long, so the ray must miss
                // although the point lies within the 200 by 100 box. A band of one unit around the
                // outline is left out, where a tiny deviation could decide either way.
                var isOnEdge = MathF.Abs(beyondMiddles - 40) < 1;
                if (isOnEdge) continue;
                var ray = new Ray(new Vector3(x * scale, y * scale, -10), Vector3.Forward);
                Assert.True(beyondMiddles < 40 == Physics.Raycast2D(ray, out _), $"at {x}, {y}");
            }
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0, 1, 0)]
    [InlineData(1, 1, 90)]
    public void A_rectangle_that_shrank_to_nothing_is_not_touched(float scaleX, float scaleY, float turn)
    {
        var r = Add(r => r.roundRect.borderRadius = 50);
        // This step gives the rectangle a collider of full size first, so the test covers
        // shrinking and not just starting out small. The third case keeps its scale and is turned
        // edge-on to the ray instead.
        Host.Step();
        r.Transform.LocalScale = new(scaleX, scaleY, 1);
        r.Transform.LocalRotation = Quaternion.Euler(0, turn, 0);
        Host.Step();
        Assert.False(Physics.Raycast2D(new Ray(new Vector3(10, 0, -10), Vector3.Forward), out _));
    }

    [Fact]
    public void A_rectangle_that_was_never_shown_can_be_faded()
    {
        Author("resources/Board.yaml", "{ active: false, with: { RoundRectMesh: {} } }");
        var board = EngineObject.Clone(Assets.Load<SceneObject>("Board")!);
        // The board is still inactive here, so the alpha is written before the rectangle has ever
        // been shown, and it must survive until activation builds the picture.
        Fading.SetAlpha(board, 0.5f);
        board.SetActive(true);
        Host.Step();
        Assert.Equal(0.5f, MeshOf(board.Transform).Colors[0].a, 0.01f);
    }

    [Fact]
    public void Written_fields_show_in_the_next_picture()
    {
        var r = Add();
        Host.Step();
        Assert.Equal((new Vector3(100, 100), Color.White), (MeshOf(r).Bounds.Size, MeshOf(r).Colors[0]));
        Assert.Equal(1, r.materialForRendering!.GetFloat("_BorderBlur"), 0.001f);

        r.color = Color.Red;
        r.raycastTarget = false;
        r.roundRect.borderColor = Color.Blue;
        Host.Step();
        Assert.Equal((Color.Red, false, Color.Blue),
            (MeshOf(r).Colors[0], r.GetComponent<BoxCollider2D>()!.Enabled, r.materialForRendering!.GetColor("_BorderColor")));

        r.size = new(180, 280);
        // With the pivot at (0, 0) the lower left corner sits on the origin, so the upper corner
        // equals the size.
        r.pivot = new(0, 0);
        Host.Step();
        Assert.Equal((new Vector3(0, 0), new Vector3(180, 280)), (MeshOf(r).Bounds.Min, MeshOf(r).Bounds.Max));
    }

    [Fact]
    public void A_rectangle_fits_what_lies_below_it_but_not_its_shadow()
    {
        var r = Add(r =>
        {
            r.roundRect.fitToChildren = true;
            r.roundRect.fitMargin = new(5, 5);
        });
        // The shadow is a child of the rectangle and far larger than the other child. If it
        // counted as content, the rectangle would grow to at least 900.
        r.shadowObject = Add(s => s.size = new(900, 900), r.Transform);
        var child = new SceneObject("Child");
        child.Transform.SetParent(r.Transform);
        child.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(new Rect(10, 20, 40, 20));
        child.AddComponent<MeshRenderer>();
        // The quad covers 10 to 50 by 20 to 40, and the margin of 5 on every side makes that 5 to
        // 55 by 15 to 45, hence 50 by 30. Several steps also show that the margin isn't added anew
        // on each pass.
        Host.Step(5);
        Assert.Equal(new(50, 30), r.size);
        Assert.Equal((new Vector3(5, 15), new Vector3(55, 45)), (MeshOf(r).Bounds.Min, MeshOf(r).Bounds.Max));
    }

    [Fact]
    public void A_rectangle_fits_a_caption()
    {
        var r = Add(r => r.roundRect.fitToChildren = true);
        var caption = new SceneObject("Caption");
        caption.Transform.SetParent(r.Transform);
        caption.Transform.LocalPosition = new(60, 50);
        var text = caption.AddComponent<RichText>();
        text.Text = "Hello";
        Host.Step();
        // The rectangle stays at the origin with scale 1, so the bounds of its mesh can be
        // compared with those of the letters directly.
        var letters = text.Bounds;
        Assert.InRange(Vector3.Distance(letters.Min, MeshOf(r).Bounds.Min), 0, 0.01f);
        Assert.InRange(Vector3.Distance(letters.Max, MeshOf(r).Bounds.Max), 0, 0.01f);
    }

    [Fact]
    public void The_shadow_follows_fades_and_ends_with_its_rectangle()
    {
        var shadow = Add(s => s.Transform.Position = new(0, 0, 50));
        var r = Add(r =>
        {
            r.shadowObject = shadow;
            r.roundRect.shadowColor = Color.Green;
            r.roundRect.shadowPosition = new(9, 9);
        });
        // Starting at scale zero makes sure that the shadow picks up its place and scale again
        // once the rectangle appears.
        r.Transform.LocalScale = Vector3.Zero;
        Host.Step(2);
        r.Transform.Position = new(30, 40, 5);
        r.Transform.LocalScale = new(2, 3, 1);
        Host.Step(2);

        // This shadow is no child of the rectangle: it takes over x, y and scale but keeps its own
        // z of 50, which leaves it behind.
        Assert.Equal((new Vector3(30, 40, 50), new Vector3(2, 3, 1)), (shadow.Transform.Position, shadow.Transform.LocalScale));
        Assert.Equal((Color.Clear, Color.Green),
            (r.materialForRendering!.GetColor("_ShadowColor"), shadow.materialForRendering!.GetColor("_ShadowColor")));
        // Half the size, 50, plus the shadow offset of 9 gives 59. The shadow colour goes to the
        // shadow's material only, or it would be drawn twice.
        Assert.Equal(new Vector3(59, 59), MeshOf(shadow).Bounds.Max);
        Assert.Equal((Color.Clear, false), (MeshOf(shadow).Colors[0], shadow.GetComponent<BoxCollider2D>()!.Enabled));

        r.color.a = 0.5f;
        Host.Step();
        Assert.Equal(0.5f, shadow.materialForRendering!.GetColor("_ShadowColor").a);

        // The shadow stands outside the rectangle's hierarchy, so destroying the owner doesn't
        // remove it by itself; the rectangle has to do that.
        EngineObject.Destroy(r.SceneObject);
        Host.Step();
        Assert.False(shadow);
    }

    [Fact]
    public void A_shadow_stays_behind_a_panel_that_appears_from_scale_zero()
    {
        var panel = Add();
        panel.shadowObject = Add(parent: panel.Transform);
        var shadow = panel.shadowObject.Transform;
        // As a child, this shadow keeps a local depth of 50, so it should end at 5 + 50 = 55. A
        // parent scale of zero makes it impossible to work a local place back from a world place,
        // so the depth must not be recomputed in that state.
        shadow.LocalPosition = new(0, 0, 50);
        panel.Transform.LocalScale = Vector3.Zero;
        Host.Step(2);
        panel.Transform.LocalScale = Vector3.One;
        panel.Transform.Position = new(30, 40, 5);
        Host.Step();
        Assert.Equal(new Vector3(30, 40, 55), shadow.Position);
    }

    [Fact]
    public void Outside_of_the_view_a_panel_fits_its_children_and_has_its_shadow_with_it()
    {
        var shadow = Add();
        var panel = Add(p =>
        {
            p.roundRect.fitToChildren = true;
            p.shadowObject = shadow;
        });
        Add(child => child.size = new(600, 200), panel.Transform);
        Host.Step();
        // The view reaches about 1024 units to either side, so the panel is out of sight before
        // the margin changes. The new size, 600 + 2 × 5 by 200 + 2 × 5, therefore can't depend on
        // the panel being drawn.
        panel.Transform.Position = new(3000, 0, 0);
        panel.roundRect.fitMargin = new(5, 5);
        Host.Step(2);
        Assert.Equal((new Vector2(610, 210), new Vector3(3000, 0, 0)), (panel.size, shadow.Transform.Position));
    }

    [Fact]
    public void In_the_interface_it_is_as_large_as_its_rectangle()
    {
        var canvas = new SceneObject("Canvas", typeof(Canvas));
        var r = Child(canvas, "Panel").AddComponent<RoundRectGraphic>();
        ((Rectangle)r.Transform).SizeDelta = new(300, 200);
        Host.Step(2);
        Assert.Equal(new(300, 200), r.Bounds.Size);

        r.roundRect.gradientPosition = new(40, 0);
        Host.Step();
        Assert.Equal(40, r.SharedMaterial!.GetVector("_GradientXYWH").x);
    }
}
