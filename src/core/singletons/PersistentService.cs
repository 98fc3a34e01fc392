using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>A service that is created on first use, on an object of its own, and outlives scenes.</summary>
public abstract class PersistentService<T> : Script where T : PersistentService<T>
{
    private static T? instance;

    static PersistentService() => Statics.OnReset(() => instance = null);

    public static T Instance
    {
        get
        {
            if (!instance) instance = Create();
            return instance;
        }
    }

    private static T Create()
    {
        var home = new SceneObject(typeof(T).Name);
        Scenes.Keep(home);
        return home.AddComponent<T>();
    }
}
