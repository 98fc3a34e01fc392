using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// A component that exists only once. The first one stays when the scene changes. Each later one is destroyed with its object.
/// </summary>
public abstract class KeptInstance<T> : Script where T : KeptInstance<T>
{
    private static T? instance;

    static KeptInstance() => Statics.OnReset(() => instance = null);

    /// <summary>Null before the first component wakes, and after it was destroyed.</summary>
    public static T? Instance => instance ? instance : null;

    /// <summary>
    /// Returns true for the first component. For a later component, destroys its object and returns false. With
    /// <paramref name="destroyNow"/>, the object is destroyed before its other components start.
    /// </summary>
    protected bool Claim(bool destroyNow = false)
    {
        if (instance && instance != this)
        {
            if (destroyNow) DestroyNow(SceneObject);
            else Destroy(SceneObject);
            return false;
        }
        instance = (T)this;
        Scenes.Keep(SceneObject);
        return true;
    }
}
