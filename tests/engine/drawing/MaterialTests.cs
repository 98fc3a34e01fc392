/*
 * Checks rules of materials, textures, shaders and meshes that can be seen in their values,
 * without drawing a frame. The material tests turn on the difference between SharedMaterial, which
 * hands out the common object, and Material, whose first read gives the renderer a copy of its
 * own. The mesh test shows that the order of assignments matters, because vertices alone do not
 * update the bounds.
 */
namespace Kelvo.Engine.Tests;

public sealed class MaterialTests : HeadlessTest
{
    [Fact]
    public void The_first_read_of_the_own_material_makes_a_copy_that_answers_for_both()
    {
        var shared = new Material("SVG/Color") { Name = "paint", Color = Color.Red };
        var one = new SceneObject("one").AddComponent<MeshRenderer>();
        var two = new SceneObject("two").AddComponent<MeshRenderer>();
        one.SharedMaterial = shared;
        two.SharedMaterial = shared;
        // Reading Material puts the copy in place of the shared one on this renderer, so blue does
        // not reach the second.
        one.Material!.Color = Color.Blue;
        Assert.Equal("paint (Instance)", one.SharedMaterial!.Name);
        Assert.Same(one.Material, one.SharedMaterial);
        Assert.Equal(Color.Red, two.SharedMaterial!.Color);
    }

    [Fact]
    public void A_copied_object_keeps_its_colour_when_its_source_gets_another()
    {
        var source = new SceneObject("source").AddComponent<MeshRenderer>();
        source.SharedMaterial = new("SVG/Color");
        var early = EngineObject.Clone(source);
        // Cloned before the source had its own copy, so both still use the common material and the
        // clone stays white.
        Assert.Same(source.SharedMaterial, early.SharedMaterial);
        source.Material!.Color = Color.Blue;
        var late = EngineObject.Clone(source);
        // The later clone was made while the source was blue; green must stay with the source.
        source.Material.Color = Color.Green;
        Assert.Equal((Color.White, Color.Blue), (early.SharedMaterial!.Color, late.SharedMaterial!.Color));
    }

    [Fact]
    public void A_texture_that_gave_up_its_memory_takes_pixels_again_after_a_resize()
    {
        var texture = new Texture(1, 1);
        texture.GiveUpMemoryCopy();
        Assert.False(texture.Readable);
        // Resizing gives the texture new memory, so pixels can be set again.
        texture.Resize(2, 1);
        texture.SetPixels([Color.Red, Color.Blue]);
        Assert.Equal(Color.Blue, texture.GetPixel(1, 0));
    }

    [Fact]
    public void Another_shader_keeps_all_values_by_name()
    {
        var material = new Material("KelvoUber/RGBA/TC/Color: HSV");
        material.SetFloat("_H", 0.3f);
        material.SetFloat("_Own", 7);
        material.Shader = Shader.Find("SVG/Color")!;
        // Has answers for the current shader, which lacks _H, although the material still stores
        // the value.
        Assert.False(material.Has("_H"));
        // An unknown shader name on the way must not lose the values either.
        material.Shader = Shader.Find("no such shader")!;
        material.Shader = Shader.Find("hue")!;
        Assert.Equal((0.3f, 7f), (material.GetFloat("_H"), material.GetFloat("_Own")));
    }

    [Fact]
    public void Shaders_declare_what_code_branches_on()
    {
        foreach (var name in Shader.AllNames)
        {
            var shader = Shader.Find(name)!;
            if (name.StartsWith("SVG")) Assert.True(shader.Declares("_Alpha"), name);
            // Among the SVG shaders, just those whose names end in Color or Colorize take a
            // colour.
            if (name.StartsWith("SVG")) Assert.Equal(name.EndsWith("Color") || name.EndsWith("Colorize"), shader.Declares("_Color"));
            // As an example, "KelvoUber/RGBA/TC/Color: HSV" has TC as its third part and must
            // declare _Color; it lacks RGB+A and so must not declare _MainTex_Alpha.
            if (!name.StartsWith("KelvoUber")) continue;
            // The third part of the name lists where its colours come from; a C is the colour of the material.
            Assert.Equal(name.Split('/')[2].Contains('C'), shader.Declares("_Color"));
            Assert.Equal(name.Contains("RGB+A"), shader.Declares("_MainTex_Alpha"));
            Assert.Equal(2500, shader.Queue);
        }
        var text = new Material("text") { Color = Color.Red };
        Assert.True(text.Has("_Color"));
        // For the text shader, Color and _FaceColor reach the same value.
        Assert.Equal(Color.Red, text.GetColor("_FaceColor"));
    }

    [Fact]
    public void Setting_triangles_measures_a_mesh_and_refuses_wrong_corners()
    {
        var mesh = Mesh.Quad(10, 10);
        mesh.Vertices = [default, new(0, 1), new(1, 0), new(50, 0)];
        // Still half of the original width of 10: setting vertices does not measure the mesh.
        Assert.Equal(5, mesh.Bounds.extents.x);
        mesh.Triangles = [0, 1, 2];
        // The corner at x = 50 counts although no triangle uses it.
        Assert.Equal(50, mesh.Bounds.Max.x);
        // Four vertices allow the indices 0 to 3. The refused list leaves the earlier triangles in
        // place.
        Assert.Throws<ArgumentOutOfRangeException>(() => mesh.Triangles = [0, 1, 4]);
        Assert.Equal([0, 1, 2], mesh.Triangles);
        mesh.Triangles = [1, 2, 3];
        mesh.Vertices = [new(9, 9)];
        // The triangles still refer to index 3 after the vertices have shrunk to one, and the
        // count of 4 is enough to cover it.
        Assert.Equal(4, mesh.DrawnCount);
    }
}
