using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Marks what was made at run time, to be destroyed all together at the next scene change.</summary>
public static class RuntimeAssets
{
    public const string GC_NAME = "\a DELETE ME \a";

    private static readonly HashSet<EngineObject> toDestroySet = [];

    static RuntimeAssets() => Statics.OnReset(toDestroySet.Clear);

    /// <summary>What was loaded from files, which has no negative id, stays as it is. The flag changes nothing.</summary>
    public static T? MarkGC<T>(T? o, bool mark = true) where T : EngineObject
    {
        if (!o || o.Id >= 0) return o;
        o.Name = GC_NAME;
        return o;
    }

    /// <summary>Materials go first: they hold on to textures.</summary>
    public static void GCCollect()
    {
        toDestroySet.UnionWith(LiveObjects.Of<EngineObject>().Where(o => o.Name == GC_NAME));
        foreach (var o in toDestroySet.OrderBy(o => o is not Material)) EngineObject.Destroy(o);
        toDestroySet.Clear();
    }

    /// <summary>Moves the items of a type to the front, in their order.</summary>
    public static void Order<T>(List<EngineObject> list)
    {
        var next = 0;
        for (var i = 0; i < list.Count; i++)
        {
            if (list[i] is not T) continue;
            (list[next], list[i]) = (list[i], list[next]);
            next++;
        }
    }
}
