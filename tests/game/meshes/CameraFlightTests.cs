/*
 * Checks how FocusOn frames objects with the camera, and how timeline tracks move, reparent and
 * restore scene objects. A test lays out cards, starts a flight with Focus.LookAt or a timeline
 * with Play, and moves time on with Host.Step or with a director's Time and Evaluate. AssertView
 * then compares the camera. Expected sizes follow from the 1920 by 1080 screen: a camera's size is
 * half the height of its view, which is 16/9 times as wide as high.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Meshes;

namespace JollyDish.Tests.Meshes;

public sealed class CameraFlightTests : GameTest
{
    private readonly Camera camera;

    public CameraFlightTests() : base(1920, 1080) => camera = AddCamera();

    private static FocusOn Focus => FocusOn.GetInstance()!;

    private void AssertView(float x, float y, float size) => Assert.True(
        Vector4.Distance(new(x, y, -1000, size), (Vector4)camera.Transform.Position with { w = camera.Size }) < 0.01f,
        $"{camera.Transform.Position} {camera.Size}");

    private static TimelineDirector Play(SceneObject owner, params TimelineTrack[] tracks)
    {
        var director = owner.AddComponent<TimelineDirector>();
        director.Play(new Timeline { Tracks = [.. tracks], Length = 10 });
        return director;
    }

    /// <summary>
    /// The food is 8 by 4, so its width decides the size: 8 / 2 / (16 / 9) = 2.25. With the banner
    /// over the bottom fifth, its height must fit into 0.8 of the view, 4 / 0.8 / 2 = 2.5, and the
    /// camera sinks by a tenth of the view's height of 5, to y 4.5. A shift of 0.5 moves the camera
    /// by half of the half-width 4, from x 10 to 8.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 10, 5, 2.25f)]
    [InlineData(false, 0, 10, 4.5f, 2.5f)]
    [InlineData(true, 0.5f, 8, 5, 2.25f)]
    public void The_objects_fill_the_free_area(bool ignoreBanner, float shift, float x, float y, float size)
    {
        // Centred on the lower edge of the starting view, the banner shows only its upper half,
        // 307.2 of 1536. The null entry has to be passed over.
        Focus.ObjectsBannerDown = [null, Card("Banner", 0, -768, 500, 2 * 0.2f * 1536)];
        // The sliver stands far off at x 99, so the expected views hold only while it is left out
        // of the frame.
        Focus.LookAt(noint: ignoreBanner, hpos: shift, objects: [Card("Food", 10, 5, 8, 4), Card("Sliver", 99, 0, 0.5f, 9)]);
        Host.Step(15);
        Assert.InRange(camera.Size, 300, 470);
        Host.StepUntil(() => !Focus.IsFlying, 20);
        AssertView(x, y, size);
    }

    [Theory]
    [InlineData(CanvasMode.Overlay)]
    [InlineData(CanvasMode.Camera)]
    public void The_objects_stay_clear_of_a_banner_on_a_canvas(CanvasMode mode)
    {
        var canvas = new SceneObject("Canvas", typeof(Canvas));
        canvas.GetComponent<Canvas>()!.Mode = mode;
        var banner = Child(canvas, "Banner");
        banner.AddComponent<RoundRectGraphic>();
        // These anchors with no extra size cover the bottom fifth of the canvas, hence the same
        // 4.5 and 2.5 as with the banner card.
        var area = (Rectangle)banner.Transform;
        area.AnchorMin = Vector2.Zero;
        area.AnchorMax = new(1, 0.2f);
        area.SizeDelta = Vector2.Zero;
        Host.Step();

        Focus.ObjectsBannerDown = [banner];
        Focus.LookAt(0, objects: Card("Food", 10, 5, 8, 4));
        Host.Step();
        AssertView(10, 4.5f, 2.5f);
    }

    [Fact]
    public void A_stop_or_nothing_to_frame_keeps_the_view()
    {
        var food = Card("Food", 10, 5, 8, 4);
        Assert.False(Focus.LookAtSmall(objects: food));
        Focus.StopFlying(false);
        Focus.LookAt(0, objects: food);
        Host.Step();
        AssertView(0, 0, 768);

        Focus.ResumeFlying();
        Focus.LookAt(0, objects: new SceneObject("Empty"));
        Host.Step();
        AssertView(0, 0, 768);
        Assert.Single(Host.Errors);
        EngineConsole.Clear();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Of_a_flight_and_a_clip_the_later_one_moves_the_camera(bool clipIsLater)
    {
        var stage = new SceneObject("Stage");
        var plate = Card("Plate", -900, 0, 8, 4, stage);
        Card("Food", 900, 0, 8, 4, stage);
        Begin(!clipIsLater);
        Host.Step(40);
        Begin(clipIsLater);
        var direction = clipIsLater ? 1 : -1;
        for (var frame = 0; frame < 65; frame++)
        {
            var before = camera.Transform.Position.x;
            Host.Step();
            // Progress is measured towards the later target: below 0 the earlier movement would
            // still be pulling, above 35 the camera would have jumped.
            Assert.InRange((camera.Transform.Position.x - before) * direction, 0, 35);
        }
        AssertView(900 * direction, 0, 2.25f);

        void Begin(bool clip)
        {
            if (clip) Play(stage, new FocusOnTrack { Items = [new() { Length = 1, objectForFocusName = "Food" }] });
            else Focus.LookAt(1, objects: plate);
        }
    }

    [Fact]
    public void Tween_clips_place_the_object_by_the_time_alone()
    {
        var stage = new SceneObject("Stage");
        var car = Card("Car", 0, 0, 1, 1, stage);
        Card("A", 100, 0, 1, 1, stage);
        // B hangs under the car and travels with it, yet the clip must end at (100, 200), where B
        // stood before the car moved.
        Card("B", 100, 200, 1, 1, car);
        var director = Play(stage, new TweenTrack
        {
            Target = "Car",
            Items =
            [
                new() { At = 3, Length = 2, positionToMoveName = "B" },
                new() { At = 1, Length = 1, PositionToMove = { Id = "A" } },
                new() { At = 2, Length = 1, positionToMoveName = "Missing" },
            ],
        });
        // The times jump back and forth, so a result may not depend on the one before. Time 1.5 is
        // halfway through the clip from 1 to 2 and gives x 50; 0.5 lies before the clips and gives
        // the starting place.
        foreach (var (time, x, y) in ((float, float, float)[])[(3, 100, 100), (1.5f, 50, 0), (9, 100, 200), (2, 100, 0), (0.5f, 0, 0)])
        {
            director.Time = time;
            director.Evaluate();
            Assert.Equal(new(x, y), car.Transform.Position);
        }
    }

    [Fact]
    public void Clips_work_for_their_span_and_clean_up()
    {
        camera.Size = 5;
        var stage = new SceneObject("Stage");
        var food = Card("Food", 10, 5, 2, 1, stage);
        var photo = Card("Photo", 3, 3, 1, 1, stage);
        var crumb = Card("Crumb", 0, 0, 0, 0, stage);
        Play(stage,
            new ScreenCaptureTrack
            {
                Items = [new() { Length = 1, DensityCoefficient = 0.5f, objectForTakePictureName = "Food", objectForPhotoName = "Photo" }],
            },
            new FocusOnTrack
            {
                Items =
                [
                    new() { Length = 1, objectForFocusName = "Food" },
                    new()
                    {
                        At = 1, Length = 0.1f, objectForFocusName = "Photo", Template = { FocusMode = FocusOnScreenMode.SmallScreenOnly }
                    },
                ],
            },
            new SetParentTrack
            {
                Items =
                [
                    new() { Length = 1, sceneObjectName = "Photo", parentName = "Food" },
                    new() { Length = 1, sceneObjectName = "Crumb", parentName = "Food", PostEffect = SetParentPostEffect.DeleteChild },
                ],
            },
            new SetShaderTrack { Target = "Food", Items = [new() { Length = 1, Shader = Shaders.Silhouette }] });
        var look = food.GetComponent<Renderer>()!;

        Host.Step(30);
        // At size 5 the 1080 pixels span 10 units, 108 pixels each. The food of 2 by 1 would take
        // 216 by 108, and the density of 0.5 halves that.
        Assert.Equal(new(108, 54), photo.GetComponent<Renderer>()!.SharedMaterial!.MainTexture!.Size);
        // The photo keeps its local place (3, 3) under the food at (10, 5), which puts it at (13,
        // 8).
        Assert.Equal((new(13, 8), Shaders.Silhouette), (photo.Transform.Position, look.SharedMaterial!.Shader));
        AssertView(5, 2.5f, (5 + 0.5625f) / 2);
        Host.Step(60);
        Assert.Equal((new(3, 3), Shaders.Picture, false), (photo.Transform.Position, look.SharedMaterial.Shader, crumb.Alive));
        AssertView(10, 5, 0.5625f);
        AssertSilent();
    }

    [Fact]
    public void A_clip_ends_before_the_next_one_begins_also_when_the_time_goes_back()
    {
        var stage = new SceneObject("Stage");
        var food = Card("Food", 10, 5, 8, 4, stage);
        Card("Plate", 0, 0, 1, 1, stage);
        Card("Pot", 0, 0, 1, 1, stage);
        var director = Play(stage,
            new SetParentTrack
            {
                Items =
                [
                    new() { Length = 1, sceneObjectName = "Food", parentName = "Plate" },
                    new() { At = 1, Length = 9, sceneObjectName = "Food", parentName = "Pot" },
                ],
            },
            new FocusOnTrack
            {
                Items = [new() { Length = 1, objectForFocusName = "Food" }, new() { At = 1, Length = 9, objectForFocusName = "Pot" }],
            });
        Show(10);
        Assert.Equal("Pot", food.Transform.Parent!.Name);
        var view = Focus.SaveCamera();

        Show(0);
        Assert.Equal("Plate", food.Transform.Parent.Name);
        // At time 0 the first flight has only begun, and it begins from the view it finds, so
        // nothing has moved yet.
        Assert.Equal(view, Focus.SaveCamera());

        director.Stop();
        // The stage comes back only if the Pot clip was undone before the Plate clip noted which
        // parent to restore; in the other order the food would return to Pot.
        Assert.Equal(stage.Transform, food.Transform.Parent);

        void Show(float time)
        {
            director.Time = time;
            director.Evaluate();
        }
    }
}
