using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>A component of which the first one stays across scenes and later ones remove themselves.</summary>
public abstract class KeptInstance<T> : Script where T : KeptInstance<T>
{
    private static T? instance;

    static KeptInstance() => Statics.OnReset(() => instance = null);

    public static T? Instance => instance ? instance : null;

    /// <summary>
    /// False for a duplicate, which is destroyed with its object. With <paramref name="destroyNow"/> nothing else on that gets to start.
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
