using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>A kept service that is made on first use. Once it was destroyed, every further use is an error.</summary>
public abstract class SingletonComponent<T> : Script where T : SingletonComponent<T>
{
    // The thread that holds the lock may enter it again: a service that wakes while it is being created may ask for the instance.
    private static readonly Lock instanceLock = new();
    private static T? instance;
    private static bool wasDestroyed;

    static SingletonComponent() => Statics.OnReset(() =>
    {
        instance = null;
        wasDestroyed = false;
    });

    public static T Instance => Run();

    /// <summary>Makes the service exist. The first call belongs on the main thread, since it may create the object.</summary>
    public static T Run()
    {
        if (wasDestroyed)
            throw new ObjectDisposedException(typeof(T).FullName, "Attempt to get destroyed object.");
        lock (instanceLock)
        {
            if (!instance) instance = FindInScene() ?? Create();
            return instance;
        }
    }

    protected override void OnDestroy()
    {
        // Destroying a duplicate must not mark the service as ended.
        if (instance == this) wasDestroyed = true;
    }

    private static T? FindInScene()
    {
        var found = Search.First<T>();
        if (found) EngineConsole.Warning($"Object of type {typeof(T).FullName}was found and used as instance.");
        return found;
    }

    private static T Create()
    {
        var home = new SceneObject("(singleton) " + typeof(T).FullName);
        Scenes.Keep(home);
        return home.AddComponent<T>();
    }
}
