/*
 * Checks separate mesh tools, one test for each, with no state shared between them. They cover a
 * mesh shown on a canvas, a hole cut by touch, thinned collider points, parts copied between rigs
 * and the size in a picture's header. The collider and copying tools take their input from fields,
 * which must be set before the method that does the work is called.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Meshes;

namespace JollyDish.Tests.Meshes;

public sealed class MeshToolTests : GameTest
{
    [Fact]
    public void An_interface_element_shows_the_mesh_beside_it_and_never_its_own_rectangle()
    {
        var image = Child(new SceneObject("Canvas", typeof(Canvas)), "Panel").AddComponent<Image>();
        ((Rectangle)image.Transform).SizeDelta = new(200, 200);
        var filter = image.SceneObject.AddComponent<MeshFilter>();
        image.SceneObject.AddComponent<MeshRenderer>();
        var link = image.SceneObject.AddComponent<MeshRendererToCanvasRenderer>();
        Host.Step();
        Assert.Equal(Vector3.Zero, image.Bounds.Size);
        filter.SharedMesh = Mesh.Quad(20, 20);
        // Every change of alpha is a reason to redraw, and none may bring back the 200 by 200
        // rectangle. The loop runs at about 1, 0.7, 0.4 and 0.1.
        for (var alpha = 1f; alpha > 0; alpha -= 0.3f)
        {
            image.Alpha = alpha;
            Host.Step();
            Assert.Equal(new(20, 20), image.Bounds.Size);
        }
        EngineObject.Destroy(link);
        Host.Step();
        Assert.Equal(Vector3.Zero, image.Bounds.Size);
    }

    [Fact]
    public void The_hole_follows_the_finger_and_the_picture_keeps_its_size()
    {
        StartGame("CUTS");
        Host.Step(2);
        var dough = Host.Find("Dough");
        var filter = dough.GetComponent<MeshFilter>()!;
        var box = filter.SharedMesh!.Bounds;
        var middle = Host.PixelOf(dough);
        Host.Tap(middle);
        // The cut takes a circle of radius 90 out of the full rectangle. The tolerance of 20
        // leaves room for a hole whose edge is made of straight pieces.
        Assert.Equal(box.Size.x * box.Size.y - MathF.PI * 90 * 90, MathF.Abs(PizzaMeshTests.Area(filter.SharedMesh)), 20f);
        Host.Drag(middle, new Vector2(1000, 700));
        Assert.Equal(box, filter.SharedMesh.Bounds);
        Assert.Equal(box.Max, filter.SharedMesh.Vertices[0]);

        // The next picture has another size.
        filter.SharedMesh = Mesh.Quad(300, 200);
        Host.Tap(middle);
        // The tool must measure the mesh it finds now: 60000 less about 25447. Keeping the first
        // picture's box would give a wrong area.
        Assert.Equal(300 * 200 - MathF.PI * 90 * 90, MathF.Abs(PizzaMeshTests.Area(filter.SharedMesh)), 20f);
    }

    [Fact]
    public void Straight_points_are_dropped_but_for_the_last_measured()
    {
        Vector2[] square = [new(0, 0), new(0, 1), new(0, 2), new(1, 2), new(2, 2), new(2, 1), new(2, 0), new(1, 0)];
        var polygon = Card("Square", 0, 0, 2, 2).AddComponent<PolygonCollider2D>();
        polygon.Points = square;
        polygon.SceneObject.AddComponent<QX_OptimizePolCollider>(tool =>
        {
            tool.parent = polygon.SceneObject;
            tool.range = 1;
        })
            .GetAllChild();
        Assert.Equal([square[0], square[2], .. square[4..]], polygon.Points);
    }

    [Fact]
    public void A_part_is_copied_to_the_same_place_with_the_bones_of_its_new_rig()
    {
        var example = new SceneObject("Example");
        var other = new SceneObject("Other");
        var head = Child(example, "Head");
        var otherHead = Child(other, "Head");
        var hat = Child(head, "Hat");
        hat.AddComponent<SkinnedMeshRenderer>().Bones = [head.Transform];
        example.AddComponent<CopyObjectsInHierarhyTools>(t =>
        {
            t.example = example;
            t.objects = [hat];
            t.targets = [other];
        }).CopyMany();
        // The copied hat must hang on the other rig's Head. With the bones of the example it would
        // move with the wrong character.
        Assert.Equal([otherHead.Transform], other.Transform.Find("Head/Hat")!.GetComponent<SkinnedMeshRenderer>()!.Bones);
    }

    /// <summary>
    /// A PNG begins with 8 signature bytes, and its width and height end at byte 24. With 24 bytes
    /// both are read; the bare signature still counts as a picture but yields 0 by 0; 7 bytes
    /// cannot hold the signature, which gives false and -1.
    /// </summary>
    [Theory]
    [InlineData(24, true, 512, 256)]
    [InlineData(8, true, 0, 0)]
    [InlineData(7, false, -1, -1)]
    public void The_size_of_a_picture_is_read_from_its_header(int length, bool read, float width, float height)
    {
        var file = Path.GetTempFileName();
        File.WriteAllBytes(file, new Texture(512, 256).EncodePng()[..length]);
        // Tuple elements are evaluated from left to right, so x and y are already set by the call
        // when they are read.
        Assert.Equal((read, width, height), (MeshCreater.GetPNGTextureSize(file, out var x, out var y), x, y));
        File.Delete(file);
    }
}
