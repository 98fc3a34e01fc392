using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// A global service: found in the scene, else created under one kept root; later duplicates destroy themselves.
/// A service that a scene brings along does not outlive that scene unless it keeps itself.
/// </summary>
public abstract class GlobalSingletonBehaviour<T> : Script where T : GlobalSingletonBehaviour<T>
{
    private const string RootName = "_autoGlobal_Singleton";

    private static T? theInstance;

    /// <summary>While the service runs its <see cref="DoDestroy"/>, it is neither created anew nor destroyed again.</summary>
    private static bool isEnding;
    private bool isRegistered;

    static GlobalSingletonBehaviour() => Statics.OnReset(() =>
    {
        theInstance = null;
        isEnding = false;
    });

    /// <summary>
    /// Creates the service when it is missing. While the game or a scene is being taken down it may be null, so test it there.
    /// </summary>
    public static T instance
    {
        get
        {
            if (!theInstance && !isEnding) return LoadInstance()!;
            return theInstance!;
        }
        set => theInstance = value;
    }

    /// <summary>Unlike <see cref="instance"/>, this does not create the service: it is null while nobody has needed one.</summary>
    public static T? IfRunning => theInstance ? theInstance : null;

    /// <summary>Makes the service exist and answers whether it does.</summary>
    public static bool Run(bool forceActivateObject = false)
    {
        if (!instance) return false;
        if (forceActivateObject && !instance.SceneObject.ActiveSelf) instance.SceneObject.SetActive(true);
        return true;
    }

    /// <summary>Destroys the service, alone or with its whole object.</summary>
    public static void Release(bool justComponent = false)
    {
        if (theInstance && !isEnding) Destroy(justComponent ? theInstance : theInstance.SceneObject);
    }

    protected virtual void DoAwake() { }

    protected virtual void DoDestroy() { }

    protected override void OnWake() => Register();

    protected override void OnDestroy()
    {
        if (theInstance != this || isEnding) return;
        isEnding = true;
        try
        {
            DoDestroy();
        }
        finally
        {
            theInstance = null;
            isEnding = false;
        }
    }

    private static T? LoadInstance()
    {
        var found = Search.First<T>();
        if (!found) found = Create();
        // One on an inactive object has not woken, and so has not registered itself.
        found?.Register();
        return found;
    }

    private static T? Create()
    {
        if (Game.Quitting || Game.SceneUnloading) return null;
        var created = new SceneObject("_autoGlobal_" + typeof(T).Name).AddComponent<T>();
        var root = Search.Find(RootName);
        if (!root)
        {
            root = new(RootName);
            Scenes.Keep(root);
        }
        created.Transform.SetParent(root.Transform);
        return created;
    }

    private void Register()
    {
        if (isRegistered) return;
        isRegistered = true;
        if (theInstance && theInstance != this)
        {
            Destroy(SceneObject);
            return;
        }
        theInstance = (T)this;
        DoAwake();
    }
}
