/*
 * Checks the widgets that fit a scene to the shape of the window: presets chosen by aspect ratio,
 * rules chosen by active state, a shader mask between anchors, and positions and scales corrected
 * by shape. The constructor sets up a camera and the container bindings before each test. Tests
 * then resize the window through Host or call Setup directly, and compare the transforms with
 * values picked so that each shape can be told apart.
 */
using Autofac;
using Kelvo.Engine;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;
using static Kelvo.ToolKit.Widgets.AspectRatioType;

namespace JollyDish.Tests.Widgets;

public sealed class AspectTests : GameTest
{
    public AspectTests()
    {
        AddCamera();
        Context.InstallProject(new Installer());
    }

    /// <summary>
    /// The ranges come from the settings asset, so the limits between shapes that these tests
    /// expect depend on it, and a change there can move the expected results.
    /// </summary>
    private sealed class Installer : IInstaller
    {
        public void Install(ContainerBuilder bindings)
        {
            bindings.Instance<IAspectsRangesData>(Assets.Load<AspectsRangesData>("Settings/AspectsRangesData")!);
            bindings.Single<CameraBasedAspectRatioCalculator>();
        }
    }

    /// <summary>
    /// Each shape's x is the number of its enum value, so the position tells which entry was
    /// applied: 2 for Aspect4x3, 5 for Aspect16x9, 7 for Aspect19x9.
    /// </summary>
    private static AspectRatioPreset Preset(SceneObject parent, params AspectRatioType[] types) =>
        Child(parent, "Preset").AddComponent<AspectRatioPreset>(p =>
        {
            foreach (var type in types) p.UiPresetsData[type] = new() { Position = new((int)type, 0) };
        });

    [Fact]
    public void Presets_follow_the_window_and_fall_back_within_their_group()
    {
        var root = new SceneObject("Root");
        var own = Preset(root, Aspect4x3, Aspect19x9, AspectDefault);
        var phone = Preset(root, Aspect16x9, AspectDefault);
        var tablet = Preset(root, Aspect4x3, Aspect16x9);
        // This preset is told to ignore positions and is inactive as well. It still has to record
        // the applied shape, while its x stays 0.
        tablet.IgnorePosition = true;
        tablet.SceneObject.SetActive(false);
        var all = root.AddComponent<AspectRatioPresetsAggregator>(a => a.AutoSetup = true);
        Assert.Equal((Aspect4x3, AspectDefault, Aspect4x3), Applied());
        // A ratio of 1.7 counts as 16x9 and the 1.6 below as 4x3. The first preset has no 16x9
        // entry and takes its default, not its 4x3 or 19x9 one.
        Host.Resize(1700, 1000);
        Assert.Equal((AspectDefault, Aspect16x9, Aspect16x9), Applied());
        Host.Resize(1600, 1000);
        Assert.Equal((Aspect4x3, AspectDefault, Aspect4x3), Applied());
        // At about 2.37 the shape is 19x9. The phone preset lacks it and takes 16x9 before its
        // default, since the wide shapes stand in for each other first.
        Host.Resize(2560, 1080);
        Assert.Equal((Aspect19x9, Aspect16x9, Aspect16x9), Applied());
        Assert.Equal((7, 5, 0), (own.Transform.LocalPosition.x, phone.Transform.LocalPosition.x, tablet.Transform.LocalPosition.x));
        // A shape passed by hand ends the following of the window. Otherwise the resize to 16x9
        // would move this preset to AspectDefault.
        all.Setup(Aspect4x3);
        Host.Resize(1280, 720);
        Assert.Equal(Aspect4x3, own.AppliedAspect);

        (AspectRatioType, AspectRatioType, AspectRatioType) Applied() => (own.AppliedAspect, phone.AppliedAspect, tablet.AppliedAspect);
    }

    [Fact]
    public void What_a_preset_leaves_out_stays_as_authored()
    {
        var preset = Preset(new SceneObject("Root"), Aspect4x3);
        // This entry has a scale but no position, and the 4x3 entry the reverse, so each switch
        // must also undo what the other entry wrote.
        preset.UiPresetsData[Aspect16x9] = new() { Scale = new(3, 3, 1) };
        preset.Transform.LocalPosition = new(9, 8, 7);
        preset.Transform.LocalScale = new(2, 2, 1);
        preset.Setup(Aspect4x3);
        Assert.Equal((new Vector3(2, 0, 0), new Vector3(2, 2, 1)), (preset.Transform.LocalPosition, preset.Transform.LocalScale));
        preset.Setup(Aspect16x9);
        // The position returns to the authored (9, 8, 7) and does not stay at the (2, 0, 0) of the
        // shape before.
        Assert.Equal((new Vector3(9, 8, 7), new Vector3(3, 3, 1)), (preset.Transform.LocalPosition, preset.Transform.LocalScale));
    }

    [Fact]
    public void Presets_leave_alone_what_none_of_them_writes()
    {
        var preset = Preset(new SceneObject("Root"), Aspect4x3, Aspect16x9);
        preset.Setup(Aspect4x3);
        // No entry has a scale or a rotation, so values set between two Setup calls, even a zero
        // scale, must survive the second one. Restoring everything authored would wipe them out.
        preset.Transform.LocalScale = Vector3.Zero;
        preset.Transform.LocalEulerAngles = new(0, 0, 30);
        preset.Setup(Aspect16x9);
        Assert.Equal((5, Vector3.Zero), (preset.Transform.LocalPosition.x, preset.Transform.LocalScale));
        Assert.Equal(30, preset.Transform.LocalEulerAngles.z, 1e-3f);
    }

    [Fact]
    public void A_copy_of_a_placed_object_knows_the_authored_scale()
    {
        Author("resources/Card.yaml", """
            with: { AspectRatioPreset: { uiPresetsData: { Aspect4x3: { scale: [3, 3, 1] }, Aspect16x9: } } }
            """);
        var preset = EngineObject.Clone(Assets.Load<SceneObject>("Card")!).GetComponent<AspectRatioPreset>()!;
        preset.Setup(Aspect4x3);
        // The copy is made while the scale is 3. Its 16x9 entry has no scale, so it must return to
        // the authored 1; that value has to travel with the copy, or the 3 would be taken for it.
        var copy = EngineObject.Clone(preset);
        copy.Setup(Aspect16x9);
        Assert.Equal(Vector3.One, copy.Transform.LocalScale);
    }

    [Fact]
    public void A_page_that_was_hidden_while_the_window_changed_fits_when_it_is_shown()
    {
        var page = new SceneObject("Page");
        // The page is hidden before the preset is added and stays so during Setup and the resize.
        // Showing it must apply the new shape at once, without a step.
        page.SetActive(false);
        var preset = Preset(page, Aspect4x3, Aspect16x9);
        page.AddComponent<AspectRatioPresetsAggregator>().Setup();
        Host.Resize(1280, 720);
        page.SetActive(true);
        Assert.Equal(Aspect16x9, preset.AppliedAspect);
    }

    [Fact]
    public void A_saved_place_is_taken_again()
    {
        var preset = Preset(new SceneObject("Root"));
        preset.Transform.LocalPosition = new(1, 2, 3);
        preset.Transform.LocalScale = new(2, 2, 2);
        // Save writes the present position and scale into the entry for the shape, which did not
        // exist before.
        preset.Save(Aspect5x4);
        preset.Transform.LocalPosition = default;
        preset.Transform.LocalScale = Vector3.One;
        // Scale is ignored on Setup though it was saved, so the position comes back and the scale
        // keeps the value set by hand.
        preset.IgnoreScale = true;
        preset.Setup(Aspect5x4);
        Assert.Equal((new Vector3(1, 2, 3), Vector3.One), (preset.Transform.LocalPosition, preset.Transform.LocalScale));
    }

    [Fact]
    public void The_first_rule_whose_conditions_hold_counts()
    {
        SceneObject switched = new("Switched"), moved = new("Moved");
        var root = new SceneObject("Root");
        var preset = root.AddComponent<ActiveStateTransformPreset>();
        // The first rule needs the switched object to be inactive; its second, empty condition
        // does not stand in the way. The second rule has no conditions and so holds whenever the
        // first does not. The empty transformation does nothing.
        preset.Rules =
        [
            new() { Conditions = [new() { Transform = switched.Transform, Active = false }, new()], Transformations = [Move(1)] },
            new() { Transformations = [new(), Move(2)] },
        ];
        root.AddComponent<ActiveStateTransformPresetsAggregator>(a => a.AutoSetup = true);
        // The aggregator chooses the rule during a step, so each change needs one before it shows.
        Host.Step();
        Assert.Equal((1, 2f), (preset.ChosenRuleIndex, moved.Transform.LocalPosition.x));
        switched.SetActive(false);
        Host.Step();
        Assert.Equal((0, 1f), (preset.ChosenRuleIndex, moved.Transform.LocalPosition.x));

        TransformRule Move(float x) => new() { Transform = moved.Transform, Position = new() { UseRule = true, Value = new(x, 0) } };
    }

    [Fact]
    public void A_mask_learns_the_rectangle_between_its_anchors()
    {
        SceneObject low = new("Low"), high = new("High"), shown = new("Shown");
        low.Transform.Position = new(-5, -3);
        high.Transform.Position = new(5, 3);
        shown.AddComponent<MeshRenderer>().SharedMaterial = new("SVG/Color");
        var mask = new SceneObject("Mask").AddComponent<AspectRatioShaderMaskAligner>();
        // Setup with nothing assigned yet must pass without an exception.
        mask.Setup();
        mask.PropertyName = "_Mask";
        mask.MaterialContainer = shown;
        mask.BottomLeftMaskAnchor = low.Transform;
        mask.TopRightMaskAnchor = high.Transform;
        mask.Setup();
        // The vector holds the lower left corner and then the size: 5 - (-5) = 10 wide and 3 -
        // (-3) = 6 high.
        Assert.Equal(new Vector4(-5, -3, 10, 6), shown.GetComponent<Renderer>()!.SharedMaterial!.GetVector("_Mask"));
        Assert.Equal(new Vector2(5, -3), mask.BottomRightMaskPoint);
    }

    /// <summary>
    /// Ratios outside the range take the first or last value. The 0.5 fits a lower point of 1.33:
    /// (1.415 - 1.33) / (1.5 - 1.33) = 0.5, whereas an exact 4/3 would give 0.49 and miss the
    /// tolerance.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(1.415, 0.5)]
    [InlineData(1.5, 1)]
    [InlineData(1.778, 2)]
    [InlineData(2.5, 3)]
    public void Shapes_between_are_blended(float aspect, float expected) =>
        Assert.Equal(expected, TransformExtension.Magic(aspect, default, new(1, 0), new(2, 0), new(3, 0)).x, 1e-3f);

    [Fact]
    public void A_corrected_position_follows_the_window()
    {
        var o = new SceneObject("Corrected");
        // The tolerance below allows for a starting window that is not quite at the 4x3 point. The
        // wide window lies past the last point, so there the value is exact.
        o.AddComponent<PositionCorrection>(p => p.AspectData = new() { Aspect4x3 = new(1, 0), Aspect19x9 = new(4, 0) });
        Assert.Equal(1, o.Transform.LocalPosition.x, 0.05f);
        Host.Resize(2560, 1080);
        Assert.Equal(4, o.Transform.LocalPosition.x);
    }

    [Fact]
    public void A_shape_that_is_left_out_keeps_the_authored_position_and_scale()
    {
        var o = new SceneObject("Corrected");
        o.Transform.LocalPosition = new(5, 3, 1);
        o.Transform.LocalScale = new(2, 2, 1);
        // Only the widest shape is given. The others must fall back to the transform as it was
        // when the components were added, also after the wide values have been applied.
        o.AddComponent<PositionCorrection>(p => p.AspectData.Aspect19x9 = new(8, 0));
        o.AddComponent<ScaleCorrection>(s => s.AspectData.Aspect19x9 = new(4, 4, 1));
        Expect(new(5, 3, 1), new(2, 2, 1));
        Host.Resize(2560, 1080);
        Expect(new(8, 0), new(4, 4, 1));
        Host.Resize(1024, 768);
        Expect(new(5, 3, 1), new(2, 2, 1));

        void Expect(Vector3 position, Vector3 scale) =>
            Assert.Equal((position, scale), (o.Transform.LocalPosition, o.Transform.LocalScale));
    }
}
