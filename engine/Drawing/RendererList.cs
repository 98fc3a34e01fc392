namespace Kelvo.Engine;

/// <summary>Lists all renderers that are switched on, with their place in scene order.</summary>
internal static class RendererList
{
    private static Renderer[] items = new Renderer[256];
    private static int count, orderVersion = -1;
    private static bool unordered;

    static RendererList() => Statics.OnReset(() =>
    {
        Array.Clear(items);
        count = 0;
        unordered = true;
    });

    public static ReadOnlySpan<Renderer> All => items.AsSpan(0, count);

    /// <summary>The number grows with every renderer that is switched on.</summary>
    public static int Additions { get; private set; }

    public static void Add(Renderer r)
    {
        Additions++;
        if (count == items.Length) Array.Resize(ref items, count * 2);
        r.ListIndex = count;
        items[count++] = r;
        unordered = true;
    }

    public static void Remove(Renderer r)
    {
        if (r.ListIndex < 0 || r.ListIndex >= count || items[r.ListIndex] != r) return;
        count--;
        var last = items[count];
        last.ListIndex = r.ListIndex;
        items[r.ListIndex] = last;
        items[count] = null!;
        r.ListIndex = -1;
    }

    /// <summary>Numbers renderers and cameras in scene order; costs nothing while the hierarchy is unchanged.</summary>
    public static void Order()
    {
        if (!unordered && orderVersion == Transform.OrderVersion) return;
        unordered = false;
        orderVersion = Transform.OrderVersion;
        var next = 0;
        foreach (var scene in Scenes.WithKept)
            foreach (var root in scene.RootList) Number(root, canvas: null, ref next);
    }

    /// <summary>Lets the next call of <see cref="Order"/> number everything anew.</summary>
    public static void Reorder() => unordered = true;

    private static void Number(Transform t, Canvas? canvas, ref int next)
    {
        if (!t.SceneObject.ActiveInHierarchy) return;
        // A canvas counts for its whole object, so it is looked for before any renderer gets it.
        foreach (var c in t.SceneObject.ComponentList)
            if (c is Canvas { Enabled: true } own)
            {
                own.Outer = canvas;
                canvas = own;
            }
        foreach (var c in t.SceneObject.ComponentList)
        {
            if (c is IOrdered o) o.Order = next++;
            if (c is Renderer r) r.Canvas = canvas;
        }
        foreach (var child in t.ChildList) Number(child, canvas, ref next);
    }
}

/// <summary>Gets its place in scene order, which decides between things that sort equally.</summary>
internal interface IOrdered
{
    int Order { get; set; }
}
