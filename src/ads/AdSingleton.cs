using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>An ad service that is created on first use and stays when the scene changes.</summary>
public abstract class AdSingleton<T> : AdEventsRelay where T : AdSingleton<T>, IAdService
{
    private static T? instance;

    static AdSingleton() => Statics.OnReset(() => instance = null);

    public static IAdService Instance => Run();

    /// <summary>Returns the service, and creates the service when it is missing.</summary>
    public static IAdService Run()
    {
        if (!instance) instance = FindOrCreate();
        return instance;
    }

    private static T FindOrCreate()
    {
        var service = Search.First<T>();
        // The service should not be part of a scene. The error tells the author, and the service is used all the same.
        if (service) LogFactory.CreateFor<T>().Error("I/Ads-ToolKit IAdService created not from singleton");
        else service = new SceneObject("AdService").AddComponent<T>();
        Scenes.Keep(service.SceneObject);
        return service;
    }
}
