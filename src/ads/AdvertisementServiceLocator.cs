using Kelvo.Engine;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>Holds the objects that the ad service needs from the adapter of a network.</summary>
public static class AdvertisementServiceLocator
{
    private static readonly Dictionary<Type, object> Services = [];

    static AdvertisementServiceLocator() => Statics.OnReset(Services.Clear);

    public static void Register<T>(T service) where T : class => Services[typeof(T)] = service;

    public static T? ServiceFor<T>() where T : class => Services.GetValueOrDefault(typeof(T)) as T;
}
