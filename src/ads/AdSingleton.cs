using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>An ad service that is created on first use and stays when the scene changes.</summary>
public abstract class AdSingleton<T> : AdEventsRelay where T : AdSingleton<T>, IAdService
{
    private static T? instance;

    static AdSingleton() => Statics.OnReset(() => instance = null);

    public static IAdService Instance => Run();

    /// <summary>Returns the service, and creates the service on the first call.</summary>
    public static IAdService Run() => instance ??= CreateInstance();

    private static T CreateInstance()
    {
        // A scene should not contain the service itself, because the service would end together with the scene. The error tells the author,
        // and the service is used all the same.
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
