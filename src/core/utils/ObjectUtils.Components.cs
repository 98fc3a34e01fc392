using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// Works on the components, meshes and materials of objects, and ends them.
public static partial class ObjectUtils
{
    public static T EnsureComponent<T>(SceneObject obj) where T : Component => obj.GetOrAddComponent<T>();

    public static T EnsureComponent<T>(Component c) where T : Component => c.SceneObject.GetOrAddComponent<T>();

    /// <summary>
    /// The component's own switch; for particles it is that of their emission. With the flag, its object must be active too. The result is
    /// false for a missing component.
    /// </summary>
    public static bool IsComponentEnabled(Component? component, bool activeObject = false)
    {
        if (!component) return false;
        if (activeObject && !component.SceneObject.ActiveInHierarchy) return false;
        return component is Particles particles ? particles.Emits : component.Enabled;
    }

    /// <summary>Transforms, mesh filters and bodies have no switch here and stay as they are.</summary>
    public static void SetComponentEnabled(Component? component, bool enabled)
    {
        if (!component || component is Transform or MeshFilter or Body or BallisticBody) return;
        if (component is Particles particles) particles.Emits = enabled;
        else component.Enabled = enabled;
    }

    /// <summary>
    /// With nonbehaviors it switches what the object shows and where it is touched: its first renderer, 3D collider and particles. With
    /// behaviors it switches all components of other kinds.
    /// </summary>
    public static void EnableAllComponents(SceneObject obj, bool state, bool recursive = false, bool nonbehaviors = true,
        bool behaviors = true)
    {
        var all = obj.GetComponents<Component>();
        if (nonbehaviors)
        {
            SetComponentEnabled(all.FirstOrDefault(component => component is Renderer and not Particles), state);
            SetComponentEnabled(all.FirstOrDefault(component => component is Collider), state);
            SetComponentEnabled(all.FirstOrDefault(component => component is Particles), state);
        }
        if (behaviors)
            foreach (var component in all.Where(component => component is not (Renderer or Collider)))
                SetComponentEnabled(component, state);
        if (recursive)
            foreach (var child in obj.Transform.Children)
                EnableAllComponents(child.SceneObject, state, recursive: true, nonbehaviors, behaviors);
    }

    public static void TryDestroy(EngineObject? obj) => EngineObject.Destroy(obj);

    /// <summary>Destroys the thing, a transform with its object, and returns null: <c>mesh = ObjectUtils.Dispose(mesh);</c></summary>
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

    /// <summary>Shows on one object what another shows: the same mesh, bones and material, no copies.</summary>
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

    /// <summary>Gives a material, a new one when missing, the shader, values and keywords of another.</summary>
    public static Material CopyMaterial(Material src, Material? dst = null)
    {
        if (!dst) return new Material(src);
        dst.Shader = src.Shader;
        dst.CopyValuesFrom(src);
        // A material without a queue of its own has -1.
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
