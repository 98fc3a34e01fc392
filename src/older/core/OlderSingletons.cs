using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>An older base class. The first component that wakes becomes the instance. When there is none, Instance creates one.</summary>
public abstract class SimpleSingleton<T> : Script where T : SimpleSingleton<T>
{
    private static T? instance;

    static SimpleSingleton() => Statics.OnReset(() => instance = null);

    public static T? Instance
    {
        get
        {
            if (!instance) instance = Search.First<T>();
            if (!instance) instance = Create();
            return instance;
        }
    }

    public virtual void Init() { }

    /// <summary>Forgets the instance. The engine has another method named Release, which it calls when it destroys the component.</summary>
    public new virtual void Release() => instance = null;

    protected override void OnWake()
    {
        // Instance may have found this component before it wakes. On purpose, Init then never runs.
        if (instance) return;
        instance = (T)this;
        Init();
    }

    protected override void OnQuit() => instance = null;

    private static T? Create()
    {
        EngineConsole.Warning($"No instance of {typeof(T).FullName}, a temporary one is created.".WithTime());
        var created = new SceneObject("Temp Instance of " + typeof(T).FullName).AddComponent<T>();
        if (!created) EngineConsole.Error($"Problem during the creation of {typeof(T).FullName}".WithTime());
        return created;
    }
}

/// <summary>An older base class for singletons that are no components. Any thread may use Instance, which creates the object.</summary>
public abstract class VnObjectSingleton<T> where T : VnObjectSingleton<T>, new()
{
    private static readonly Lock syncRoot = new();
    private static volatile T? instance;

    static VnObjectSingleton() => Statics.OnReset(Release);

    public static T Instance
    {
        get
        {
            if (instance is { } present) return present;
            lock (syncRoot) return instance ??= new T();
        }
    }

    public static void Release() => instance = null;
}
