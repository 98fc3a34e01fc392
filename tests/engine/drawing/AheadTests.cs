/*
 * Checks that pictures reach the GPU and shaders are compiled before a frame needs them, and that
 * the later frame does not repeat the work. The picture tests author a red SVG, give it to a
 * Picture and let the upload run, either by stepping the host or through PictureUploads.Finish.
 * They then look at the texture itself, while the shader test counts compilations through an
 * event.
 */
namespace Kelvo.Engine.Tests;

/// <summary>What is made ready early must not be made again by the frame that needs it.</summary>
public sealed class AheadTests : DrawingTest
{
    private const string Red = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80"><rect width="80" height="80" fill="red"/></svg>""";

    [SkippableFact]
    public void A_hidden_picture_reaches_the_GPU_before_it_is_shown_and_small_copies_do_not_send_it_again()
    {
        Author("resources/Red.svg", Red);
        var hidden = new SceneObject("Red") { ActiveSelf = false };
        var picture = hidden.AddComponent<Picture>(p => p.File = "Red");
        picture.Show("Red");
        var texture = picture.Content!.Texture;
        var outline = texture.Outline;

        picture.Sharpen();
        // The upload is spread over steps of the host, so the test waits for the GPU side to
        // appear; the limit ends the wait if it does not.
        Host.StepUntil(() => texture.Gpu != null, limit: 100_000);
        // Noted after the upload, so an equal number later means that showing the picture small
        // has not changed its pixels.
        var sent = texture.PixelVersion;
        hidden.Transform.LocalScale = Vector3.One / 4;
        hidden.SetActive(true);

        Near(Color.Red, Shown(0, 0));
        Near(Color.Black, At(15, 0));
        Assert.Equal((true, sent), (texture.MipMaps, texture.PixelVersion));
        Assert.Same(outline, texture.Outline);
    }

    [SkippableFact]
    public void A_picture_out_of_view_reaches_the_GPU_before_the_screen_is_uncovered()
    {
        Author("resources/Red.svg", Red);
        var far = new SceneObject("Red").AddComponent<Picture>(p => p.File = "Red");
        // The camera sees 80 units across, so at x = 1000 no frame would draw the picture and
        // cause the upload.
        far.Transform.Position = new(1000, 0, 0);

        PictureUploads.Finish();

        Assert.NotNull(far.Content!.Texture.Gpu);
    }

    [SkippableFact]
    public void A_picture_that_is_shown_very_large_is_drawn_only_once()
    {
        Author("resources/Red.svg", Red);
        var wall = new SceneObject("Red");
        wall.Transform.LocalScale = Vector3.One * 10;
        var picture = wall.AddComponent<Picture>(p => p.File = "Red");
        picture.Show("Red");
        PictureUploads.Finish();

        // At ten times the size, Sharpen must find the finished drawing good enough and queue no
        // second one.
        picture.Sharpen();

        Assert.False(((VectorTexture)picture.Content!.Texture).AwaitsUpload);
    }

    [SkippableFact]
    public void A_listed_shader_is_compiled_at_the_start_and_draws_nothing()
    {
        List<string> compiled = [];
        void Count(Shader shader, string keywords, int unset) => compiled.Add(shader.Name);
        // The event is static, so the finally block has to take the handler off again, or later
        // tests would go on adding to this list.
        ShaderProgram.Compiling += Count;
        try
        {
            new SceneObject("Shaders").AddComponent<ShadersAhead>(s => s.Shaders = [new() { Name = "SVG/Color", Without = ["_MainTex"] }]);
            Near(Color.Black, Shown(0, 0));
            Assert.Equal(["SVG/Color"], compiled);

            AddQuad(new(-10, -10, 20, 20), Flat(Color.Red));
            Near(Color.Red, Shown(0, 0));
            // The quad uses the same shader; a second entry would mean that the early compilation
            // did not match what the quad needs.
            Assert.Single(compiled);
        }
        finally { ShaderProgram.Compiling -= Count; }
    }
}
