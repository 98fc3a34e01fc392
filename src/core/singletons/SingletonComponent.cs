using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>A service that is created on first use and outlives scenes. After the service was destroyed, using it throws.</summary>
public abstract class SingletonComponent<T> : Script where T : SingletonComponent<T>
{
    /// <summary>Makes all other threads wait while the main thread creates the service.</summary>
    private static readonly Lock instanceLock = new();
    private static T? instance;
    private static bool wasDestroyed;

    static SingletonComponent() => Statics.OnReset(() =>
    {
        instance = null;
        wasDestroyed = false;
    });

    public static T Instance => Run();

    /// <summary>Returns the service. The first call must come from the main thread, since it may create an object.</summary>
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
        // The component may be a duplicate, whose end does not matter.
        if (instance == this) wasDestroyed = true;
    }

    private static T? FindInScene()
    {
        var found = Search.First<T>();
        // The message is an old one, and the missing space belongs to it.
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
