using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>Lists all engine objects that are alive: assets, and what the loaded scenes hold.</summary>
public static class LiveObjects
{
    private static readonly ConditionalWeakTable<EngineObject, object?> Assets = [];

    internal static void Add(EngineObject asset) => Assets.Add(asset, null);

    /// <summary>
    /// The objects of a kind, inactive ones included. Those with a negative id were made at run time, the others come from files.
    /// </summary>
    public static IEnumerable<T> Of<T>() where T : EngineObject
    {
        var inScenes = Search.Every<Component>(includeInactive: true).SelectMany(WithObject);
        return Assets.Select(static a => a.Key).Concat(inScenes).OfType<T>().Where(static o => o.Alive);
    }

    /// <summary>Every scene object has exactly one transform, so it is listed together with that.</summary>
    private static EngineObject[] WithObject(Component c) => c is Transform ? [c.SceneObject, c] : [c];
}
