namespace Kelvo.Engine;

/// <summary>The asset that one reader makes of one file. The first thread that asks reads it; the others wait.</summary>
internal sealed class AssetSlot
{
    private static readonly object Gate = new();
    private static readonly Dictionary<int, AssetSlot> WaitingFor = [];

    /// <summary>The asset. While it is being read, this is null or what <see cref="Publish"/> has made visible.</summary>
    private volatile EngineObject? value;

    /// <summary>Reading has ended; when <see cref="value"/> is null then, it has failed or the asset was let go.</summary>
    private volatile bool done;

    /// <summary>The asset since it was let go, until somebody asks for it again.</summary>
    private WeakReference<EngineObject>? unused;

    /// <summary>The thread that reads the asset now, or 0.</summary>
    private int reader;

    public EngineObject? Value => value;
    public bool WasLetGo => unused is not null;
    public bool Failed => done && value is null && unused is null;

    public EngineObject? Get(AssetFile file, AssetKinds.Kind kind)
    {
        if (done && value is { Alive: true } ready) return ready;
        if (!Claim(out var known)) return known;
        try
        {
            var asset = Read(file, kind);
            value = asset;
            return asset;
        }
        finally
        {
            lock (Gate)
            {
                done = true;
                reader = 0;
                Monitor.PulseAll(Gate);
            }
        }
    }

    /// <summary>Makes the unfinished asset visible to the assets that it refers to, so that cycles resolve.</summary>
    public void Publish(EngineObject asset)
    {
        if (reader == Environment.CurrentManagedThreadId) value = asset;
    }

    /// <summary>Holds the asset only weakly from now on. Data assets and flagged assets stay, since code may have changed them.</summary>
    public void LetGo()
    {
        lock (Gate)
            if (done && value is { } asset and not DataAsset && (asset.Flags & ObjectFlags.KeptLoaded) == 0)
            {
                unused = new(asset);
                value = null;
            }
    }

    /// <summary>
    /// Returns false when the asset is loaded or being loaded; assets that refer to each other see each other unfinished.
    /// </summary>
    private bool Claim(out EngineObject? known)
    {
        var me = Environment.CurrentManagedThreadId;
        lock (Gate)
        {
            while (reader != 0)
            {
                known = value;
                if (WaitsFor(me)) return false;
                WaitingFor[me] = this;
                Monitor.Wait(Gate);
                WaitingFor.Remove(me);
            }
            if (unused?.TryGetTarget(out var used) == true)
            {
                value = used;
                unused = null;
            }
            known = value;
            // An asset that could not be read stays null, since it would fail again.
            var wasCollected = known is null && unused is not null;
            var wasDestroyed = known is { Alive: false };
            if (done && !wasCollected && !wasDestroyed) return false;
            reader = me;
            done = false;
            value = null;
            unused = null;
            return true;
        }
    }

    /// <summary>The thread reads this slot, or something for which this slot's reader waits, so waiting here would never end.</summary>
    private bool WaitsFor(int thread)
    {
        for (var slot = this; slot != null; slot = WaitingFor.GetValueOrDefault(slot.reader))
            if (slot.reader == thread) return true;
        return false;
    }

    private static EngineObject? Read(AssetFile file, AssetKinds.Kind kind)
    {
        var outer = EngineObject.Loading;
        EngineObject.Loading = true;
        try
        {
            var asset = kind.Read(file);
            if (asset is { Name: "" }) asset.Name = file.Name;
            return asset;
        }
        catch (AuthoringException e) { AuthoredReader.Report(e); }
        catch (Exception e) { EngineConsole.Error($"{file}: {e.Message}"); }
        finally { EngineObject.Loading = outer; }
        return null;
    }
}
