namespace Kelvo.Engine;

/// <summary>Holds what a camera sees, in drawing order. The arrays are reused in every frame, so that they make no garbage.</summary>
internal sealed class VisibleSet
{
    /// <summary>Materials with this queue or a higher one are drawn after all others, whatever their sorting order.</summary>
    private const int LateQueue = 5000;

    /// <summary>The number of bits that the queue takes in a sorting number.</summary>
    private const int QueueBits = 17;

    private Renderer[] seen = new Renderer[256];
    private Entry[] entries = new Entry[256];
    private int seenCount, entryCount;

    /// <summary>The components whose OnWillRender was called in this pass of the camera.</summary>
    public HashSet<Component> Told { get; } = [];

    public ReadOnlySpan<Renderer> Seen => seen.AsSpan(0, seenCount);
    public ReadOnlySpan<Entry> Entries => entries.AsSpan(0, entryCount);

    /// <summary>
    /// One material of a renderer. Entries are sorted by two numbers, of which the second decides when the first ones are equal.
    /// RendererIndex is the place of the renderer in <see cref="Seen"/>, and Slot is the index of the material.
    /// </summary>
    public readonly struct Entry(ulong first, ulong second, int rendererIndex, int slot) : IComparable<Entry>
    {
        private readonly ulong first = first, second = second;
        public readonly int RendererIndex = rendererIndex, Slot = slot;

        public int CompareTo(Entry o) => first != o.first ? first.CompareTo(o.first) : second.CompareTo(o.second);
    }

    /// <summary>Finds the renderers that the camera sees.</summary>
    public void Cull(Camera camera)
    {
        ForgetSeen();
        var volume = new ViewVolume(camera.Projection * camera.WorldToCamera);
        var mask = camera.CullingMask;
        foreach (var r in RendererList.All)
        {
            var isForCamera = r.OnlyFor == null ? Layers.IsIn(mask, r.SceneObject.Layer) : r.OnlyFor == camera;
            // A marked renderer is destroyed at the end of the frame, and is not drawn any more.
            if (r.IsMarked || !isForCamera) continue;
            if (!volume.Touches(r.Bounds)) continue;
            r.SeenIn = DrawingStep.Number;
            if (seenCount == seen.Length) Array.Resize(ref seen, seenCount * 2);
            seen[seenCount++] = r;
        }
    }

    /// <summary>
    /// Sorts by sorting order, then by queue, then by depth with the farthest renderer first, and at last by scene order.
    /// </summary>
    public void Sort(Camera camera)
    {
        var view = camera.WorldToCamera;
        entryCount = 0;
        for (var i = 0; i < seenCount; i++)
        {
            var r = seen[i];
            // A callback may have disabled or destroyed the renderer after Cull. Steps is false then.
            if (!r.Steps) continue;
            var center = r.Bounds.center;
            var depth = view.m20 * center.x + view.m21 * center.y + view.m22 * center.z + view.m23;
            // The upper half of the second sorting number is the depth. The lower half is the scene order, with 8 bits for the slot.
            var farFirst = (ulong)~Sortable(Quantized(depth)) << 32;
            var materials = r.MaterialSpan;
            for (var slot = 0; slot < materials.Length; slot++)
            {
                if (materials[slot] is not { Alive: true } material) continue;
                var first = OrderAndQueue(r.DrawnSortingOrder, material.DrawQueue);
                var place = (uint)r.Order << 8 | (byte)slot;
                if (entryCount == entries.Length) Array.Resize(ref entries, entryCount * 2);
                entries[entryCount++] = new(first, farFirst | place, i, slot);
            }
        }
        var all = entries.AsSpan(0, entryCount);
        // The check takes much less time than sorting a list that is in order already.
        if (!IsSorted(all)) all.Sort();
    }

    public void Clear()
    {
        ForgetSeen();
        Told.Clear();
    }

    private void ForgetSeen()
    {
        Array.Clear(seen, 0, seenCount);
        seenCount = 0;
        entryCount = 0;
    }

    /// <summary>
    /// Below <see cref="LateQueue"/> the sorting order counts more than the queue. From there on the queue counts more than the order.
    /// </summary>
    private static ulong OrderAndQueue(int sortingOrder, int drawQueue)
    {
        var order = (ulong)Sortable(sortingOrder);
        var queue = (ulong)drawQueue & ((1 << QueueBits) - 1);
        if (queue < LateQueue) return order << QueueBits | queue;
        // The highest bit puts late queues after all others.
        return 1ul << 63 | queue << 32 | order;
    }

    /// <summary>Maps signed numbers to unsigned ones that sort in the same way.</summary>
    private static uint Sortable(int number) => (uint)(number ^ int.MinValue);

    /// <summary>
    /// Counts the depth in steps of 0.01. Renderers at the same depth then get the same number in spite of rounding errors.
    /// </summary>
    private static int Quantized(float depth) => (int)Math.Clamp(MathF.Round(depth * 100), -2e9f, 2e9f);

    private static bool IsSorted(ReadOnlySpan<Entry> all)
    {
        for (var i = 1; i < all.Length; i++)
            if (all[i - 1].CompareTo(all[i]) > 0) return false;
        return true;
    }
}
