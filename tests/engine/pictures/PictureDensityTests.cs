namespace Kelvo.Engine.Tests;

/// <summary>Drawing pictures again makes the first seconds of a scene stutter.</summary>
public sealed class PictureDensityTests : HeadlessTest
{
    public PictureDensityTests() : base(OpenWindow()) => Write("Usual", cameraSize: 768);

    [SkippableTheory]
    [InlineData(640, 250)] // a close-up
    [InlineData(840, 590)] // a wide window, for which the background is not high enough
    public void A_scene_draws_its_pictures_once(int windowWidth, float cameraSize)
    {
        Host.Resize(windowWidth, 360);
        Write("Closer", cameraSize);
        Open("Usual");
        Assert.Equal(0, Open("Closer").PixelVersion);
    }

    [SkippableFact]
    public void Scenes_that_differ_little_leave_each_others_pictures_as_they_are()
    {
        Write("Closer", cameraSize: 682);
        var usual = Open("Usual");
        var closer = Open("Closer");
        Open("Usual");
        Open("Closer");
        Assert.Equal((0, 0), (usual.PixelVersion, closer.PixelVersion));
    }

    private static HeadlessHost OpenWindow()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "this machine has no OpenGL 3.3");
        return new(640, 360, draw: true);
    }

    private void Write(string scene, float cameraSize)
    {
        Author($"resources/{scene}.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><circle cx="5" cy="5" r="4"/></svg>""");
        Author($"scenes/{scene}.yaml", $$"""
            - { name: Camera, tag: MainCamera, at: [0, 0, -100], with: { Camera: { size: {{cameraSize}} } } }
            - { name: Thing, with: { Picture: { file: {{scene}} } } }
            """);
    }

    /// <summary>Shows the scene until no drawing is on its way, and gives the texture of its picture.</summary>
    private VectorTexture Open(string scene)
    {
        Host.Load(scene);
        Host.Step(30);
        var texture = (VectorTexture)Assets.Load<Texture>(scene)!;
        Host.StepUntil(() => !texture.AwaitsUpload, limit: 1_000_000);
        return texture;
    }
}
