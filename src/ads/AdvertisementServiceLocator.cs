using Kelvo.Engine;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>Where a network's adapter leaves its objects for the service.</summary>
public static class AdvertisementServiceLocator
{
    private static readonly Dictionary<Type, object> Services = [];

    static AdvertisementServiceLocator() => Statics.OnReset(Services.Clear);

    public static void Register<T>(T service) where T : class => Services[typeof(T)] = service;

    public static T? ServiceFor<T>() where T : class => Services.GetValueOrDefault(typeof(T)) as T;
}
