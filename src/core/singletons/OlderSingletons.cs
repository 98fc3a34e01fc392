/*
 * Gives scene components and plain objects one shared instance per type, held in a static field
 * that is cleared when Statics resets. A component comes from that field, else from a search, else
 * from a new object. Plain objects are built under a lock on first use.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Older base: the first one that wakes is the instance; a missing one is made for the time being.</summary>
public abstract class SimpleSingleton<T> : Script where T : SimpleSingleton<T>
{
    private static T? _instance;

    static SimpleSingleton() => Statics.OnReset(() => _instance = null);

    public static T? Instance
    {
        get
        {
            if (!_instance) _instance = Search.First<T>();
            if (!_instance) _instance = Create();
            return _instance;
        }
    }

    public virtual void Init() { }

    /// <summary>
    /// Only forgets the component. Its object stays, so a later Instance can find it again by
    /// searching.
    /// </summary>
    public new virtual void Release() => _instance = null;

    protected override void OnWake()
    {
        // A component that wakes while another is registered changes nothing and skips Init.
        if (_instance) return;
        _instance = (T)this;
        Init();
    }

    protected override void OnQuit() => _instance = null;

    private static T? Create()
    {
        EngineConsole.Warning($"No instance of {typeof(T).FullName}, a temporary one is created.".WithTime());
        var created = new SceneObject("Temp Instance of " + typeof(T).FullName).AddComponent<T>();
        if (!created) EngineConsole.Error($"Problem during the creation of {typeof(T).FullName}".WithTime());
        return created;
    }
}

/// <summary>Older base for plain objects, made on first use from any thread.</summary>
public abstract class VnObjectSingleton<T> where T : VnObjectSingleton<T>, new()
{
    private static readonly Lock syncRoot = new();
    private static volatile T? _instance;

    static VnObjectSingleton() => Statics.OnReset(Release);

    public static T Instance
    {
        get
        {
            if (_instance is { } present) return present;
            // Checked again under the lock, so two threads that both saw null still share one
            // object.
            lock (syncRoot) return _instance ??= new T();
        }
    }

    public static void Release() => _instance = null;
}
