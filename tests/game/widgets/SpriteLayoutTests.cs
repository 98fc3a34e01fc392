/*
 * Checks how SpriteGUIController and its widgets size, place and hit-test menus. The constructor
 * makes the controller, whose root widget and camera are then ready for use; Widget hangs boxes
 * below that root, and a step of Host lets the layout run before anything is read. One unit is one
 * pixel and the origin lies in the middle, so the window reaches from -500 to 500 and from -300 to
 * 300, with y upwards. Further tests cover a camera that fits the world between menus and a
 * listener that reports changed values.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;
using static Kelvo.ToolKit.Widgets.SpriteGUIWidget;

namespace JollyDish.Tests.Widgets;

/// <summary>In a window of 1000 × 600 pixels.</summary>
public sealed class SpriteLayoutTests : GameTest
{
    private readonly SpriteGUIController menus;

    public SpriteLayoutTests() : base(1000, 600)
    {
        var home = new SceneObject("Menus") { Layer = 5 };
        menus = home.AddComponent<SpriteGUIController>();
    }

    /// <summary>
    /// Uses one unit for both axes, so the cases differ only in unit, fit, scale and turning.
    /// </summary>
    private static void Normalize(SpriteGUIWidget widget, CoordinateUnits unit, FitRules fit, Vector2 scale, bool turned)
    {
        widget.NormalizationUnitX = unit;
        widget.NormalizationUnitY = unit;
        widget.NormalizationFit = fit;
        widget.NormalizationScale = scale;
        widget.NormalizationFlipXY = turned;
    }

    /// <summary>
    /// The box is set before the rules run, so a rule may replace it. Without a parent the widget
    /// goes directly below the root.
    /// </summary>
    private SpriteGUIWidget Widget(string name, float width, float height, Action<SpriteGUIWidget>? rules = null,
        SpriteGUIWidget? parent = null) =>
        Child((parent ? parent : menus.root_widget!).SceneObject, name).AddComponent<SpriteGUIWidget>(w =>
        {
            w.NonmeshBounds = new(default, new(width, height));
            rules?.Invoke(w);
        });

    /// <summary>
    /// For the box of 100 by 50, Width gives 200 / 100 = 2 on both axes, and turned it divides by
    /// the height, 200 / 50 = 4. FitAspect takes the smaller of 1000 / 100 and 600 / 50, so 10. Fit
    /// treats each axis alone: half the screen is 500 / 100 = 5 and 300 / 50 = 6. Self takes the
    /// numbers as the scale, and None leaves it at 1.
    /// </summary>
    public static TheoryData<CoordinateUnits, FitRules, float, float, bool, string> Sizes => new()
    {
        { CoordinateUnits.Pixel, FitRules.Width, 200, 200, false, "(2, 2, 1)" },
        { CoordinateUnits.Pixel, FitRules.Width, 200, 200, true, "(4, 4, 1)" },
        { CoordinateUnits.Pixel, FitRules.Height, 100, 100, false, "(2, 2, 1)" },
        { CoordinateUnits.Pixel, FitRules.Fit, 50, 100, false, "(0.5, 2, 1)" },
        { CoordinateUnits.Parent, FitRules.FitAspect, 1, 1, false, "(10, 10, 1)" },
        { CoordinateUnits.Screen, FitRules.Fit, 0.5f, 0.5f, false, "(5, 6, 1)" },
        { CoordinateUnits.Self, FitRules.Fit, 3, 2, false, "(3, 2, 1)" },
        { CoordinateUnits.None, FitRules.Fit, 3, 2, false, "(1, 1, 1)" },
    };

    [Theory]
    [MemberData(nameof(Sizes))]
    public void A_widget_of_100_by_50_takes_its_size(CoordinateUnits unit, FitRules fit, float x, float y, bool turned, string expected)
    {
        var widget = Widget("Widget", 100, 50, w => Normalize(w, unit, fit, new(x, y), turned));
        Host.Step();
        Assert.Equal(expected, widget.Transform.LocalScale.ToString());
    }

    /// <summary>
    /// With NormalizeBounds the box changes and the scale stays at 1. Half the parent's height is
    /// 300, and the box's shape of 2 to 1 makes the width 600. FitAspect uses the smaller side,
    /// 600, for both, and turning swaps 1000 by 600 into 600 by 1000.
    /// </summary>
    [Theory]
    [InlineData(CoordinateUnits.Pixel, FitRules.Width, 200, 100, false, 200, 100)]
    [InlineData(CoordinateUnits.Parent, FitRules.Height, 1, 0.5f, false, 600, 300)]
    [InlineData(CoordinateUnits.Parent, FitRules.FitAspect, 1, 1, false, 600, 600)]
    [InlineData(CoordinateUnits.Parent, FitRules.Fit, 1, 1, true, 600, 1000)]
    [InlineData(CoordinateUnits.Self, FitRules.Fit, 3, 2, false, 3, 2)]
    public void A_widget_that_keeps_its_scale_takes_a_new_box(
        CoordinateUnits unit, FitRules fit, float x, float y, bool turned, float width, float height)
    {
        var widget = Widget("Widget", 100, 50, w =>
        {
            w.NormalizeBounds = true;
            Normalize(w, unit, fit, new(x, y), turned);
        });
        Host.Step();
        Assert.Equal((Vector3.One, new Vector3(width, height)), (widget.Transform.LocalScale, widget.GetBounds().Size));
    }

    /// <summary>
    /// The camera draws only into the upper half of the window. The root's upper right corner must
    /// still land on pixel 1000, 600, the corner of that half.
    /// </summary>
    [Fact]
    public void The_root_fills_a_view_that_is_lower_than_the_screen()
    {
        menus.cam!.Viewport = new(0, 0.5f, 1, 0.5f);
        Host.Step();
        var corner = menus.root_widget!.Transform.TransformPoint(menus.root_widget.GetBounds().Max);
        Assert.Equal(new Vector2(1000, 600), (Vector2)menus.cam.WorldToScreen(corner));
    }

    /// <summary>
    /// While hidden, the widget misses the resizing. Once shown, it has to find the new right edge,
    /// half of 2000, by itself.
    /// </summary>
    [Fact]
    public void A_widget_that_was_hidden_while_the_window_changed_is_shown_in_its_place()
    {
        var corner = Widget("Corner", 100, 50, w => w.AlignmentX = Alignments.End);
        Host.Step(3);
        corner.SceneObject.SetActive(false);
        Host.Resize(2000, 600);
        Host.Step(3);
        corner.SceneObject.SetActive(true);
        Host.Step(3);
        Assert.Equal(1000, corner.Transform.LocalPosition.x);
    }

    /// <summary>
    /// The widget's own box has no size, so the width must come from the text. Its right edge stays
    /// at 500 when the longer word replaces the short one, and a press on the middle of the text
    /// must find the widget.
    /// </summary>
    [Fact]
    public void A_caption_has_the_size_of_its_present_text()
    {
        var widget = Widget("Caption", 0, 0, w =>
        {
            w.AlignmentX = Alignments.End;
            w.UseOriginX = true;
            w.Origin = new(1, 0);
        });
        var caption = widget.SceneObject.AddComponent<RichText>();
        foreach (var text in (string[])["Hi", "Hello"])
        {
            caption.Text = text;
            Host.Step();
            Assert.Equal(500, widget.Transform.LocalPosition.x + caption.TextBounds.Max.x, 0.01f);
        }
        Host.Pointer.Press(menus.cam!.WorldToScreen(widget.Transform.TransformPoint(caption.TextBounds.center)));
        Host.Step();
        Assert.Same(widget, menus.ClickedWidget);
    }

    /// <summary>
    /// The controller made by the constructor is destroyed first, so the widget really wakes
    /// without one. The new controller gets the container afterwards and must still lay out what is
    /// in it.
    /// </summary>
    [Fact]
    public void Menus_that_woke_before_their_controller_are_laid_out_too()
    {
        EngineObject.DestroyNow(menus.SceneObject);
        var container = new SceneObject("Container");
        var widget = Child(container, "Widget").AddComponent<SpriteGUIWidget>(w => w.AlignmentX = Alignments.End);
        new SceneObject("Menus").AddComponent<SpriteGUIController>(m => m.root_container = container);
        Host.Step();
        Assert.Equal(500, widget.Transform.LocalPosition.x);
    }

    /// <summary>
    /// The place is the window's edge, less half the box, plus the offset. Across that is 500 - 50
    /// - 10 = 440; upwards it is -300 + 25 + 25 = -250, since half of Self is half the height of
    /// 50. In the window of 600 by 1000 the edges are 300 and -500, which gives 240 and -450.
    /// </summary>
    [Fact]
    public void A_corner_stays_in_its_corner_whatever_changes()
    {
        var corner = Widget("Corner", 100, 50, w =>
        {
            w.AlignmentX = Alignments.End;
            w.AlignmentY = Alignments.Start;
            w.UseOriginX = true;
            w.UseOriginY = true;
            w.Origin = new(1, 0);
            w.AlignmentUnitsX = CoordinateUnits.Pixel;
            w.AlignmentUnitsY = CoordinateUnits.Self;
            w.AlignmentOffset = new(-10, 0.5f);
        });
        Host.Step();
        Assert.Equal(new Vector3(440, -250), corner.Transform.LocalPosition);
        Assert.Equal("(940, 50, 2)", menus.cam!.WorldToScreen(corner.Transform.Position).ToString());
        Host.Resize(600, 1000);
        Host.Step();
        Assert.Equal(new Vector3(240, -450), corner.Transform.LocalPosition);
        corner.AlignmentOffset = default;
        Host.Step();
        Assert.Equal(new Vector3(250, -475), corner.Transform.LocalPosition);
        // The controller makes the x scale follow y, and the camera's size is half the height
        // times that scale: 500 × 3 = 1500.
        menus.Transform.LocalScale = new(2, 3, 1);
        Host.Step();
        Assert.Equal((new Vector3(3, 3, 1), 1500f), (menus.Transform.LocalScale, menus.cam.Size));
    }

    /// <summary>
    /// The children are 10, 20 and 10 wide and leave 60 of the row's 100 free. Distribute puts 30
    /// into each of the two inner gaps; Spread puts 15 before, between and after them, so A begins
    /// at -35. Expected values are pivots and not left edges: at Start, B covers -40 to -20 and
    /// stands at -30.
    /// </summary>
    [Theory]
    [InlineData(DistributeModes.Start, "-50 -30 -20")]
    [InlineData(DistributeModes.Middle, "-20 0 10")]
    [InlineData(DistributeModes.End, "10 30 40")]
    [InlineData(DistributeModes.Distribute, "-50 0 40")]
    [InlineData(DistributeModes.Spread, "-35 0 25")]
    public void Children_stand_in_a_row_by_name(DistributeModes mode, string expected)
    {
        var row = Widget("Row", 100, 20, w =>
        {
            w.DistributeAxis = DistributeAxes.X;
            w.DistributeMode = mode;
        });
        // Their pivots: left edge, middle, left edge. The last is mirrored.
        var c = Widget("C", 0, 0, w => w.NonmeshBounds = new(new(-5, 0), new(10, 10)), row);
        c.Transform.LocalScale = new(-1, 1, 1);
        var a = Widget("A", 0, 0, w => w.NonmeshBounds = new(new(5, 0), new(10, 10)), row);
        // A row within the row: it must centre its own child, moving it from 9 to 0, while it is
        // itself placed by its parent.
        var b = Widget("B", 20, 10, w =>
        {
            w.DistributeAxis = DistributeAxes.X;
            w.DistributeMode = DistributeModes.Middle;
        }, row);
        var inner = Widget("Inner", 4, 4, parent: b);
        inner.Transform.LocalPosition = new(9, 0);
        Host.Step();
        Assert.Equal(expected, string.Join(' ', new[] { a, b, c }.Select(w => MathF.Round(w.Transform.LocalPosition.x))));
        Assert.Equal(0, inner.Transform.LocalPosition.x);
    }

    /// <summary>
    /// At height 300 the boxes lie inside one another: Far from 300 to 700, Near from 450 to 550,
    /// Later from 475 to 525 and Half from 490 to 510. Near and Later have the same depth, and
    /// Later wins.
    /// </summary>
    [Fact]
    public void The_pointer_meets_the_nearest_opaque_widget()
    {
        InputMT.trackingMode = TrackingMode.Engine;
        Widget("Far", 400, 400, w => w.CollisionMode = CollisionModes.Geometry).Transform.LocalPosition = new(0, 0, 5);
        var near = Widget("Near", 100, 100, w => w.CollisionMode = CollisionModes.Geometry);
        var later = Widget("Later", 50, 50, w => w.CollisionMode = CollisionModes.Geometry);
        // One opaque and one clear pixel, with a sharp edge between them. At 491 Half is hit,
        // while at 509 its clear side lets the pointer through to Later.
        var picture = new Texture(2, 1) { Filter = TextureFilter.Point };
        picture.SetPixels([Color.White, Color.Clear]);
        var half = Widget("Half", 20, 20);
        half.SceneObject.AddComponent<MeshRenderer>().SharedMaterial = new("SVG/Color") { MainTexture = picture };
        Host.Step(2);
        Assert.Equal("- Far Near Later Half Later", string.Join(' ', new[] { 250, 350, 460, 480, 491, 509 }.Select(Under)));
        Host.Pointer.Press(new(460, 300));
        Host.Step();
        Assert.Equal((near, near), (menus.ClickedWidget, menus.WidgetUnderMouse));
        // The emulated hit lasts two frames and covers the real pointer, which still rests on
        // Near. In the third frame Near is found again.
        menus.EmulateMouseCollision(later, 2);
        Host.Step(2);
        Assert.Equal((null, later, near), (menus.ClickedWidget, menus.WidgetUnderMouse, menus.LastWidgetUnderMouse));
        Host.Step();
        Assert.Equal(near, menus.WidgetUnderMouse);

        string Under(int x)
        {
            Host.Pointer.Move(new(x, 300));
            Host.Step();
            return menus.WidgetUnderMouse?.Name ?? "-";
        }
    }

    /// <summary>
    /// Scaled by 2, the triangle has its right angle at pixel 700, 300 and legs of 100. The point
    /// 40, 40 from there lies inside, as 80 is below 100; 60, 60 lies beyond the slanted side,
    /// though still within the bounding box.
    /// </summary>
    [Fact]
    public void A_turned_mesh_is_hit_where_it_is_seen()
    {
        var o = Child(menus.root_widget!.SceneObject, "Mesh");
        o.Transform.LocalPosition = new(200, 0);
        o.Transform.LocalScale = new(2, 2, 1);
        o.AddComponent<MeshFilter>().SharedMesh =
            new() { Vertices = [new(0, 0), new(0, 50), new(50, 0)], Uv = [default, new(0, 1), new(1, 0)], Triangles = [0, 1, 2] };
        o.AddComponent<MeshCollider>();
        var widget = o.AddComponent<SpriteGUIWidget>(w => w.CollisionMode = CollisionModes.Geometry);
        Host.Step();
        Assert.Equal((true, false), (Hit(740, 340), Hit(760, 360)));

        bool Hit(float x, float y) => widget.DetectCollision(menus.cam!.ScreenRay(new(x, y)), 1000);
    }

    /// <summary>
    /// A scale of 0 has no inverse, so a point on the ray has no place in the widget's own units.
    /// The answer must still be a plain no.
    /// </summary>
    [Fact]
    public void A_widget_that_has_shrunk_to_nothing_is_not_hit()
    {
        var widget = Widget("Small", 100, 100);
        widget.CollisionMode = CollisionModes.Geometry;
        widget.Transform.LocalScale = new(0, 0, 1);
        Assert.False(widget.DetectCollision(menus.cam!.ScreenRay(new(900, 100)), 1000));
    }

    /// <summary>
    /// Top leaves the heights 0 to 500 free and Left the pixels from 200 on, a space of 800 by 500.
    /// The target of 80 by 50 units fits it exactly at 10 pixels a unit, so its middle, x 120,
    /// lands on pixel 600.
    /// </summary>
    [Fact]
    public void A_game_camera_shows_its_part_of_the_world_between_the_menus()
    {
        var top = Widget("Top", 1000, 100);
        top.Transform.LocalPosition = new(0, 250);
        var left = Widget("Left", 200, 600);
        left.Transform.LocalPosition = new(-400, 0);
        var world = new SceneObject("World").AddComponent<Camera>();
        world.SceneObject.AddComponent<SpriteGUICamFitter>(f =>
        {
            f.GUI_Camera = menus.cam;
            f.AnchorUp = top;
            f.AnchorLeft = left;
            f.TargetRect = new(80, 100, 80, 50);
        });
        Host.Step(5);
        Assert.Equal((500f, 0f), (Round(world.WorldToScreen(new(120, 150)).y), Round(world.WorldToScreen(new(120, 100)).y)));
        Assert.Equal(600, Round(world.WorldToScreen(new(120, 100)).x));
        // Now Top covers the whole window and no space is left; the camera's size must not become
        // infinite or undefined.
        top.SetBounds(default, new(1000, 5000));
        Host.Step();
        Assert.True(float.IsFinite(world.Size));

        static float Round(float value) => MathF.Round(value, 1);
    }

    /// <summary>
    /// Two calls for 3, 3 and 4 mean that the repeated value is passed over. At the first call
    /// saved already holds the new 3, and at the second it still holds the old one. A listener made
    /// with a starting value of 4 stays silent when 4 comes.
    /// </summary>
    [Fact]
    public void A_listener_for_changes_acts_on_the_first_value_and_on_every_other()
    {
        List<int> before = [];
        // Declared before it is made because the action reads the listener itself.
        ChangeListener<int> listener = null!;
        listener = new(() => before.Add(listener.saved));
        foreach (var value in new[] { 3, 3, 4 }) listener.Update(value);
        Assert.Equal([3, 3], before);
        Assert.True(listener.changed);
        listener = new(() => before.Add(listener.saved), 4);
        listener.Update(4);
        Assert.Equal(2, before.Count);
    }
}
