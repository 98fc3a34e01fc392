namespace Kelvo.ToolKit.AdvertisementService;

public static class AdvertisementNetworkExtensions
{
    /// <summary>Finds a network by its exact name. "None" and "All" are not names of networks and cause an exception.</summary>
    public static AdvertisementNetwork ToAdvertisementNetwork(this string name) => name switch
    {
        nameof(AdvertisementNetwork.Network) => AdvertisementNetwork.Network,
        nameof(AdvertisementNetwork.SecondNetwork) => AdvertisementNetwork.SecondNetwork,
        nameof(AdvertisementNetwork.ThirdNetwork) => AdvertisementNetwork.ThirdNetwork,
        _ => throw new ArgumentException("Wrong value in Network field"),
    };
}
