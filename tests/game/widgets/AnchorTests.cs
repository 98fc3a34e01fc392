/*
 * Checks where anchored objects end up, at a screen edge or beside a neighbour, when the window,
 * camera, parent or text changes. Most tests build objects with Pinned, let Host.Step run frames
 * so that the widgets can place them, and then compare positions or bounds. The window starts at
 * 2048 by 1536, so the view reaches 1024 by 768 units from its centre until a test resizes or
 * zooms. Several tests assert straight after Host.Resize, so the new layout must be in place when
 * it returns. Later tests cover scaling buttons, the container of views and the resizer.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

/// <summary>A 4:3 window with a camera of one unit a pixel.</summary>
public sealed class AnchorTests : GameTest
{
    private readonly Camera camera;

    public AnchorTests() : base(2048, 1536) => camera = AddCamera();

    /// <summary>
    /// The mesh measures 100 by 50 units around its pivot, and the expected numbers rest on that:
    /// at the top right the centre stands at 1024 - 50 = 974 and 768 - 25 = 743. The change
    /// callback runs last, so it can override the anchor and the neighbour.
    /// </summary>
    private static SceneObject Pinned(
        AnchorType anchor, SceneObject? beside = null, Action<AnchorWidget>? change = null, SceneObject? parent = null)
    {
        var o = new SceneObject(anchor.ToString());
        o.Transform.SetParent(parent?.Transform);
        // Set after the parent and in world space, so the start is (1, 2, 3) under whatever
        // parent. AnchorType.None keeps this place, while the screen anchors replace x and y and
        // keep the z of 3.
        o.Transform.Position = new(1, 2, 3);
        o.AddComponent<MeshFilter>().SharedMesh = new() { Vertices = [new(-50, -25), new(-50, 25), new(50, 25)], Triangles = [0, 1, 2] };
        o.AddComponent<MeshRenderer>();
        o.AddComponent<AnchorWidget>(a =>
        {
            a.anchor = anchor;
            a.relativeWidget = beside;
            change?.Invoke(a);
        });
        return o;
    }

    /// <summary>Gives the camera its size as late as the fitters of some scenes do.</summary>
    private sealed class LateZoom : Script
    {
        protected override void OnStart() => GetComponent<Camera>()!.Size = 600;
    }

    [Fact]
    public void Objects_stand_at_the_screen_or_beside_each_other_and_follow_the_window()
    {
        SceneObject corner = Pinned(AnchorType.TopRight), middle = Pinned(AnchorType.Center), free = Pinned(AnchorType.None);
        // RelativeRight makes the right edge meet the neighbour's left edge, 974 - 100 = 874.
        // RelativeBottom hangs the object under its neighbour, 743 - 50 = 693. The second one
        // depends on the first, so a chain has to settle too.
        SceneObject beside = Pinned(AnchorType.RelativeRight, corner), below = Pinned(AnchorType.RelativeBottom, beside);
        Host.Step(2);
        Assert.Equal("(974, 743, 3) (0, 0, 3) (1, 2, 3) (874, 743, 3) (874, 693, 3)", Places());
        // Half the width is now 1280, so the corner moves by 256 to 1230 and its two dependants
        // move along, while the centred and the free object stay.
        Host.Resize(2560, 1536);
        Assert.Equal("(1230, 743, 3) (0, 0, 3) (1, 2, 3) (1130, 743, 3) (1130, 693, 3)", Places());

        string Places() => string.Join(' ', new[] { corner, middle, free, beside, below }.Select(o => o.Transform.Position));
    }

    [Fact]
    public void An_object_that_was_moved_since_keeps_its_distance_from_the_anchor()
    {
        var corner = Pinned(AnchorType.TopRight);
        Host.Step(2);
        // The move turns (974, 743) into (874, 763). Each resize must shift x by the change in
        // half width only, 874 + 256 = 1130 and back again, so the manual distance neither gets
        // lost nor adds up.
        corner.Transform.LocalPosition += new Vector3(-100, 20, 0);
        foreach (var (width, x) in (ReadOnlySpan<(int, int)>)[(2560, 1130), (2048, 874)])
        {
            Host.Resize(width, 1536);
            Assert.Equal($"({x}, 763, 3)", $"{corner.Transform.Position}");
        }
    }

    [Fact]
    public void A_hidden_object_that_its_neighbour_places_is_shown_at_its_anchor()
    {
        var hidden = new SceneObject("Parent");
        hidden.SetActive(false);
        var corner = Pinned(AnchorType.TopRight, parent: hidden);
        // This neighbour is active while the corner is still hidden, so it needs the corner's
        // place before the corner has run a frame of its own. That early placing must not spoil
        // the position once the parent is shown.
        var beside = Pinned(AnchorType.RelativeRight, corner);
        Host.Step(2);
        hidden.SetActive(true);
        Host.Step(2);
        Assert.Equal("(974, 743, 3) (874, 743, 3)", $"{corner.Transform.Position} {beside.Transform.Position}");
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_caption_that_gets_its_text_late_stays_in_the_window_although_its_neighbour_came_first(bool isHidden)
    {
        var parent = new SceneObject("Parent");
        parent.SetActive(!isHidden);
        var caption = Child(parent, "Caption").AddComponent<RichText>(t => t.Text = "0");
        // No anchor is set, so the default applies, which puts the right edge at the window's edge
        // of 1024. The wait of 5 frames is longer than the 3 steps below, so the longer text
        // arrives before the wait is over.
        caption.SceneObject.AddComponent<AnchorWidget>(a => a.waitFrameToResize = 5);
        Pinned(AnchorType.RelativeRight, caption.SceneObject);
        Host.Step(3);
        caption.Text = "A hundred points";
        parent.SetActive(true);
        Host.Step(6);
        Assert.Equal(1024, caption.Bounds.Max.x, 2f);
    }

    [Fact]
    public void An_object_waits_for_a_camera_that_is_switched_on_later()
    {
        camera.SceneObject.SetActive(false);
        var corner = Pinned(AnchorType.TopRight);
        // With no active camera there is no screen to anchor to. These frames must not use up the
        // placing, because a single step after the camera returns has to be enough.
        Host.Step(5);
        camera.SceneObject.SetActive(true);
        Host.Step();
        Assert.Equal("(974, 743, 3)", $"{corner.Transform.Position}");
    }

    [Fact]
    public void Offset_and_scale_of_the_screen_class_count_once()
    {
        var first = Pinned(AnchorType.None, change: a =>
        {
            a.applyScaleCoef = true;
            // The window is 4:3, yet the offset stored under AspectOthers applies, as no 4:3
            // offset is given. Counted once it gives x = 1 + 10 = 11; twice would give 21, and the
            // scale would be 4 instead of 2.
            a.offset[VornAppAspectRatio.AspectOthers] = new(10, 0, 0);
            a.scaleCoef[VornAppAspectRatio.Aspect4by3] = new(2, 2, 1);
        });
        // Its neighbour places it early, and each is anchored to the other.
        var second = Pinned(AnchorType.RelativeTop, first, a => a.waitFrameToResize = 0);
        // The loop can be closed only now, since the second object did not exist when the first
        // was built.
        first.GetComponent<AnchorWidget>()!.relativeWidget = second;
        Host.Step(3);
        Assert.Equal((new Vector3(11, 2, 3), new Vector3(2, 2, 1)), (first.Transform.Position, first.Transform.LocalScale));
        // The doubled height of the first object counts: 2 + 50 reaches its top edge, and 25 more
        // is half the height of the second.
        Assert.Equal(new Vector3(11, 77, 3), second.Transform.Position);
    }

    [Fact]
    public void A_copy_of_a_placed_object_stands_like_its_original()
    {
        var card = Pinned(AnchorType.TopRight, change: a =>
        {
            a.applyScaleCoef = true;
            a.offset[VornAppAspectRatio.AspectOthers] = new(0, 0, -30);
            a.scaleCoef[VornAppAspectRatio.Aspect4by3] = new(2, 2, 1);
        });
        Host.Step(2);
        // The source already carries its offset and scale. Applying them again to the copy would
        // give z = -57 and a scale of 4 instead of -27 and 2. The x of 974 comes from the unscaled
        // half width of 50.
        var copy = EngineObject.Clone(card);
        Host.Step(2);
        Assert.Equal("(974, 743, -27) (2, 2, 1)", $"{copy.Transform.Position} {copy.Transform.LocalScale}");
    }

    [Fact]
    public void A_button_keeps_the_size_of_its_screen_after_touches()
    {
        var button = Pinned(AnchorType.TopRight, change: a =>
        {
            a.applyScaleCoef = true;
            a.scaleCoef[VornAppAspectRatio.Aspect4by3] = new(2, 2, 1);
            a.scaleCoef[VornAppAspectRatio.Aspect195by90] = new(3, 3, 1);
        });
        button.AddComponent<ButtonWidget>();
        button.AddComponent<ButtonSelectReaction>(r => r.scaleAmount = 0.5f);
        Host.Step(2);
        ExpectSize(2);
        // The ratio of about 2.33 selects the Aspect195by90 entry, so the resting scale goes from
        // 2 to 3.
        Host.Resize(3360, 1440);
        ExpectSize(3);
        // The button is entered and pressed with no frame in between, so the next resize comes in
        // the middle of a reaction. The resting size must then be the one for 4:3, not a leftover
        // of the enlarged one.
        button.SendMessage("OnMouseEnterMT");
        button.SendMessage("OnMouseDownMT");
        Host.Resize(1024, 768);
        ExpectSize(2);

        void ExpectSize(float size)
        {
            // Size is compared only after Exit and UpAsButton, when the button should be at rest
            // again; half a second lets each reaction finish.
            foreach (var message in (string[])["Enter", "Exit", "Down", "UpAsButton"])
            {
                button.SendMessage($"OnMouse{message}MT");
                Host.StepSeconds(0.5f);
                if (message is "Exit" or "UpAsButton") Assert.Equal(new Vector3(size, size, 1), button.Transform.LocalScale);
            }
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_button_that_appears_late_grows_inside_its_corner_and_beside_its_neighbour(bool applyScaleCoef)
    {
        // Two dollar signs make only double braces an interpolation, so the single braces stay
        // part of the YAML.
        Author("resources/Late.yaml", $$"""
            with:
              ShowButtonWithDelay: { delay: 0.2, appearTime: 0.1 }
              RoundRectMesh: { size: [100, 50] }
              AnchorWidget: { applyScaleCoef: {{applyScaleCoef}} }
            """);
        var late = EngineObject.Clone(Assets.Load<SceneObject>("Late")!);
        var beside = Pinned(AnchorType.RelativeRight, late);
        // One second outlasts the delay of 0.2 and the appearing time of 0.1, so the full box of
        // 100 by 50 is measured. The neighbour must touch that box, not the smaller one seen while
        // it grows.
        Host.StepSeconds(1);
        var box = late.GetComponent<Renderer>()!.Bounds;
        Assert.Equal("(974, 743, 0) (100, 50, 0)", $"{late.Transform.Position} {box.Size}");
        Assert.Equal(box.Min.x, beside.GetComponent<Renderer>()!.Bounds.Max.x);
    }

    [Fact]
    public void A_panel_that_its_button_enlarges_keeps_the_size_of_its_screen()
    {
        var panel = Pinned(AnchorType.TopRight, change: a =>
        {
            a.applyScaleCoef = true;
            a.scaleCoef[VornAppAspectRatio.Aspect195by90] = new(3, 3, 1);
        });
        var button = new SceneObject("Button");
        button.AddComponent<ButtonSelectReaction>(r =>
        {
            r.scaleObj = panel;
            r.scaleAmount = 0.5f;
        });
        Host.Step(2);
        Host.Resize(3360, 1440);
        button.SendMessage("OnMouseEnterMT");
        Host.StepSeconds(0.5f);
        // The wide screen gives 3 and the button enlarges by half, so 3 * 1.5 = 4.5.
        Assert.Equal(4.5f, panel.Transform.LocalScale.x);
    }

    [Fact]
    public void The_container_of_views_follows_zoom_and_window()
    {
        Host.Resize(1920, 1080);
        camera.Size = 682;
        var views = new SceneObject("UIContainer").AddComponent<AdaptUIContainer>().Transform;
        Host.Step();
        // The expected heights all equal the camera size less 768 times the z scale: 682 - 768 =
        // -86, 1364 - 1536 = -172 and, below, 900 - 768 = 132.
        Assert.Equal((Vector3.One, -86f), (views.LocalScale, views.LocalPosition.y));
        camera.Size = 1364;
        Host.Step();
        Assert.Equal((Vector3.One * 2, -172f), (views.LocalScale, views.LocalPosition.y));
        camera.Size = 900;
        Host.Resize(2160, 1080);
        // For this wider window x follows the ratio, 2160 / 1080 = 2 over 1.79, and not the zoom,
        // while z stays 1. The ratio stops counting at 2.4, so 4000 by 1000 gives 2.4 / 1.79
        // instead of 4 / 1.79.
        Assert.Equal(2 / 1.79f, views.LocalScale.x, 1e-4f);
        Assert.Equal((1f, 132f), (views.LocalScale.z, views.LocalPosition.y));
        Host.Resize(4000, 1000);
        Assert.Equal(2.4f / 1.79f, views.LocalScale.x, 1e-4f);
    }

    [Fact]
    public void An_object_in_the_container_of_views_stands_at_the_edge_of_a_wide_window()
    {
        Host.Resize(1920, 1080);
        camera.SceneObject.AddComponent<LateZoom>();
        var views = Child(camera.SceneObject, "UIContainer");
        views.AddComponent<AdaptUIContainer>();
        var corner = Pinned(AnchorType.TopRight, parent: views).GetComponent<Renderer>()!;
        // The zoom changes in OnStart and the container adapts to it, so the corner is right only
        // if it is placed against the final size and the parent's final scale. At size 600 the
        // half width is about 1066.7.
        Host.Step(3);
        Assert.Equal(camera.HalfWidth, corner.Bounds.Max.x, 0.1f);
        Assert.Equal(camera.Size, corner.Bounds.Max.y, 0.1f);
    }

    [Fact]
    public void Height_and_width_are_corrected_for_chosen_screens()
    {
        var o = new SceneObject("Title");
        o.AddComponent<VnResizerX>(r => r.aspectPosCorrect = r.aspectScaleCorrect = [VornAppAspectRatio.Aspect16by9]);
        Assert.Equal((Vector3.Zero, Vector3.One), (o.Transform.LocalPosition, o.Transform.LocalScale));
        // 1800 by 1000 is 1.8, not exactly 16:9, and still counts as Aspect16by9. The copy starts
        // out corrected, so a second correction would show as a different height or width.
        Host.Resize(1800, 1000);
        var copy = EngineObject.Clone(o);
        foreach (var place in (Transform[])[o.Transform, copy.Transform])
            Assert.Equal("(0, -86, 0) (1.2, 1, 1)", $"{place.LocalPosition} {place.LocalScale}");
    }
}
