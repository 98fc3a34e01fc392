/*
 * Checks the actions and components that place or size things by the window and the camera. The
 * tests build an object with Make, a graph with Run or a whole scene with Author, let frames pass
 * through Host, and compare positions, camera sizes or graph variables. In the default window of
 * 1024 by 768 the camera's size is 384, half the height of the view, so the view reaches from -512
 * to 512 across and from -384 to 384 upwards. Host.Resize changes the half width, which is the
 * camera's size times the aspect, and the expected numbers follow from these edges.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace JollyDish.Tests.Actions;

/// <summary>What places or sizes things by the view, which is 768 units high.</summary>
public sealed class ViewFittingTests : MovingTest
{
    /// <summary>
    /// The button is 200 by 80 after scaling, so its centre lies 100 + 10 left of the edge: 512 -
    /// 110 = 402, and 768 - 110 = 658 in the wide window. A maxWidth of 600 is less than the half
    /// width of 768 and replaces it, which gives 490. From the top, 384 - 40 - 20 = 324 in the
    /// narrow window and 384 - 40 - 50 = 294 in the wide one.
    /// </summary>
    [Theory]
    [InlineData(1024, 900, 402, 324)]
    [InlineData(1536, 900, 658, 294)]
    [InlineData(1536, 600, 490, 294)]
    public void The_preview_button_keeps_within_a_width_and_takes_the_margin_of_the_screen(int width, int maxWidth, float x, float y)
    {
        Host.Resize(width, 768);
        var button = Make($$"""
            scale: [2, 1, 1]
            with:
              BoxCollider2D: { size: [100, 80] }
              StateMachine:
                states:
                  Go:
                    do:
                      - QZ_PositioningPreviewButton:
                          { rightIndentX: 10, maxWidth: {{maxWidth}}, topIndentY_TOP_Aspect: 20, topIndentY_LOW_Aspect: 50 }
            """);
        Host.Step();
        AssertNear(new(x, y), button.Transform.Position);
    }

    [Fact]
    public void A_graph_can_read_the_size_of_the_screen_in_its_first_state()
    {
        // Game stands before Info in the scene, so its first state reads from an object that is
        // listed after it.
        Author("scenes/Inches.yaml", """
            - name: Game
              with:
                StateMachine:
                  variables: { inches: 0.0 }
                  states: { Go: { do: [ Field: { target: /Info, path: ZJ_VOD_ScreenSize.screenSize, get: $inches } ] } }
            - { name: Info, with: { ZJ_VOD_ScreenSize: {} } }
            """);
        Scenes.Load("Inches");
        Host.Step(2);
        // The window is 1024 by 768 pixels with 96 pixels an inch.
        Assert.Equal(13.33f, Search.Find("Game")!.GetComponent<StateMachine>()!.Get<float>("inches"), 0.01f);
    }

    /// <summary>
    /// Both comparisons are exact: the zoom has to land on 500 and, after release, on the 384 it
    /// started from, not just come near them.
    /// </summary>
    [Fact]
    public void A_zoom_returns_to_the_size_that_the_camera_had()
    {
        Run("ZoomWhileHeld: { movementCameraSize: 500, lerpSpeed: 600 }");
        Host.TouchDown(0, Pixel(0, 0));
        Host.StepSeconds(0.5f);
        Assert.Equal(500, Camera.Main!.Size);
        Host.TouchUp(0, Pixel(0, 0));
        Host.StepSeconds(0.5f);
        Assert.Equal(384, Camera.Main!.Size);
    }

    /// <summary>
    /// The button first fits inside its corner, with its centre at 412 across and 344 up or down,
    /// and is then moved by 50 to the right and 50 down. The offset is not mirrored, so TopLeft
    /// gives -412 + 50 = -362 while TopRight gives 412 + 50 = 462.
    /// </summary>
    [Theory]
    [InlineData("TopLeft", -362, 294)]
    [InlineData("TopRight", 462, 294)]
    [InlineData("ButtonLeft", -362, -394)]
    [InlineData("ButtonRight", 462, -394)]
    public void The_close_button_has_the_same_offset_in_every_corner(string corner, float x, float y)
    {
        var button = Make($$"""
            at: [0, 0, 7]
            scale: [2, 1, 1]
            with: { BoxCollider2D: { size: [100, 80] }, BtnCloseLocation: { PositionOnScreen: {{corner}} } }
            """);
        Host.Step();
        AssertNear(new(x, y, 7), button.Transform.Position);

        // On a window that is twice as wide, the side of the view lies 512 units further out.
        Host.Resize(2048, 768);
        // CopySign pushes the expected x away from the middle: -362 becomes -874 and 462 becomes
        // 974. No step is made here, so the new place has to be taken within the call to Resize.
        AssertNear(new(x + MathF.CopySign(512, x), y, 7), button.Transform.Position);
    }

    /// <summary>
    /// The aspects are 1.25, 1.5 and 1.75. The value 1.5 is a bound of two ranges and belongs to
    /// neither, so the camera keeps its height of 0 and its size of 5. The value 1.75 lies in the
    /// second and the third range, and the second wins by its place in the list.
    /// </summary>
    [Theory]
    [InlineData(1000, 1, 500)]
    [InlineData(1200, 0, 5)]
    [InlineData(1400, 2, 600)]
    public void A_camera_takes_the_first_range_that_holds_the_aspect_without_its_bounds(int width, float y, float size)
    {
        Host.Resize(width, 800);
        var camera = Make("""
            with:
              Camera: { size: 5 }
              CameraAdaptation:
                aspects:
                  - { ratio: [1, 1.5], position: [0, 1], orthographicSize: 500 }
                  - { ratio: [1.5, 2], position: [0, 2], orthographicSize: 600 }
                  - { ratio: [1.6, 2], position: [0, 3], orthographicSize: 700 }
            """).GetComponent<Camera>()!;
        Host.Step(2);
        Assert.Equal((y, size), (camera.Transform.Position.y, camera.Size));
    }

    [Theory]
    [InlineData("CameraAdaptation")]
    [InlineData("AspectAdaptation")]
    public void A_close_button_stands_in_the_corner_of_the_view_that_a_fitted_camera_takes(string fitting)
    {
        // Close is listed before the camera, and with no offset and no size it marks the corner
        // itself. The aspect of 4 / 3 lies in the range, so the corner is 600 * 4 / 3 = 800 across
        // and 600 up. A place worked out before the camera was fitted would be (512, 384).
        Author("scenes/Fitted.yaml", $$"""
            - { name: Close, with: { BtnCloseLocation: { positionOnScreen: TopRight, offset: [0, 0], sizeButton: [0, 0] } } }
            - name: Camera
              tag: MainCamera
              with: { Camera: { size: 384 }, {{fitting}}: { aspects: [{ ratio: [1, 1.5], orthographicSize: 600 }] } }
            """);
        Host.Load("Fitted");
        AssertNear(new(800, 600), Host.Find("Close").Transform.Position);
    }

    [Fact]
    public void An_object_that_an_aspect_moves_keeps_the_turn_and_the_scale_left_out()
    {
        // The range holds the default aspect of 1.33 but names only a position, so the turn and
        // the scale must not fall back to defaults.
        var moved = Make("""
            turn: 30
            scale: 0.5
            with: { AspectAdaptation: { aspects: [{ ratio: [1, 1.5], position: [1, 2, 3] }] } }
            """).Transform;
        Host.Step();
        AssertNear(new(1, 2, 3), moved.LocalPosition);
        Assert.Equal((30, 0.5f), (moved.EulerAngles.z, moved.LocalScale.x));
    }

    /// <summary>
    /// Each row runs its actions in a window of 4 to 3, where the diagonal is 5 / 4 of the width:
    /// 496 pixels across give 620, or about 6.5 inches. The view stays 1024 units wide at both
    /// widths, and half of it is taken off the wanted position towards zero: 2000 - 512 = 1488. In
    /// the last row the first action sets the camera and the second reads back 100 * 2 = 200.
    /// </summary>
    [Theory]
    // The window is 1280 pixels across: 13.3 inches, more than the largest tablet.
    [InlineData("XJ_ScaleByScreenSize: { minScaleFactor: 1, maxScaleFactor: 1.5, SaveScaleFactor: $out }", 1024, 1)]
    [InlineData("XJ_ScaleByScreenSize: { minScaleFactor: 1, maxScaleFactor: 1.5, SaveScaleFactor: $out }", 496, 1.25f)]
    [InlineData("QY_SUPERHERO_CAMERA_POSITION: { needPositionX: 2000, rezultPosition: $out }", 1024, 1488)]
    [InlineData("QY_SUPERHERO_CAMERA_POSITION: { needPositionX: -2000, rezultPosition: $out }", 1024, -1488)]
    [InlineData("XQ_AZB_GetRelativeScreenSize: { storeScreenWidth: $out }", 496, 1024)]
    [InlineData("WJ_GetMainCameraParam: { SetParams: true, YAndOrtSize: 100, Aspect: 2 }, WJ_GetMainCameraParam: { XSize: $out }", 496,
        200)]
    public void Numbers_from_the_screen(string action, int width, float expected)
    {
        Host.Resize(width, width * 3 / 4);
        Assert.Equal(expected, Run(action).GetComponent<StateMachine>()!.Get<float>("out"), 0.001f);
    }

    /// <summary>
    /// The first action reads the aspect of 1024 / 768 and the second writes that same number back.
    /// With 1024 it still fits the window, with 1280 it is out of date; in both cases the write
    /// must not pin the aspect, or the last resize would go unnoticed.
    /// </summary>
    [Theory, InlineData(1024), InlineData(1280)]
    public void A_camera_that_gets_its_own_aspect_back_still_follows_the_window(int widthMeanwhile)
    {
        var size = new Var<float>(100);
        var aspect = new Var<float>(0);
        new WJ_GetMainCameraParam { YAndOrtSize = size, Aspect = aspect }.Enter();
        Host.Resize(widthMeanwhile, 768);
        new WJ_GetMainCameraParam { SetParams = true, YAndOrtSize = size, Aspect = aspect }.Enter();
        Host.Resize(1680, 720);
        Assert.Equal(1680 / 720f, Camera.Main!.Aspect);
    }

    [Fact]
    public void A_zoom_runs_in_real_time()
    {
        // With the game's time stopped, only a zoom that counts real time can move.
        Time.Scale = 0;
        var zoom = Run("XJ_GAS_ResizeAspectByTime: { TargetOrthographicSize: 504, _Time: 1 }");
        Host.Step(30);
        // The way from 384 to 504 is 120 units in one second, so 30 frames cover half of it: 384 +
        // 60 = 444. About 30 more are left, and the range allows a frame or two for the change of
        // state.
        Assert.Equal(444, Camera.Main!.Size, 0.1f);
        Assert.InRange(Host.StepUntil(() => StateOf(zoom) == "Finished"), 31, 32);
        Assert.Equal(504, Camera.Main.Size);
    }

    [Fact]
    public void Two_machines_that_zoom_at_the_same_time_both_go_on_afterwards()
    {
        const string zoom = "XJ_GAS_ResizeAspectByTime: { TargetOrthographicSize: 504, _Time: 1 }";
        var machines = new[] { Run(zoom), Run(zoom) };
        // A little more than the one second that each zoom takes, so both have had time to end
        // although they drive the same camera.
        Host.StepSeconds(1.1f);
        Assert.Equal(["Finished", "Finished"], machines.Select(StateOf));
    }

    [Fact]
    public void The_dashboard_keeps_its_place_on_the_screen_while_the_camera_zooms_out_and_back()
    {
        var camera = Camera.Main!;
        camera.Size = 550;
        var gauge = new SceneObject("Gauge");
        gauge.Transform.Position = new(100, -50, 300);
        gauge.AddComponent<Kelvo.ToolKit.Games.XQ_CAR_UIPosKeeper>(keeper => keeper.cam = camera);
        // The last value repeats the first, which shows that nothing drifts over the changes. At 2
        // the camera's size is 1100, so the gauge belongs at (200, -100) with its depth of 300
        // untouched.
        foreach (var zoom in (float[])[1, 2, 1.5f, 1])
        {
            camera.Size = 550 * zoom;
            Host.Step();
            AssertNear(new(100 * zoom, -50 * zoom, 300), gauge.Transform.Position);
            // Switching it on resets its scale.
            gauge.SetActive(false);
            // The scale after switching on must still count from the size of 550 and not from the
            // size at that moment: at a zoom of 2 it is 1.4.
            gauge.SetActive(true);
            Host.Step();
            AssertNear(new(0.7f * zoom, 0.7f * zoom, 1), gauge.Transform.LocalScale, 0.001f);
        }
    }
}
