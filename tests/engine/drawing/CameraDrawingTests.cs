/*
 * Checks what cameras and immediate drawing put on the screen by placing coloured quads and
 * reading pixels back. Shown steps a frame and reads one pixel; At reads further pixels of the
 * picture already there, so after a change to the scene Shown has to come first. Tests with a
 * RenderTexture read the target instead of the window. Draw order, layers, value lookup and
 * blending are all judged by the resulting colour.
 */
namespace Kelvo.Engine.Tests;

public sealed class CameraDrawingTests : DrawingTest
{
    private static readonly Rect Middle = new(-10, -10, 20, 20);

    [SkippableFact]
    public void Nearer_pictures_cover_farther_ones_and_alpha_blends()
    {
        AddQuad(Middle, Flat(Color.Red));
        // The camera stands at z = -100 and looks along +z, so the smaller z is nearer and green
        // is blended over red.
        AddQuad(new(0, -10, 20, 20), Flat(Color.Green.WithAlpha(0.5f)), z: -1);
        Near(Color.Red, Shown(-5, 0));
        // Half green over red gives (0.5, 0.5, 0); over the black background at x = 15 it gives
        // (0, 0.5, 0).
        Near(new(0.5f, 0.5f, 0), At(5, 0));
        Near(new(0, 0.5f, 0), At(15, 0));
        Near(Color.Black, At(-20, 0));
    }

    [SkippableFact]
    public void A_renderer_with_a_place_draws_nothing_beside_it()
    {
        var icon = new SceneObject("icon").Transform;
        icon.Position = new(10, 0, 0);
        icon.LocalScale = new(2, 1, 1);
        // The place is 10 × 20 around the icon, and the icon's scale doubles its width: x runs
        // from 0 to 20 and y from -10 to 10. The probes lie just inside and just outside these
        // edges.
        AddQuad(new(-40, -30, 80, 60), Flat(Color.Red)).Place = new(icon, new(10, 20));
        Near(Color.Red, Shown(1, -9));
        Near(Color.Red, At(18, 9));
        foreach (var (x, y) in new[] { (-2, 0), (22, 0), (10, 12), (10, -12) }) Near(Color.Black, At(x, y));

        // Blue lies farther back, so seeing it at x = -20 shows that the cut-off part of the red
        // quad does not hide what is behind it.
        AddQuad(new(-40, -30, 80, 60), Flat(Color.Blue), z: 5);
        Near(Color.Red, Shown(10, 0));
        Near(Color.Blue, At(-20, 0));
    }

    /// <summary>Each line wins over the one before it although it lies farther away or earlier in the scene.</summary>
    [SkippableFact]
    public void Late_queue_then_sorting_order_then_queue_then_depth_then_scene_order_decide()
    {
        var late = AddQuad(Middle, new Material(Flat(Color.Yellow)) { Queue = 5000 }, z: 50);
        var ordered = AddQuad(Middle, Flat(Color.Blue), z: 40);
        ordered.SortingOrder = 1;
        var queued = AddQuad(Middle, new Material(Flat(Color.Green)) { Queue = 3000 }, z: 30);
        // Depths of 9.996, 10 and 10.001 are close enough to count as equal, so scene order
        // decides and white, added last, wins although it is the farthest of the three.
        var near = AddQuad(Middle, Flat(Color.Red), z: 9.996f);
        var first = AddQuad(Middle, Flat(Color.Gray), z: 10);
        var second = AddQuad(Middle, Flat(Color.White), z: 10.001f);
        Near(Color.Yellow, Shown(0, 0));
        late.Enabled = false;
        Near(Color.Blue, Shown(0, 0));
        ordered.Enabled = false;
        Near(Color.Green, Shown(0, 0));
        queued.Enabled = false;
        Near(Color.White, Shown(0, 0));
        // A whole unit nearer is a real difference in depth, which beats scene order.
        near.Transform.Position = new(0, 0, 9);
        Near(Color.Red, Shown(0, 0));
        near.Enabled = false;
        // Puts white before grey in the scene, so the tie now goes to grey.
        second.Transform.SiblingIndex = 0;
        Near(Color.Gray, Shown(0, 0));
        Assert.True(first.IsVisible);
    }

    [SkippableFact]
    public void Cameras_draw_by_depth_into_their_part_of_the_window_and_see_their_layers()
    {
        AddQuad(Middle, Flat(Color.Red)).SceneObject.Layer = 5;
        var over = AddCamera();
        over.Depth = 1;
        // Keeps the colours of the first camera and clears depth alone, so the second draws on top
        // of them.
        over.Clear = ClearMode.DepthOnly;
        over.CullingMask = 1 << 5;
        // The two masks complement each other, so red can come from the second camera alone.
        Camera.CullingMask = ~(1 << 5);
        Near(Color.Red, Shown(0, 0));

        over.Clear = ClearMode.Color;
        over.Background = Color.Blue;
        // The right half starts at world x = 0 of the first camera. Its middle is 20 units further
        // right, which is where the quad at the origin now appears.
        over.Viewport = new(0.5f, 0, 0.5f, 1);
        Near(Color.Blue, Shown(1, 20));
        Near(Color.Black, At(-1, 20));
        Near(Color.Red, At(20, 0));
        // The aspect follows the viewport, not the window: 40 / 60.
        Assert.Equal(Width / 2f / Height, over.Aspect);
    }

    [SkippableFact]
    public void A_snapshot_on_a_clear_background_looks_like_the_original_when_shown_again()
    {
        var original = AddQuad(Middle, Flat(new(1, 0.5f, 0, 0.5f)));
        var target = new RenderTexture(Width, Height);
        Camera.TargetTexture = target;
        Camera.Background = Color.Clear;
        // A disabled camera takes no part in the frames but can still be rendered by hand.
        Camera.Enabled = false;
        Camera.Render();
        // Although blended over a transparent background, the colour reads back undimmed, with its
        // alpha beside it.
        Near(new(1, 0.5f, 0, 0.5f), target.Read()[Height / 2 * Width + Width / 2]);

        var photo = new Texture(Width, Height);
        photo.SetPixels(target.Read());
        Camera.SceneObject.SetActive(false);
        AddCamera(Color.White);
        AddQuad(Middle, new Material("Unlit/TintedTextureShader") { MainTexture = photo }, z: 5);
        // The first quad shows a copy that went through main memory, this one the render target
        // itself; both must look alike.
        AddQuad(new(20, -10, 20, 20), new Material("Unlit/TintedTextureShader") { MainTexture = target }, z: 5);
        original.Enabled = false;
        // Half of (1, 0.5, 0) over white gives (1, 0.75, 0.5).
        Near(new(1, 0.75f, 0.5f), Shown(0, 0), tolerance: 4);
        Near(new(1, 0.75f, 0.5f), At(30, 0), tolerance: 4);
        target.Release();
        // A quad whose texture has been released leaves the background as it is.
        Near(Color.White, Shown(30, 0));
    }

    [SkippableFact]
    public void Values_come_from_renderer_then_material_then_globals_then_shader()
    {
        var r = AddQuad(Middle, new Material("SVG/Color"));
        Near(Color.White, Shown(0, 0));
        // The material has set no colour of its own, so the global value replaces the shader's
        // default white.
        Shader.SetGlobalColor("_Color", Color.Green);
        Near(Color.Green, Shown(0, 0));
        r.Material!.Color = Color.Blue;
        Near(Color.Blue, Shown(0, 0));
        var own = new MaterialValues();
        own.SetColor("_Color", Color.Red);
        r.SetValues(own);
        // SetValues has taken the values as they were, so this later change must not reach the
        // renderer.
        own.SetColor("_Color", Color.White);
        Near(Color.Red, Shown(0, 0));
        r.SetValues(null);
        Camera.SetReplacementShader(Shader.Find("Calligraphy/UntexturedDot"));
        // Under the replacement shader the colour still comes from the quad's own material.
        Near(Color.Blue, Shown(0, 0));
    }

    [SkippableFact]
    public void Immediate_drawing_works_in_every_space_and_into_textures()
    {
        // Clears the window first. The results are then read with At, because another step would
        // have the camera clear them away.
        Host.Step();
        // Pixels count from the lower left corner, so this covers world x from -40 to -30 and y
        // from -30 to -20.
        Graphics.DrawQuad(new(0, 0, 10, 10), Flat(Color.Red), space: DrawSpace.Pixels);
        // Unit space runs from 0 to 1 over the window; this is its upper right quarter.
        Graphics.DrawQuad(new(0.5f, 0.5f, 0.5f, 0.5f), Flat(Color.Green), space: DrawSpace.Unit);
        Graphics.DrawQuad(new(-5, -5, 5, 5), Flat(Color.Blue));
        // y = -20.5 is pixel height 9.5, the middle of a row, so the line falls clearly into row
        // 9.
        Graphics.DrawLines([new(new(-40, -20.5f), Color.White), new(new(40, -20.5f), Color.White)], Flat(Color.Yellow));
        Near(Color.Red, At(-38, -28));
        Near(Color.Green, At(10, 10));
        Near(Color.Blue, At(-2, -2));
        Near(Color.Yellow, At(0, -20.5f));
        Near(Color.Black, At(0, -22));

        var one = new RenderTexture(4, 4);
        var two = new RenderTexture(4, 4);
        RenderTexture.Active = one;
        Graphics.Clear(Color.Red.WithAlpha(0.5f));
        RenderTexture.Active = null;
        Graphics.Copy(one, two);
        // A plain copy replaces the target, alpha included, instead of blending over it.
        Near(Color.Red.WithAlpha(0.5f), two.Read()[5]);
        Graphics.Copy(Texture.White, two, new Material("Unlit/TintedTextureShader") { Color = Color.Blue });
        Near(Color.Blue, two.Read()[0]);
        Graphics.Copy(Texture.White, two, new Material("Painter/EraseShader") { Color = Color.White.WithAlpha(0.5f) });
        // Erasing by half lowers the alpha and leaves the colour blue.
        Near(Color.Blue.WithAlpha(0.5f), two.Read()[0]);
    }

    [SkippableFact]
    public void What_was_drawn_into_a_texture_shows_also_when_it_asks_for_mip_maps()
    {
        var canvas = new RenderTexture(4, 4) { MipMaps = true };
        RenderTexture.Active = canvas;
        Graphics.Clear(Color.Red);
        RenderTexture.Active = null;
        var copy = new RenderTexture(4, 4);
        // OpenGL does not sample a texture properly if its filter wants mip maps that are missing,
        // so the canvas must be complete by the time it is read.
        Graphics.Copy(canvas, copy);
        Near(Color.Red, copy.Read()[0]);
    }

    [SkippableFact]
    public void The_frame_gives_back_the_colour_with_which_it_was_cleared()
    {
        Graphics.Clear(new(0.2f, 0.1f, 0, 0.5f));
        Near(new(0.2f, 0.1f, 0, 0.5f), At(0, 0));
    }

    [SkippableFact]
    public void Turned_edges_are_smooth_where_a_real_card_draws()
    {
        AddQuad(Middle, Flat(Color.Red)).Transform.EulerAngles = new(0, 0, 20);
        GraphicsDevice.Samples = 0;
        // Without multisampling a pixel is either wholly inside or wholly outside the quad, even
        // along a slanted edge.
        Assert.All(Edge(), c => Assert.True(c.r is 0 or 255));
        GraphicsDevice.Samples = 4;
        // With four samples a partly covered pixel gets a value in between, such as about 128 for
        // half.
        Assert.Contains(Edge(), c => c.r is > 20 and < 235);

        Color32[] Edge()
        {
            Host.Step();
            return Graphics.Read(null, 0, 0, Width, Height);
        }
    }

    [SkippableFact]
    public void Neighbours_with_one_texture_become_one_call_although_each_has_its_own_material()
    {
        // Forty strips, each 2 wide, fill the window. The strip at x = 1 has i = 20 and red 0.5;
        // the one at x = 21 has i = 30 and red 0.75.
        for (var i = 0; i < 40; i++) AddQuad(new(i * 2 - 40, -10, 2, 20), Flat(new(i / 40f, 0, 0)));
        Near(new(0.5f, 0, 0), Shown(1, 0));
        Near(new(0.75f, 0, 0), At(21, 0));
        // Flat makes a new material for each strip, so differing colours alone must not split the
        // call.
        Assert.Equal(1, DrawQueue.LastCalls);
    }
}
