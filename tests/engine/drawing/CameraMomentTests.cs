/*
 * Checks when scripts receive their drawing callbacks and what happens when a callback changes the
 * scene, the cameras or the render target in the middle of a frame. Small private scripts serve as
 * probes: they note or count calls, or make one change. The test then steps the host and reads
 * pixels, lists or counters. Probes whose action draws again or adds objects guard themselves to
 * act once, since the same callback comes round again.
 */
namespace Kelvo.Engine.Tests;

public sealed class CameraMomentTests : DrawingTest
{
    private sealed class Witness : Script
    {
        public readonly List<string> Saw = [];
        public SceneObject? Made;
        /// <summary>
        /// For the right camera just the word remains after trimming; a wrong one adds text, and
        /// the comparison with the expected list fails.
        /// </summary>
        private void Note(string what, Camera camera) => Saw.Add($"{what} {(camera == Camera.Current ? "" : "wrong camera")}".Trim());

        protected override void OnBeforeCull(Camera camera) => Note("cull", camera);
        protected override void OnBeforeRender(Camera camera) => Note("before", camera);
        protected override void OnAfterRender(Camera camera) => Note("after", camera);

        protected override void OnWillRender(Camera camera)
        {
            Note("will", camera);
            // Without this check each drawn frame would add another quad.
            if (Made != null) return;
            Made = AddQuad(new(-30, -10, 10, 10), Flat(Color.Blue)).SceneObject;
        }

        protected override void OnPostProcess(RenderTexture source, RenderTexture target)
        {
            Saw.Add("post");
            // The grey colour halves what it is applied to, so full red arrives as 0.5. This
            // proves that the pass ran over the finished picture.
            Graphics.Copy(source, target, new Material("hue") { Color = new(0.5f, 0.5f, 0.5f) });
        }
    }

    [SkippableFact]
    public void Moments_come_in_order_and_what_they_make_is_drawn()
    {
        var quad = AddQuad(new(-10, -10, 20, 20), Flat(Color.Red));
        var onCamera = Camera.SceneObject.AddComponent<Witness>();
        var onQuad = quad.SceneObject.AddComponent<Witness>();
        Near(new(0.5f, 0, 0), Shown(0, 0));
        // The blue quad was made while this very frame was being drawn, yet it is there, and it
        // has gone through the post-processing as well.
        Near(new(0, 0, 0.5f), At(-25, -5));
        Assert.Equal(["cull", "before", "after", "post"], onCamera.Saw);
        // The quad's object hears of its own renderer alone; the other moments go to scripts on
        // the camera's object.
        Assert.Equal(["will"], onQuad.Saw);

        onCamera.Enabled = false;
        // Out of view, so the quad gets no further OnWillRender and counts as invisible.
        quad.Transform.Position = new(500, 0, 0);
        Near(Color.Black, Shown(0, 0));
        Assert.Equal(4, onCamera.Saw.Count);
        Assert.Single(onQuad.Saw);
        Assert.False(quad.IsVisible);
        quad.Transform.Position = new(0, 0, 50);
        // Scaled to zero, the quad covers no pixel but still lies within the view, and that is
        // what IsVisible reports.
        quad.Transform.LocalScale = default;
        Host.Step();
        Assert.True(quad.IsVisible);
    }

    [SkippableFact]
    public void Frames_that_nobody_sees_still_run_and_paint_into_textures()
    {
        var quad = AddQuad(new(-10, -10, 20, 20), Flat(Color.Red));
        var canvas = new RenderTexture(4, 4);
        Near(Color.Red, Shown(0, 0));
        quad.SharedMaterial = Flat(Color.Green);
        Camera.SceneObject.AddComponent<Painter>().Canvas = canvas;
        FrameLoop.Run(draw: false);
        Assert.True(quad.IsVisible);
        // The window keeps the red of the last drawn frame: neither the green material nor the
        // Painter's blue and white has reached it.
        Near(Color.Red, At(0, 0));
        // Drawing into a texture goes ahead even though the frame itself is not drawn.
        Near(Color.Blue, canvas.Read()[0]);
    }

    private sealed class Photographer : Script
    {
        public Camera? Other;
        public int Calls;

        protected override void OnWillRender(Camera camera)
        {
            // The photo camera sees the same quad and calls back as well; those calls are not
            // counted.
            if (camera == Other) return;
            Calls++;
            if (Calls == 1) DrawingStep.Render(Other!);
        }
    }

    [SkippableFact]
    public void A_photo_taken_during_the_drawing_repeats_no_call()
    {
        var quad = AddQuad(new(-10, -10, 20, 20), Flat(Color.Red));
        // A second renderer on the same object, which must not lead to a second call for the same
        // camera.
        quad.SceneObject.AddComponent<SpriteRenderer>().Sprite = Texture.White;
        var photographer = quad.SceneObject.AddComponent<Photographer>();
        photographer.Other = AddCamera();
        // Disabled, so this camera draws just when the Photographer asks for it.
        photographer.Other.Enabled = false;
        Host.Step();
        Assert.Equal(1, photographer.Calls);
    }

    private sealed class Repeater : Script
    {
        public int Calls;

        protected override void OnAfterRender(Camera camera)
        {
            Calls++;
            // Draws all cameras again, this one included; without the check on Calls it would
            // recurse without end.
            if (Calls == 1) DrawingStep.DrawCameras();
        }
    }

    [SkippableFact]
    public void A_camera_that_has_all_cameras_drawn_again_takes_only_one_further_turn()
    {
        var repeater = Camera.SceneObject.AddComponent<Repeater>();
        Host.Step();
        // One call comes from the frame and one from the nested round.
        Assert.Equal(2, repeater.Calls);
    }

    private sealed class Raiser : Script
    {
        public Transform? Raised;
        /// <summary>
        /// An index beyond the last sibling puts the object at the end. This happens after culling,
        /// so the draw order has to be settled later than this callback.
        /// </summary>
        protected override void OnBeforeRender(Camera camera) => Raised!.SiblingIndex = int.MaxValue;
    }

    [SkippableFact]
    public void An_object_that_is_raised_right_before_the_drawing_covers_the_others()
    {
        var below = AddQuad(new(-10, -10, 20, 20), Flat(Color.Red));
        // Both quads have the same depth, so green, being later in the scene, would win without
        // the Raiser.
        AddQuad(new(-10, -10, 20, 20), Flat(Color.Green));
        Camera.SceneObject.AddComponent<Raiser>().Raised = below.Transform;
        Near(Color.Red, Shown(0, 0));
    }

    private sealed class Once : Script
    {
        /// <summary>
        /// Switches the camera off while the frame is still going through the cameras; a list that
        /// shrank under that loop could skip the next one.
        /// </summary>
        protected override void OnAfterRender(Camera camera) => camera.Enabled = false;
    }

    [SkippableFact]
    public void A_camera_that_switches_itself_off_takes_no_turn_from_the_next()
    {
        Camera.SceneObject.AddComponent<Once>();
        AddCamera(Color.Blue).Depth = 1;
        Near(Color.Blue, Shown(0, 0));
        Assert.False(Camera.Enabled);
    }

    private sealed class Painter : Script
    {
        public RenderTexture? Canvas;

        protected override void OnAfterRender(Camera camera)
        {
            Graphics.DrawQuad(new(0, 0, 1, 1), Flat(Color.Blue), space: DrawSpace.Unit);
            // Active is still the canvas when the callback returns.
            RenderTexture.Active = Canvas;
            Graphics.DrawQuad(new(0, 0, 1, 1), Flat(Color.Blue), space: DrawSpace.Unit);
        }

        /// <summary>
        /// In a drawn frame this would turn the whole picture white, so red left in the window
        /// shows that nothing got through.
        /// </summary>
        protected override void OnPostProcess(RenderTexture source, RenderTexture target) => Graphics.Copy(Texture.White, target);
    }

    [SkippableFact]
    public void A_capture_can_be_larger_than_the_window()
    {
        AddQuad(new(-10, -10, 20, 20), Flat(Color.Red));
        Host.Step();
        var picture = Graphics.Capture(3);
        Assert.Equal((Width * 3, Height * 3), (picture.Width, picture.Height));
        // The quad's edge is 10 units from the centre, which is 30 pixels at three times the size:
        // 29 is still red, 31 is black.
        Near(Color.Red, picture.GetPixel(Width * 3 / 2 + 29, Height * 3 / 2));
        Near(Color.Black, picture.GetPixel(Width * 3 / 2 + 31, Height * 3 / 2));
        // After the capture, frames are drawn at the window's own size again.
        Near(Color.Red, Shown(0, 0));
        Assert.Equal(picture.GetPixels32(), Texture.Decode(picture.EncodePng())!.GetPixels32());
    }

    [SkippableFact]
    public void Points_convert_between_world_screen_and_view()
    {
        Camera.Transform.Position = new(100, 50, -20);
        Camera.Transform.EulerAngles = new(0, 0, 90);
        Camera.Viewport = new(0, 0.16f, 1, 0.84f);
        // 0.16 * 60 = 9.6 and 0.84 * 60 = 50.4; the edges land on whole pixels, so the two parts
        // still add up to 60.
        Assert.Equal(new Rect(0, 10, 80, 50), Camera.PixelRect);
        Camera.Viewport = new(0.5f, 0, 0.5f, 1);
        var world = new Vector3(110, 55, 30);
        var screen = Camera.WorldToScreen(world);
        // The point is (10, 5, 50) from the camera. Turned by 90 degrees, the camera's right is
        // world up and its up is world left, giving (5, -10). The middle of the right half is (60,
        // 30), hence (65, 20), with the distance as z.
        Same(new(65, 20, 50), screen);
        Same(world, Camera.ScreenToWorld(screen));
        // A screen z of 0 lies in the camera's own plane.
        Assert.Equal(-20, Camera.ScreenToWorld(default).z, 0.001f);
        Same(new(110, 55, -20), Camera.ScreenRay(screen).origin);
        Same(Vector3.Forward, Camera.ScreenRay(screen).direction);
        Assert.True(Camera.Sees(new(world, Vector3.Zero)));
        // This box lies wholly behind the camera, which stands at z = -20.
        Assert.False(Camera.Sees(new(new(110, 55, -30), Vector3.One)));

        static void Same(Vector3 expected, Vector3 actual) =>
            Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"expected {expected}, got {actual}");
    }
}
