using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Marks assets that were made at run time, so that they can be destroyed together at the next scene change.</summary>
public static class RuntimeAssets
{
    public const string GC_NAME = "\a DELETE ME \a";

    /// <param name="o">An asset. Assets that were loaded from a file stay unmarked.</param>
    /// <param name="mark">Has no effect. Older callers pass this argument.</param>
    public static T? MarkGC<T>(T? o, bool mark = true) where T : EngineObject
    {
        var isLoadedFromFile = o?.Id >= 0;
        if (!o || isLoadedFromFile) return o;
        o.Name = GC_NAME;
        return o;
    }

    /// <summary>Destroys all marked assets. Materials refer to textures, so the materials are destroyed first.</summary>
    public static void GCCollect()
    {
        var marked = LiveObjects.Of<EngineObject>().Where(o => o.Name == GC_NAME).ToArray();
        foreach (var o in marked.OrderByDescending(o => o is Material)) EngineObject.Destroy(o);
    }

    /// <summary>
    /// Moves the items of type T to the front of the list. These items keep their order, but the other items may not. The game itself does
    /// not use this method.
    /// </summary>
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
