/*
 * Checks the helpers for object trees: walking, paths, layers, switches, disposal, coordinate
 * changes, materials, bounds and pixel sizes. The constructor builds a small tree, Root with A
 * (A1, A2) and B (B1), and xUnit makes a new instance for each test, so tests may move or destroy
 * its parts freely. A is inactive, which lets the tests show that hidden branches are still
 * visited and measured.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class ObjectUtilsTests : GameTest
{
    private readonly Transform root, a, a1, a2, b, b1;

    public ObjectUtilsTests()
    {
        var top = new SceneObject("Root");
        SceneObject first = Child(top, "A", active: false), second = Child(top, "B");
        root = top.Transform;
        a = first.Transform;
        b = second.Transform;
        a1 = Child(first, "A1").Transform;
        a2 = Child(first, "A2").Transform;
        b1 = Child(second, "B1").Transform;
    }

    [Theory]
    [InlineData(true, "Root A A1 A2 B B1")]
    [InlineData(false, "Root A B A1 A2 B1")]
    public void Hierarchies_are_walked_down_or_across(bool depth_first, string expected)
    {
        List<string> names = [];
        // The walk that takes an action visits the whole tree, inactive A included; the one that
        // takes a predicate stops at the first match. Going down, A1 comes before B; going across,
        // B comes before A1.
        ObjectUtils.WalkHierarchy(root, (Transform visited) => names.Add(visited.Name), depth_first);
        Assert.Equal(expected, string.Join(' ', names));
        Assert.Same(depth_first ? a1 : b, ObjectUtils.WalkHierarchy(root, visited => visited == a1 || visited == b, depth_first));
    }

    [Fact]
    public void Paths_lead_down_from_the_root()
    {
        // A path given a root leaves out the root's name, without one it starts at the topmost
        // object, from an object to itself it is empty, and for an object outside the root it is
        // null.
        Assert.Equal(("A/A1", "Root/A/A1", "", null),
            (ObjectUtils.HierarchyPath(a1, root), ObjectUtils.HierarchyPath(a1), ObjectUtils.HierarchyPath(root, root),
                ObjectUtils.HierarchyPath(a1, b)));
        // The path may begin with the start's own name and end in a slash, but the start's name
        // alone finds nothing.
        Assert.Equal([a, a2, b, null],
            new[] { "A", "A/A2", "Root/B/", "Root" }.Select(part => ObjectUtils.FindPartial(root, part)));
        // An object is not its own parent unless checkSelf asks for it, and a null parent counts
        // as an ancestor.
        Assert.Equal("True False False True True", string.Join(' ',
            ObjectUtils.HasParent(a1, root), ObjectUtils.HasParent(a1, b), ObjectUtils.HasParent(a1, a1),
            ObjectUtils.HasParent(a1, a1, checkSelf: true), ObjectUtils.HasParent(a1, null)));
    }

    [Fact]
    public void Whole_trees_change_layer_tag_and_switches()
    {
        Layers.Declare(9, "Food");
        ObjectUtils.RecursiveSetLayer(a, "Food");
        // This layer was never declared, so the call leaves layer 9 in place.
        ObjectUtils.RecursiveSetLayer(a, "Fodo");
        ObjectUtils.RecursiveSetTag(a, "tasty");
        Assert.Equal((9, "tasty", 0), (a2.SceneObject.Layer, a2.SceneObject.Tag, b.SceneObject.Layer));

        var renderer = ObjectUtils.EnsureComponent<MeshRenderer>(b1);
        Assert.Same(renderer, ObjectUtils.EnsureComponent<MeshRenderer>(b1));
        var caption = b1.SceneObject.AddComponent<RichText>();
        var touch = b1.SceneObject.AddComponent<BoxCollider2D>();
        // Without behaviors, the renderer and the caption are switched off but the collider is
        // left alone.
        ObjectUtils.EnableAllComponents(b.SceneObject, false, recursive: true, behaviors: false);
        Assert.Equal((false, false, true), (renderer.Enabled, caption.Enabled, touch.Enabled));
        var body = b1.SceneObject.AddComponent<Body>();
        ObjectUtils.EnableAllComponents(b.SceneObject, false, recursive: true);
        // The body still counts as enabled after everything was switched off.
        Assert.True(!ObjectUtils.IsComponentEnabled(touch) && ObjectUtils.IsComponentEnabled(body));
        // A1 is not switched off itself; only activeObject takes its inactive parent A into
        // account.
        Assert.True(ObjectUtils.IsComponentEnabled(a1) && !ObjectUtils.IsComponentEnabled(a1, activeObject: true));
    }

    [Fact]
    public void The_particles_of_a_hidden_object_vanish_at_once()
    {
        var effect = b.SceneObject.AddComponent<Particles>();
        Host.Step(30);
        Assert.True(effect.Count > 0);
        ObjectUtils.EnableAllComponents(b.SceneObject, false);
        // No frame passes between hiding and counting, so the particles must be cleared by the
        // call itself.
        Assert.Equal(0, effect.Count);
        ObjectUtils.EnableAllComponents(b.SceneObject, true);
        Host.Step(30);
        Assert.True(effect.Count > 0);
    }

    [Fact]
    public void Disposing_a_transform_ends_its_object()
    {
        // Dispose returns null and destroys the whole object, children included, by the next
        // frame. Calling it again on the dead transform does no harm.
        Assert.Null(ObjectUtils.Dispose(a));
        Host.Step();
        Assert.False(a1.SceneObject);
        Assert.Null(ObjectUtils.Dispose(a));
        Assert.False(ObjectUtils.IsComponentEnabled(a1));
        // A destroyed ancestor is treated like a null one, for which HasParent answers true.
        Assert.True(ObjectUtils.HasParent(b, a));
    }

    [Fact]
    public void Points_map_between_objects()
    {
        b.LocalPosition = new(10, 0, 0);
        b1.LocalPosition = new(0, 5, 0);
        a1.LocalPosition = new(1, 0, 0);
        // B1 stands at (10, 5, 0) and A1 at (1, 0, 0) in the world, so B1's origin seen from A1 is
        // the difference (9, 5, 0); the opposite matrix negates it.
        Assert.Equal(new Vector3(9, 5, 0), ObjectUtils.LocalToObjectMatrix(b1, a1).MultiplyPoint3x4(Vector3.Zero));
        Assert.Equal(new Vector3(-9, -5, 0), ObjectUtils.ObjectToLocalMatrix(b1, a1).MultiplyPoint3x4(Vector3.Zero));
        Assert.Equal(new Vector3(0, -5, 0), ObjectUtils.ParentToLocalMatrix(b1).MultiplyPoint3x4(Vector3.Zero));
        ObjectUtils.ResetToParent(b1, a1);
        // B1 gives up its local offset and so lands exactly on its new parent.
        Assert.Equal((a1, new Vector3(1, 0, 0)), (b1.Parent, b1.Position));
    }

    [Fact]
    public void A_material_takes_over_all_of_another()
    {
        var source = new Material("SVG/Color") { Color = Color.Red, Queue = 3100 };
        source.EnableKeyword("NEW");
        var target = new Material("KelvoUber/RGBA/TC/Blend: Alpha") { MainTextureScale = new(3, 3) };
        target.EnableKeyword("OLD");
        // The second copy goes into a material that already has a shader, a keyword and a scale of
        // its own; none of them may survive.
        foreach (var copy in new[] { ObjectUtils.CopyMaterial(source), ObjectUtils.CopyMaterial(source, target) })
        {
            Assert.Equal((source.Shader, Color.Red, 3100, "NEW"), (copy.Shader, copy.Color, copy.Queue, string.Join(' ', copy.Keywords)));
            Assert.Equal(Vector2.One, copy.MainTextureScale);
        }
    }

    [Fact]
    public void The_box_of_a_tree_is_that_of_all_it_shows()
    {
        var bounds = new Bounds(new(7, 7, 7), Vector3.Zero);
        // A tree with nothing to show returns 0 and leaves the given box untouched.
        Assert.Equal(0, ObjectUtils.UpdateBounds(root, ref bounds));
        Assert.Equal(new Vector3(7, 7, 7), bounds.center);

        MeshUtils.Sprite(new Rect(0, 0, 2, 1)).Transform.SetParent(a1);
        var far = MeshUtils.Sprite(new Rect(0, 0, 2, 1)).Transform;
        far.LocalPosition = new(10, 0, 0);
        far.SetParent(b);
        root.Position = new(100, 0, 0);
        // Two quads of four vertices make 8, the one under inactive A included. The box is in the
        // root's own space, so it spans 10 + 2 = 12 and the root's shift by 100 does not appear.
        Assert.Equal(8, ObjectUtils.UpdateBounds(root, ref bounds));
        Assert.Equal(new Rect(0, 0, 12, 1), bounds.ToRect());
        // With the identity matrix the box is in world space, hence x = 100. Without vertices the
        // 8 corners of each object's box are measured, so two objects give 16.
        Assert.Equal(16, ObjectUtils.UpdateBounds(root, Matrix4.Identity, ref bounds, use_verts: false));
        Assert.Equal(new Rect(100, 0, 12, 1), bounds.ToRect());
    }

    [Fact]
    public void A_pixel_has_a_size_in_every_space()
    {
        var camera = AddCamera();
        camera.Size = 768;
        b.LocalScale = new(2, 4, 1);
        Assert.Equal(new Vector2(2, 2), ObjectUtils.PixelSize(camera), (x, y) => x == y);
        // B1 inherits the scale (2, 4) from B, so a pixel of 2 world units is 2/2 = 1 wide and 2/4
        // = 0.5 high in its space.
        Assert.Equal(new Vector2(1, 0.5f), ObjectUtils.PixelSize(camera, b1), (x, y) => x == y);

        var canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        // A canvas is measured in pixels by default, and a missing one gives zero; in World mode
        // below it follows the camera's 2 units per pixel.
        Assert.Equal((new Vector2(1, 1), Vector2.Zero), (ObjectUtils.PixelSize(canvas), ObjectUtils.PixelSize((Canvas?)null)));
        canvas.Mode = CanvasMode.World;
        Assert.Equal(new Vector2(2, 2), ObjectUtils.PixelSize(canvas), (x, y) => x == y);
    }
}
