namespace Kelvo.Engine.Tests;

public sealed class FittingTests : HeadlessTest
{
    [Theory]
    [InlineData("SpriteRenderer: { sprite: Quilt }")]
    [InlineData("Picture: { file: Quilt }")]
    [InlineData("RichText: { text: Ab, fontSize: 90 }")]
    [InlineData("Image: { picture: Quilt }")]
    [InlineData("SkinnedMeshRenderer: { sharedMesh: Quilt }")]
    public void A_collider_takes_the_size_of_whatever_its_object_shows(string look)
    {
        Author("resources/Quilt.svg", "<svg viewBox='0 0 80 40'><rect width='80' height='40'/></svg>");
        Author("resources/Quilt.mesh.yaml", "quad: [80, 40]");
        Author("resources/Thing.yaml", $$"""with: { {{look}}, BoxCollider2D: fit }""");
        var thing = EngineObject.Clone(Assets.Load<SceneObject>("Thing")!);
        var shown = thing.GetComponent<Renderer>()!.Bounds;
        Assert.True(shown.Size.x > 50);
        Assert.Equal(shown, thing.GetComponent<BoxCollider2D>()!.Bounds);
    }

    [Fact]
    public void An_object_that_only_holds_pictures_is_as_large_as_these()
    {
        Author("resources/Quilt.svg", "<svg viewBox='0 0 80 40'><rect width='80' height='40'/></svg>");
        Author("resources/Thing.yaml", """
            scale: 2
            with: { BoxCollider2D: fit }
            children:
              - { name: A, at: [-50, 0], with: { Picture: { file: Quilt } } }
              - { name: B, at: [50, 0], turn: 90, children: [ { name: C, with: { Picture: { file: Quilt } } } ] }
              - { name: D, at: [0, 900], active: false, with: { Picture: { file: Quilt } } }
            """);
        var area = EngineObject.Clone(Assets.Load<SceneObject>("Thing")!).GetComponent<BoxCollider2D>()!;
        Assert.Equal(-10, area.Offset.x, 0.01f);
        Assert.Equal(160, area.Size.x, 0.01f);
        Assert.Equal(80, area.Size.y, 0.01f);
    }

    [Fact]
    public void A_collider_whose_size_is_written_stays_around_its_object()
    {
        Author("resources/Thing.yaml",
            "with: { RichText: { text: Abc, alignment: Left, boxSize: [900, 0] }, BoxCollider2D: { size: [90, 40] } }");
        var area = Assets.Load<SceneObject>("Thing")!.GetComponent<BoxCollider2D>()!;
        Assert.Equal((Vector2.Zero, new(90, 40)), (area.Offset, area.Size));
    }
}
