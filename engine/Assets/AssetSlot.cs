namespace Kelvo.Engine;

/// <summary>The asset of one type that a file contains. The first thread that needs the asset reads it, and other threads wait.</summary>
internal sealed class AssetSlot
{
    private static readonly object Gate = new();

    /// <summary>The slot for which each waiting thread waits, by the thread's id.</summary>
    private static readonly Dictionary<int, AssetSlot> WaitingFor = [];

    /// <summary>The asset. During reading it is null until <see cref="Publish"/> sets the unfinished asset.</summary>
    private volatile EngineObject? value;

    /// <summary>True when the reading is over, also when it has failed.</summary>
    private volatile bool done;

    /// <summary>The asset after <see cref="LetGo"/>, until somebody asks for it again.</summary>
    private WeakReference<EngineObject>? unused;

    /// <summary>The thread that reads the asset now, or 0.</summary>
    private int readingThread;

    public EngineObject? Value => value;
    public bool WasLetGo => unused is not null;
    public bool Failed => done && value is null && unused is null;
    public bool IsReadByThisThread => readingThread == Environment.CurrentManagedThreadId;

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
                readingThread = 0;
                Monitor.PulseAll(Gate);
            }
        }
    }

    /// <summary>Makes the unfinished asset known, so that the assets that it names can refer back to it.</summary>
    public void Publish(EngineObject asset) => value = asset;

    /// <summary>
    /// Allows the garbage collector to remove the asset. Data assets and assets with the flag KeptLoaded stay, since code may have changed
    /// them.
    /// </summary>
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
    /// Returns true when this thread must now read the asset. Otherwise <paramref name="known"/> is the asset. It may still be unfinished
    /// when two assets refer to each other.
    /// </summary>
    private bool Claim(out EngineObject? known)
    {
        var me = Environment.CurrentManagedThreadId;
        lock (Gate)
        {
            while (readingThread != 0)
            {
                known = value;
                if (WouldWaitForever(me)) return false;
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
            // If "unused" is still set here, the garbage collector has removed the asset.
            var wasCollected = unused is not null;
            var wasDestroyed = known is { Alive: false };
            // The file is read only once, even if that has failed. Only an asset that was collected or destroyed is read again.
            if (done && !wasCollected && !wasDestroyed) return false;
            readingThread = me;
            done = false;
            value = null;
            unused = null;
            return true;
        }
    }

    /// <summary>
    /// True when the thread would wait for itself. For example, it reads asset A and now needs B, while the thread of B waits for A.
    /// </summary>
    private bool WouldWaitForever(int thread)
    {
        var slot = this;
        while (slot != null)
        {
            var reader = slot.readingThread;
            if (reader == thread) return true;
            slot = WaitingFor.GetValueOrDefault(reader);
        }
        return false;
    }

    private static EngineObject? Read(AssetFile file, AssetKinds.Kind kind)
    {
        var wasLoading = EngineObject.Loading;
        EngineObject.Loading = true;
        try
        {
            var asset = kind.Read(file);
            if (asset is { Name: "" }) asset.Name = file.Name;
            return asset;
        }
        catch (AuthoringException e) { AuthoredReader.Report(e); }
        catch (Exception e) { EngineConsole.Error($"{file}: {e.Message}"); }
        finally { EngineObject.Loading = wasLoading; }
        return null;
    }
}
