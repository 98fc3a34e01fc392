using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

/// <summary>Tunes the pools for its scene, lets their surplus decay, and empties them when the scene ends.</summary>
[SceneSingleton(OnlyActive: true, AutoCreate: true, DontDestroyOnLoad: false)]
public sealed class PoolManager : SceneSingleton<PoolManager>
{
    private static readonly HashSet<Pool> Pools = [], DecayingPools = [];

    /// <summary>
    /// Lines such as "NAME: capacity=4, decay=2, clear=false". A line without a name sets defaults for the named lines after it.
    /// </summary>
    public List<string>? Hints;
    private readonly Dictionary<string, Hint> named = [];
    private Hint defaultHint;
    private bool hasReadHints;

    public static void Register(Pool pool)
    {
        Instance?.ApplyHint(pool);
        Pools.Add(pool);
    }

    public static void RegisterDecay(Pool pool)
    {
        if (pool.decay > float.Epsilon && float.IsFinite(pool.decay))
        {
            pool.BeginDecay();
            DecayingPools.Add(pool);
        }
        else DecayingPools.Remove(pool);
    }

    public static IEnumerable<Pool> FindPools(string? name) => Pools.Where(pool => pool.name == name);

    /// <summary>
    /// Returns the settings from the line that names the pool. For a pool without such a line, nothing is set. The defaults only complete
    /// the lines with a name.
    /// </summary>
    public Hint GetHint(string? name)
    {
        ReadHints();
        return name != null && named.TryGetValue(name, out var hint) ? hint : new Hint();
    }

    /// <summary>Reads one more line in the format of <see cref="Hints"/> and tunes the pools that it names.</summary>
    public void AddHint(string? line)
    {
        ReadHints();
        var (name, hint) = ParseHint(line);
        var onlySetsDefaults = name == null;
        if (onlySetsDefaults) return;
        foreach (var pool in FindPools(name)) ApplyHint(pool, hint);
    }

    public void ApplyHint(Pool pool) => ApplyHint(pool, GetHint(pool.name));

    public static void ApplyHint(Pool pool, Hint hint)
    {
        if (hint.DecayIsSet) pool.decay = hint.Decay;
        if (hint.CapacityIsSet) pool.capacity = hint.Capacity;
        if (hint.ClearIsSet) pool.autoClear = hint.Clear;
    }

    protected override void OnWake()
    {
        base.OnWake();
        foreach (var pool in Pools) ApplyHint(pool);
    }

    protected override void OnUpdate()
    {
        foreach (var pool in DecayingPools) pool.Decay(Time.Delta);
    }

    protected override void OnDestroy()
    {
        const int allItems = -1;
        foreach (var pool in Pools)
            if (pool.autoClear || pool.autoUnregister) pool.Clear(n_inactive: allItems, n_active: allItems);
        Pools.RemoveWhere(pool => pool.autoUnregister);
        DecayingPools.RemoveWhere(pool => pool.autoUnregister);
    }

    /// <summary>Reads the scene's own lines once, when they are first needed.</summary>
    private void ReadHints()
    {
        if (hasReadHints) return;
        hasReadHints = true;
        // ParseHint also stores the hint.
        foreach (var line in Hints ?? []) ParseHint(line);
    }

    private (string? name, Hint hint) ParseHint(string? line)
    {
        var parts = (line ?? "").Split(':', StringSplitOptions.TrimEntries);
        var hint = defaultHint;
        hint.Parse(parts.Length > 1 ? parts[1] : parts[0]);
        var hasName = parts.Length > 1 && parts[0].Length > 0;
        if (!hasName)
        {
            defaultHint = hint;
            return (null, hint);
        }
        named[parts[0]] = hint;
        return (parts[0], hint);
    }

    public struct Hint
    {
        public int Capacity;
        public bool CapacityIsSet;
        public float Decay;
        public bool DecayIsSet, Clear, ClearIsSet;

        /// <summary>A value that cannot be read makes its setting count as not set.</summary>
        public void Parse(string settings)
        {
            foreach (var setting in settings.Split(','))
            {
                var parts = setting.Split('=', StringSplitOptions.TrimEntries);
                var value = parts.ElementAtOrDefault(1);
                switch (parts[0].ToLowerInvariant())
                {
                    case "capacity": CapacityIsSet = int.TryParse(value, CultureInfo.InvariantCulture, out Capacity); break;
                    case "decay": DecayIsSet = float.TryParse(value, CultureInfo.InvariantCulture, out Decay); break;
                    case "clear": ClearIsSet = bool.TryParse(value, out Clear); break;
                }
            }
        }

        public override readonly string ToString()
        {
            List<string> set = [];
            if (CapacityIsSet) set.Add($"Capacity={Capacity}");
            if (DecayIsSet) set.Add(FormattableString.Invariant($"Decay={Decay}"));
            if (ClearIsSet) set.Add($"Clear={Clear}");
            return $"Hints{{{string.Join(", ", set)}}}";
        }
    }
}
