using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Marks what was made at run time, to be destroyed all together at the next scene change.</summary>
public static class RuntimeAssets
{
    public const string GC_NAME = "\a DELETE ME \a";

    /// <param name="o">An asset. Only one that was made at run time is marked.</param>
    /// <param name="mark">Older callers pass it; it changes nothing.</param>
    public static T? MarkGC<T>(T? o, bool mark = true) where T : EngineObject
    {
        var isLoadedFromFile = o?.Id >= 0;
        if (!o || isLoadedFromFile) return o;
        o.Name = GC_NAME;
        return o;
    }

    /// <summary>Destroys all that is marked. Materials go first: they hold on to textures.</summary>
    public static void GCCollect()
    {
        var marked = LiveObjects.Of<EngineObject>().Where(o => o.Name == GC_NAME).ToArray();
        foreach (var o in marked.OrderByDescending(o => o is Material)) EngineObject.Destroy(o);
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
