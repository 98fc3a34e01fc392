using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>Lists all engine objects that are alive: assets, and what the loaded scenes hold.</summary>
public static class LiveObjects
{
    /// <summary>The keys are all assets. The table does not keep them in memory, and its values are not used.</summary>
    private static readonly ConditionalWeakTable<EngineObject, object?> Assets = [];

    internal static void Add(EngineObject asset) => Assets.Add(asset, null);

    /// <summary>Returns all objects of a type, inactive ones included.</summary>
    public static IEnumerable<T> Of<T>() where T : EngineObject
    {
        var inScenes = Search.Every<Component>(includeInactive: true).SelectMany(WithObject);
        return Assets.Select(static a => a.Key).Concat(inScenes).OfType<T>().Where(static o => o.Alive);
    }

    /// <summary>
    /// The search finds only components. Every scene object has exactly one transform, so each object is added next to its transform.
    /// </summary>
    private static EngineObject[] WithObject(Component c) => c is Transform ? [c.SceneObject, c] : [c];
}
