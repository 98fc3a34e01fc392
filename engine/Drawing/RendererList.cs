namespace Kelvo.Engine;

/// <summary>Lists all enabled renderers, and numbers them in scene order.</summary>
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

    /// <summary>The number grows by one with every added renderer, and never shrinks.</summary>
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
        // A reset empties the list, and renderers from before the reset keep their old index.
        if (r.ListIndex < 0 || r.ListIndex >= count || items[r.ListIndex] != r) return;
        // The last renderer moves to the free place.
        count--;
        var last = items[count];
        last.ListIndex = r.ListIndex;
        items[r.ListIndex] = last;
        items[count] = null!;
        r.ListIndex = -1;
    }

    /// <summary>Numbers renderers and cameras in scene order, if anything has changed since the last call.</summary>
    public static void Order()
    {
        if (!unordered && orderVersion == Transform.OrderVersion) return;
        unordered = false;
        orderVersion = Transform.OrderVersion;
        var next = 0;
        foreach (var scene in Scenes.WithKept)
            foreach (var root in scene.RootList) Number(root, canvas: null, ref next);
    }

    /// <summary>Makes the next call of <see cref="Order"/> number everything anew.</summary>
    public static void Reorder() => unordered = true;

    private static void Number(Transform t, Canvas? canvas, ref int next)
    {
        if (!t.SceneObject.ActiveInHierarchy) return;
        // A canvas holds for all renderers of its object, even for those that stand before the canvas in the list of components.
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

/// <summary>A component that <see cref="RendererList"/> numbers in scene order.</summary>
internal interface IOrdered
{
    int Order { get; set; }
}
