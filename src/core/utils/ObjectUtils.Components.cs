using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// Switches, copies and destroys components, meshes and materials.
public static partial class ObjectUtils
{
    public static T EnsureComponent<T>(SceneObject obj) where T : Component => obj.GetOrAddComponent<T>();

    public static T EnsureComponent<T>(Component c) where T : Component => c.SceneObject.GetOrAddComponent<T>();

    /// <summary>
    /// Whether the component is enabled. Particles count as enabled while they emit. With <paramref name="activeObject"/>, the component's
    /// object must also be active. The result is false for a missing component.
    /// </summary>
    public static bool IsComponentEnabled(Component? component, bool activeObject = false)
    {
        if (!component) return false;
        if (activeObject && !component.SceneObject.ActiveInHierarchy) return false;
        return component is Particles particles ? particles.Emits : component.Enabled;
    }

    /// <summary>Transforms, mesh filters and bodies cannot be disabled, so they stay as they are.</summary>
    public static void SetComponentEnabled(Component? component, bool enabled)
    {
        if (!component || component is Transform or MeshFilter or Body or BallisticBody) return;
        if (component is Particles particles) particles.Emits = enabled;
        else component.Enabled = enabled;
    }

    /// <summary>
    /// With <paramref name="nonbehaviors"/>, all captions and images are switched, but only the first other renderer, 3D collider and
    /// particles, for old scenes. With <paramref name="behaviors"/>, all components of other kinds are.
    /// </summary>
    public static void EnableAllComponents(SceneObject obj, bool state, bool recursive = false, bool nonbehaviors = true,
        bool behaviors = true)
    {
        var all = obj.GetComponents<Component>();
        if (nonbehaviors)
        {
            foreach (var graphic in all.OfType<Graphic>()) SetComponentEnabled(graphic, state);
            SetComponentEnabled(all.FirstOrDefault(component => component is Renderer and not (Graphic or Particles)), state);
            SetComponentEnabled(all.FirstOrDefault(component => component is Collider), state);
            var particles = all.OfType<Particles>().FirstOrDefault();
            SetComponentEnabled(particles, state);
            // Without this, particles of a hidden object would stay in sight until their lifetime ends.
            if (!state) particles?.Clear();
        }
        // Particles are renderers too, so they are left out here.
        if (behaviors)
            foreach (var component in all.Where(component => component is not (Renderer or Collider)))
                SetComponentEnabled(component, state);
        if (recursive)
            foreach (var child in obj.Transform.Children)
                EnableAllComponents(child.SceneObject, state, recursive: true, nonbehaviors, behaviors);
    }

    public static void TryDestroy(EngineObject? obj) => EngineObject.Destroy(obj);

    /// <summary>
    /// Destroys the thing and returns null, as in <c>mesh = ObjectUtils.Dispose(mesh);</c> For a transform, the whole object is destroyed.
    /// </summary>
    public static T? Dispose<T>(T? thing) where T : EngineObject
    {
        if (thing is RenderTexture { Alive: true } texture) texture.Release();
        if (thing is Transform { Alive: true } tfm) TryDestroy(tfm.SceneObject);
        else TryDestroy(thing);
        return null;
    }

    public static Mesh? GetMesh(SceneObject obj) =>
        obj.GetComponent<SkinnedMeshRenderer>() is { } skin ? skin.SharedMesh : obj.GetComponent<MeshFilter>()?.SharedMesh;

    public static void SetMesh(SceneObject obj, Mesh? mesh)
    {
        if (obj.GetComponent<SkinnedMeshRenderer>() is { } skin) skin.SharedMesh = mesh;
        else if (obj.GetComponent<MeshFilter>() is { } filter) filter.SharedMesh = mesh;
    }

    /// <summary>Makes dst look like src. Both objects then share the same mesh, bones and material.</summary>
    public static void CloneMeshAndRenderer(SceneObject src, SceneObject dst)
    {
        var from = src.GetComponent<Renderer>() ?? throw new ArgumentException($"{src.Name} shows no mesh", nameof(src));
        var to = from is SkinnedMeshRenderer skin ? CloneSkin(skin, dst) : dst.AddComponent<MeshRenderer>();
        if (to is MeshRenderer) dst.AddComponent<MeshFilter>().SharedMesh = GetMesh(src);
        to.ShadowCasting = from.ShadowCasting;
        to.ReceivesShadows = from.ReceivesShadows;
        to.LightProbes = from.LightProbes;
        to.SharedMaterial = from.SharedMaterial;
    }

    /// <summary>Copies the shader, values and keywords of src to dst. When dst is missing, a new material is made.</summary>
    public static Material CopyMaterial(Material src, Material? dst = null)
    {
        if (!dst) return new Material(src);
        if (dst == src) return dst;
        // Where src has only the default of its shader, dst must not keep a value of its own.
        dst.ClearValues();
        dst.Shader = src.Shader;
        dst.CopyValuesFrom(src);
        // A material without a queue of its own has the queue -1. Then dst keeps its queue.
        if (src.Queue > 0) dst.Queue = src.Queue;
        foreach (var keyword in dst.Keywords.Except(src.Keywords).ToArray()) dst.DisableKeyword(keyword);
        foreach (var keyword in src.Keywords) dst.EnableKeyword(keyword);
        return dst;
    }

    private static Renderer CloneSkin(SkinnedMeshRenderer from, SceneObject dst)
    {
        var to = dst.AddComponent<SkinnedMeshRenderer>();
        to.RootBone = from.RootBone;
        to.Bones = from.Bones;
        to.Quality = from.Quality;
        to.UpdateWhenOffscreen = from.UpdateWhenOffscreen;
        to.SharedMesh = from.SharedMesh;
        return to;
    }
}
