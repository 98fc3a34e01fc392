using Kelvo.Engine;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>A network's adapter leaves its objects here, and the service takes them.</summary>
public static class AdvertisementServiceLocator
{
    private static readonly Dictionary<Type, object> Services = [];

    static AdvertisementServiceLocator() => Statics.OnReset(Services.Clear);

    public static void Register<T>(T service) where T : class => Services[typeof(T)] = service;

    public static T? ServiceFor<T>() where T : class => Services.GetValueOrDefault(typeof(T)) as T;
}
