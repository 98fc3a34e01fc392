using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// A service of which only one exists. A service that is part of a scene ends with that scene, unless the service calls Scenes.Keep. When
/// no scene has the service, it is created on first use and outlives scenes. If a second one appears, its object is destroyed.
/// </summary>
public abstract class GlobalSingletonBehaviour<T> : Script where T : GlobalSingletonBehaviour<T>
{
    private const string RootName = "_autoGlobal_Singleton";

    private static T? theInstance;

    /// <summary>
    /// True while <see cref="DoDestroy"/> runs. Meanwhile the service is neither created anew nor destroyed a second time.
    /// </summary>
    private static bool isEnding;
    private bool isRegistered;

    static GlobalSingletonBehaviour() => Statics.OnReset(() =>
    {
        theInstance = null;
        isEnding = false;
    });

    /// <summary>
    /// Creates the service when it is missing. While the game or a scene ends, no service is created, so the result may be null. At all
    /// other times the service is there, so callers need not check for null.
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

    /// <summary>
    /// The service, or null when it does not exist. Unlike <see cref="instance"/>, this property never creates the service.
    /// </summary>
    public static T? IfRunning => theInstance ? theInstance : null;

    /// <summary>Creates the service when it is missing. Returns whether the service exists now.</summary>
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
        // A service on an inactive object has not called OnWake yet, so it is registered here.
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
        // A service that is destroyed at the end of this frame ends now, to make room for its successor.
        if (theInstance is { IsMarked: true }) theInstance.OnDestroy();
        if (theInstance && theInstance != this)
        {
            Destroy(SceneObject);
            return;
        }
        theInstance = (T)this;
        DoAwake();
    }
}
