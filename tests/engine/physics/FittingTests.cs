/*
 * Checks how a 2D box collider gets its size, by writing small resource files, loading them as
 * objects and reading the collider's offset and size.
 */
namespace Kelvo.Engine.Tests;

public sealed class FittingTests : HeadlessTest
{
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
        // A covers x from -90 to -10 and the turned C from 30 to 70, which makes 160 around -10.
        // C's turned width gives the height of 80. The inactive D is left out, and the root's own
        // scale of 2 does not enter local sizes.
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
