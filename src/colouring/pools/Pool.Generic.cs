namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// Hands out items and takes them back. A pool is for the main thread only, since its gate makes engine objects. Taking and releasing make
/// sure that the scene has a <see cref="PoolManager"/>, because the manager destroys items that are no longer needed.
/// </summary>
public sealed class Pool<T> : Pool where T : class
{
    private readonly List<T> active = [], inactive = [];
    private int ownCapacity;
    private float ownDecay;

    public Pool(Gate gate, string? name = null, int capacity = 0, float decay = 0, bool clear = true, bool fast = false,
        float decayThreshold = 0.75f)
    {
        this.gate = gate;
        this.name = name ?? typeof(T).FullName!;
        this.decay = decay;
        this.capacity = capacity;
        autoClear = clear;
        fastSearch = fast;
        this.decayThreshold = decayThreshold;
        PoolManager.Register(this);
    }

    public Gate gate { get; }

    /// <summary>Has no effect: a pool holds a few dozen items, so every search is fast.</summary>
    public bool fastSearch { get; set; }
    public override int count => active.Count + inactive.Count;
    public override int countActive => active.Count;

    /// <summary>A copy of the list of taken items, so that a loop over them may release them.</summary>
    public IEnumerable<T> Taken => [.. active];

    /// <summary>With a decay, items above the capacity are kept for a while. The <see cref="PoolManager"/> destroys them later.</summary>
    private bool KeepsSurplus => decay > 0;

    public override int capacity
    {
        get => ownCapacity;
        set
        {
            ownCapacity = Math.Abs(value);
            // A negative value only sets the limit. A positive value also fills the pool up to the limit.
            while (count < value) inactive.Add(gate.Create());
            if (count > ownCapacity && !KeepsSurplus) Clear(count - ownCapacity);
        }
    }

    public override float decay
    {
        get => ownDecay;
        set
        {
            ownDecay = value;
            PoolManager.RegisterDecay(this);
        }
    }

    /// <summary>Hands out the item that was released longest ago, or a new one.</summary>
    public T Take()
    {
        PoolManager.Run();
        var item = inactive.Count > 0 ? HandOut(0) : Create(null);
        gate.Show(item);
        return item;
    }

    /// <summary>Hands out a released item that suits the arguments. When there is none, the gate makes an item that suits them.</summary>
    public T Take(object? args)
    {
        PoolManager.Run();
        if (inactive.Count == 0)
        {
            var item = Create(args);
            // The item was made for these arguments, so Show only prepares it for its use and does not return another item.
            gate.Show(item, args, force: true);
            return item;
        }
        for (var i = 0; i < inactive.Count; i++)
            if (gate.Show(inactive[i], args) != null) return HandOut(i);
        // With force, Show returns a new item if this one does not suit the arguments.
        inactive[0] = gate.Show(inactive[0], args, force: true)!;
        return HandOut(0);
    }

    /// <summary>
    /// Returns null when the pool has taken the item back, and the item itself when it is not from this pool. Callers store the result in
    /// the field that held the item.
    /// </summary>
    public T? Release(T? obj)
    {
        if (obj == null) return null;
        PoolManager.Run();
        // LastIndexOf would confuse two items that are equal, such as two records with the same values.
        var at = active.FindLastIndex(item => item == obj);
        if (at < 0) return obj;
        if (!KeepsSurplus && capacity < count) gate.Destroy(obj);
        else
        {
            gate.Hide(obj);
            inactive.Add(obj);
        }
        active.RemoveAt(at);
        return null;
    }

    /// <summary>
    /// Destroys <paramref name="n_inactive"/> released items, or all of them if the number is negative. Items in use are destroyed only if
    /// <paramref name="n_active"/> is negative, and then all of them.
    /// </summary>
    public override void Clear(int n_inactive = -1, int n_active = 0)
    {
        ClearList(inactive, n_inactive);
        if (n_active < 0) ClearList(active, n_active);
    }

    /// <summary>Destroys the n newest items, or all items if n is negative.</summary>
    private void ClearList(List<T> list, int n)
    {
        for (; n != 0 && list.Count > 0; n--)
        {
            gate.Destroy(list[^1]);
            list.RemoveAt(list.Count - 1);
        }
    }

    private T Create(object? args)
    {
        var item = gate.Create(args);
        active.Add(item);
        return item;
    }

    private T HandOut(int inactiveIndex)
    {
        var item = inactive[inactiveIndex];
        inactive.RemoveAt(inactiveIndex);
        active.Add(item);
        return item;
    }

    /// <summary>Makes, shows, hides and destroys the items of a pool.</summary>
    public abstract class Gate
    {
        public abstract T Create(object? args = null);

        /// <summary>
        /// Prepares the item for its use and returns it when it suits the arguments. Otherwise returns null or, with force, replaces the
        /// item by a new one that suits.
        /// </summary>
        public abstract T? Show(T obj, object? args = null, bool force = false);
        public virtual void Destroy(T obj) { }
        public virtual void Hide(T obj) { }
    }
}
