namespace Kelvo.Engine;

/// <summary>A component that will show an asset again, although no renderer shows the asset now.</summary>
public interface IKeepsAsset
{
    EngineObject? KeptAsset { get; }
}

/// <summary>Destroys assets once no renderer shows them, no component keeps them and no graph has them in a variable.</summary>
internal static class UnusedAssets
{
    /// <summary>
    /// The assets that their makers no longer need. Some may still be shown by copies of the objects that they were made for.
    /// </summary>
    private static readonly HashSet<EngineObject> Released = [];
    private static bool hasNew;

    static UnusedAssets() => Statics.OnReset(Released.Clear);

    public static void Release(EngineObject asset)
    {
        Released.Add(asset);
        hasNew = true;
    }

    /// <summary>
    /// Called at the end of each frame. The search takes time, so assets that are still in use wait until further objects are gone.
    /// </summary>
    public static void Destroy(bool objectsAreGone)
    {
        var mayFindSome = hasNew || objectsAreGone;
        if (Released.Count == 0 || !mayFindSome) return;
        hasNew = false;
        HashSet<EngineObject> unused = [.. Released];
        foreach (var renderer in Search.Every<Renderer>(includeInactive: true)) RemoveShown(renderer, unused);
        foreach (var keeper in Search.Every<IKeepsAsset>(includeInactive: true)) RemoveHeld(keeper.KeptAsset, unused);
        foreach (var machine in Search.Every<StateMachine>(includeInactive: true)) RemoveHeld(machine.Variables, unused);
        RemoveHeld(Globals.All, unused);
        foreach (var asset in unused) Destruction.Now(asset);
        Released.ExceptWith(unused);
    }

    private static void RemoveShown(Renderer renderer, HashSet<EngineObject> assets)
    {
        var mesh = renderer is SkinnedMeshRenderer skin ? skin.SharedMesh : renderer.GetComponent<MeshFilter>()?.SharedMesh;
        if (mesh != null) assets.Remove(mesh);
        RemoveTextures(renderer.Values, assets);
        foreach (var material in renderer.MaterialSpan) RemoveHeld(material, assets);
    }

    private static void RemoveHeld(IEnumerable<Variable> variables, HashSet<EngineObject> assets)
    {
        foreach (var variable in variables)
        {
            if (variable is ArrayVar list)
                foreach (var item in list) RemoveHeld(item, assets);
            // Reading a number or a vector as an object would make garbage.
            else if (!variable.Kind.IsValueType) RemoveHeld(variable.Boxed, assets);
        }
    }

    private static void RemoveHeld(object? held, HashSet<EngineObject> assets)
    {
        if (held is not EngineObject asset) return;
        assets.Remove(asset);
        if (asset is Material material) RemoveTextures(material.Values, assets);
    }

    private static void RemoveTextures(MaterialValues? values, HashSet<EngineObject> assets)
    {
        if (values == null) return;
        foreach (var (_, texture) in values.Textures)
            if (texture != null) assets.Remove(texture);
    }
}
