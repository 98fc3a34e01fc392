/*
 * Checks that compressed bytes become the right mesh, that damaged bytes are refused, and that
 * meshes and textures made from one asset are shared and released. Read converts bytes directly
 * through MeshUnParser, while Show puts a BytesLinkContainer on an object, so that sharing and
 * release go through the component's own life. The sharing tests destroy objects one at a time and
 * step the host before looking at what is left.
 */
using Kelvo.Engine;
using Kelvo.Engine.Tests;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.SvgComponentsAndCompressor;

namespace JollyDish.Tests.Meshes;

public sealed class CompressedMeshTests() : HeadlessTest(new HeadlessHost(256, 256, HeadlessHost.CanDraw))
{
    private static readonly byte[] Quad =
        Convert.FromHexString("0004000100" + "000400000000000808" + "0064006432320000" + "02000100210001");

    private static Mesh Read(byte[] bytes)
    {
        var container = SceneObject.Dormant("Art").AddComponent<BytesLinkContainer>();
        container.link = new(bytes) { Name = "apple" };
        return MeshUnParser.BytesConvertToMesh(container)!;
    }

    private static BytesLinkContainer Show(BytesAsset asset, bool mirror = false, bool render = false, float angle = 0)
    {
        var art = new SceneObject("Art");
        art.AddComponent<MeshRenderer>().Material = new(Shaders.Picture) { Color = Color.Red };
        return art.AddComponent<BytesLinkContainer>(c =>
        {
            c.link = asset;
            c.mirror = mirror;
            c.render = render;
            c.optimalAngle = angle;
        });
    }

    private static Mesh MeshOf(Component shown) => shown.GetComponent<MeshFilter>()!.SharedMesh!;

    /// <summary>Each triangle by its corners, beginning with the least, so that winding counts and numbering does not.</summary>
    private static IEnumerable<string> Faces(Vector3[] vertices, int[] triangles) => triangles.Chunk(3)
        .Select(t => Enumerable.Range(0, 3).Min(k => $"{vertices[t[k]]}{vertices[t[(k + 1) % 3]]}{vertices[t[(k + 2) % 3]]}")!).Order();

    [Fact]
    public void The_smallest_asset_is_a_quad_and_the_writer_makes_its_triangle_block()
    {
        var mesh = Read(Quad);
        Assert.Equal([new(0, 50), new(100, 50), new(0, 0), new(100, 0)], mesh.Vertices);
        Assert.Equal([0, 1, 2, 2, 1, 3], mesh.Triangles);
        Assert.Empty(mesh.Uv);

        var block = new MemoryStream();
        var numbers = new int[5];
        Assert.Equal(4, TriSerializer.Write(block, [0, 1, 2, 0, 2, 3], numbers));
        Assert.Equal(Quad[^7..], block.ToArray());
        // Maps each old vertex number to its new one, with -1 for vertex 4, which no triangle
        // uses. The triangles 0 1 2 and 0 2 3 thus become 2 0 1 and 2 1 3, the same faces as those
        // read above.
        Assert.Equal([2, 0, 1, 3, -1], numbers);
        // Both triangles run along the edge from 0 to 1 in the same direction, so their windings
        // disagree and the writer refuses them.
        Assert.Throws<ArgumentException>(() => TriSerializer.Write(block, [0, 1, 2, 0, 1, 3], numbers));
    }

    [Theory]
    [InlineData(4)]
    [InlineData(40)]
    public void A_mesh_with_branches_holes_and_pieces_comes_back_as_it_was_written(int side)
    {
        var random = new Random(side);
        Vector3[] vertices = [.. Enumerable.Range(0, side * side).Select(i => new Vector3(i % side, i / side))];
        // Leaving out the whole second row splits the mesh into pieces, and dropping about one
        // cell in eight makes holes. The query is lazy and draws random numbers as it runs, so it
        // must be enumerated just once; a second pass would leave out other cells.
        var cells = Enumerable.Range(0, side * (side - 1)).Where(i => i % side != side - 1 && i / side != 1 && random.Next(8) > 0);
        int[] triangles = [.. cells.SelectMany(i => (int[])[i, i + side, i + 1, i + 1, i + side, i + side + 1])];
        TriSerializer.TrisToBytes(vertices, triangles, out var stored, out var block);

        var file = new MemoryStream();
        var writer = new BitWriter(file);
        writer.WriteRun([0x80, 3], 8);
        writer.WriteRun([stored.Length, 1], 16);
        writer.Write(0, 8);
        writer.WriteRun([stored.Length, -8, 0], 16);
        writer.WriteRun([6, 8], 8);
        // The value (x + 1) * 8 must fit into 9 bits, at most 511. Side 40 needs 320 at most,
        // while a side above 63 would overflow. The faces match only if the reader undoes both the
        // added 1 and the factor.
        writer.WriteRun(stored.Select(v => (int)(v.x + 1) * 8), 9);
        writer.WriteRun(stored.Select(v => (int)v.y * 8), 11);
        file.Write(block);
        var mesh = Read(file.ToArray());
        Assert.Equal(Faces(vertices, triangles), Faces(mesh.Vertices, mesh.Triangles));
    }

    [Fact]
    public void Fills_depth_and_bone_weights_are_read()
    {
        var pose = Convert.ToHexString([.. ((float[])[1, 0, 0, 1, 5, 6]).SelectMany(BitConverter.GetBytes)]);
        const string header = "0300" + "0100" + "02" + "03" + "05", frame = "0000" + "0000" + "0000" + "0200" + "0400" + "0000";
        const string points = "0000" + "0000" + "0404" + "0008" + "4000", weights = "04" + "05" + "33";
        var mesh = Read(Convert.FromHexString("4202" + pose + pose + header + "32" + "0300" + frame + points + weights + "01000000210200"));
        Assert.Equal([new(0, 0, -0.5f), new(0, 4, -0.5f), new(8, 0, -0.5f)], mesh.Vertices);
        Assert.Equal([new(0, 0), new(2, 0), new(0, 2)], mesh.Uv);
        Assert.Equal(new(1, 5), mesh.Uv2[0]);
        // The middle vertex divides its weight, 0.2 to bone 0 and 0.8 to bone 1; the others hang
        // on a single bone.
        Assert.Equal([new(1, 1), new(0, 0.2f, 1, 0.8f), new(0, 1)], mesh.BoneWeights);
        Assert.Equal(new(5, 6), mesh.BindPoses[1].Position);
    }

    [Fact]
    public void Damaged_data_is_refused_by_name()
    {
        for (var length = 0; length < Quad.Length; length++)
            Assert.Contains("apple", Assert.Throws<InvalidDataException>(() => Read(Quad[..length])).Message);

        var random = new Random(1);
        for (var i = 0; i < 2000; i++)
        {
            // The 40 spare bytes let a damaged count read on beyond the quad instead of just
            // running out of data. Some damaged input may still form a valid mesh, so the absence
            // of an error is accepted, but an exception of another type is not.
            byte[] bytes = [.. Quad, .. new byte[40]];
            if (i % 2 == 0) random.NextBytes(bytes);
            else bytes[random.Next(Quad.Length)] = (byte)random.Next(256);
            if (Record.Exception(() => Read(bytes)) is { } error) Assert.IsType<InvalidDataException>(error);
        }
    }

    [Fact]
    public void Objects_share_a_mesh_until_the_last_one_ends()
    {
        var asset = new BytesAsset(Quad);
        var first = Show(asset);
        var second = Show(asset);
        var mirrored = Show(asset, mirror: true);
        var mesh = MeshOf(first);
        Assert.Same(mesh, MeshOf(second));
        Assert.Equal((-50, 5000), (MeshOf(mirrored).Bounds.center.x, PizzaMeshTests.Area(MeshOf(mirrored))));

        // The flag changes after the mesh was taken. Ending this object must still release the
        // plain mesh it holds, not the mirrored one that its fields now describe.
        first.mirror = true;
        EngineObject.Destroy(first.SceneObject);
        Host.Step(2);
        Assert.True(mesh.Alive && MeshOf(mirrored).Alive);
        EngineObject.Destroy(second.SceneObject);
        Host.Step(2);
        Assert.False(mesh.Alive);
    }

    [Fact]
    public void An_object_from_before_the_cache_was_emptied_does_not_destroy_a_new_mesh()
    {
        var asset = new BytesAsset(Quad);
        var before = Show(asset);
        // The old object still holds a mesh from before the clearing; its end must not count
        // against the new mesh made from the same asset.
        MeshUnParser.ClearDictionary();
        var after = Show(asset);
        EngineObject.Destroy(before.SceneObject);
        Host.Step(2);
        Assert.True(MeshOf(after).Alive);
    }

    [SkippableFact]
    public void Baked_art_shares_its_texture_with_its_mirror_twin()
    {
        var asset = new BytesAsset(Quad);
        var baked = Show(asset, render: true, angle: 30);
        var twin = Show(asset, mirror: true, render: true);
        var texture = (RenderTexture)baked.GetComponent<Renderer>()!.SharedMaterial!.MainTexture!;
        // Turned by 30 degrees, the 100 by 50 quad spans 86.6 + 25 = 111.6 by 50 + 43.3 = 93.3,
        // cut down to whole pixels.
        Assert.Equal(new(111, 93), texture.Size);
        Assert.True(Vector3.Distance(new(50, 25), MeshOf(baked).Bounds.center) < 0.01f);
        var pixels = texture.Read();

        foreach (var user in (Component[])[baked, twin])
        {
            Assert.True(texture.Alive);
            EngineObject.Destroy(user.SceneObject);
            Host.Step(2);
        }
        Assert.False(texture.Alive);
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        // Row 46, column 55 is the middle of the picture. Pixel 110 ends the first row, a corner
        // that the turned quad leaves empty.
        Assert.Equal((Color.Red, 0f), ((Color)pixels[46 * 111 + 55], ((Color)pixels[110]).a));
    }
}
