using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.SvgComponentsAndCompressor;

/// <summary>Reads compressed vector art and shares each mesh among all objects that show it.</summary>
public static partial class MeshUnParser
{
    static MeshUnParser() => Statics.OnReset(ClearDictionary);

    public readonly record struct LinkHash(BytesAsset text, bool mirror, bool render)
    {
        public LinkHash Twin => this with { mirror = !mirror };
    }

    /// <summary>A shared mesh, and the number of objects that use it. Only a mesh that shows a baked picture has a material.</summary>
    public sealed class MeshNum(Mesh mesh, int num, Material? mat)
    {
        public readonly Mesh mesh = mesh;
        public readonly Material? mat = mat;
        public int num = num;

        public MeshNum(Mesh mesh, Material? mat = null) : this(mesh, num: 1, mat) { }
        public MeshNum(Mesh mesh, int num) : this(mesh, num, mat: null) { }
    }

    public static Dictionary<LinkHash, MeshNum> UnPackedMeshes { get; } = [];

    /// <summary>
    /// Returns a new mesh, or null when the link is empty. Damaged data leads to an <see cref="InvalidDataException"/> with the name of the
    /// asset.
    /// </summary>
    public static Mesh? BytesConvertToMesh(BytesLinkContainer currObj) => HasLink(currObj) ? Read(currObj.link!) : null;

    /// <summary>Gives the object its mesh, and counts the object as a user of this mesh.</summary>
    public static void Unpack(BytesLinkContainer blink)
    {
        Decrement(blink);
        if (!HasLink(blink)) return;
        var key = new LinkHash(blink.link!, blink.mirror, blink.render);
        if (UnPackedMeshes.TryGetValue(key, out var entry)) entry.num++;
        else
        {
            entry = MakeEntry(blink, key);
            UnPackedMeshes.Add(key, entry);
        }
        blink.Held = (key, entry);
        SetMesh(blink.Transform, entry.mesh);
        if (entry.mat) SetMaterial(blink.Transform, entry.mat);
    }

    /// <summary>Counts the object as a user no longer. A mesh without users is destroyed, unless another object still shows it.</summary>
    public static void Decrement(BytesLinkContainer blink)
    {
        if (blink.Held == null) return;
        var (key, entry) = blink.Held.Value;
        blink.Held = null;
        // After ClearDictionary, the key may belong to a new mesh.
        if (UnPackedMeshes.GetValueOrDefault(key) != entry) return;
        entry.num--;
        if (entry.num > 0) return;
        UnPackedMeshes.Remove(key);
        EngineObject.DestroyIfUnused(entry.mesh);
        // The mirrored twin shows the same baked picture, so the picture stays while the twin is in use.
        if (!entry.mat || UnPackedMeshes.ContainsKey(key.Twin)) return;
        EngineObject.DestroyIfUnused(entry.mat.MainTexture);
        EngineObject.DestroyIfUnused(entry.mat);
    }

    /// <summary>Empties the cache. The meshes stay, because objects may still show them.</summary>
    public static void ClearDictionary() => UnPackedMeshes.Clear();

    /// <summary>Returns a copy in which left and right are swapped. The copy has no bones.</summary>
    public static Mesh MirrorMesh(Mesh orig)
    {
        // Mirroring reverses the order in which the corners go round a triangle, so two corners change places.
        var triangles = orig.Triangles;
        for (var i = 0; i < triangles.Length; i += 3) (triangles[i + 1], triangles[i + 2]) = (triangles[i + 2], triangles[i + 1]);
        var vertices = Array.ConvertAll(orig.Vertices, v => v with { x = -v.x });
        return new(orig.Name) { Vertices = vertices, Triangles = triangles, Uv = orig.Uv, Uv2 = orig.Uv2, Colors = orig.Colors };
    }

    public static void SetMesh(Transform t, Mesh? m)
    {
        if (!t.GetComponent<SkinnedMeshRenderer>()) t.SceneObject.GetOrAddComponent<MeshFilter>();
        ObjectUtils.SetMesh(t.SceneObject, m);
    }

    public static void SetMaterial(Transform t, Material? m) => t.GetComponent<Renderer>()?.SharedMaterial = m;

    private static bool HasLink(BytesLinkContainer container)
    {
        if (!container.link) EngineConsole.Error("link is empty", container);
        return container.link;
    }

    private static Mesh Read(BytesAsset asset)
    {
        try { return new MeshAssetReader(asset.Bytes).Read(asset.Name); }
        catch (InvalidDataException e) { throw new InvalidDataException($"The mesh \"{asset.Name}\" is damaged: {e.Message}", e); }
    }

    private static MeshNum MakeEntry(BytesLinkContainer blink, LinkHash key)
    {
        if (UnPackedMeshes.TryGetValue(key.Twin, out var twin)) return new(MirrorMesh(twin.mesh), twin.mat);
        if (key.render) return GenerateRenderMesh(blink, key);
        return new(MirroredIf(key.mirror, Read(key.text)));
    }

    private static MeshNum GenerateRenderMesh(BytesLinkContainer blink, LinkHash key)
    {
        var plain = UnPackedMeshes.GetValueOrDefault(new(key.text, mirror: false, render: false));
        var source = plain?.mesh ?? Read(key.text);
        var renderer = blink.GetComponent<Renderer>() ?? blink.SceneObject.AddComponent<MeshRenderer>();
        var material = RenderMeshToTex(source, renderer, out var quad, blink.optimalAngle);
        if (plain == null) EngineObject.Destroy(source);
        return new(MirroredIf(key.mirror, quad), material);
    }

    private static Mesh MirroredIf(bool mirror, Mesh fresh)
    {
        if (!mirror) return fresh;
        var mirrored = MirrorMesh(fresh);
        EngineObject.Destroy(fresh);
        return mirrored;
    }
}
