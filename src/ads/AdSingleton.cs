using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>An ad service that is made when it is first asked for and outlives scenes.</summary>
public abstract class AdSingleton<T> : AdEventsRelay where T : AdSingleton<T>, IAdService
{
    private static T? instance;

    static AdSingleton() => Statics.OnReset(() => instance = null);

    public static IAdService Instance => Run();

    /// <summary>Makes the service if there is none yet, and returns it.</summary>
    public static IAdService Run() => instance ??= CreateInstance();

    private static T CreateInstance()
    {
        if (Search.First<T>() is { } placed)
        {
            LogFactory.CreateFor<T>().Error("I/Ads-ToolKit IAdService created not from singleton");
            return placed;
        }
        var holder = new SceneObject("AdService");
        Scenes.Keep(holder);
        return holder.AddComponent<T>();
    }
}
