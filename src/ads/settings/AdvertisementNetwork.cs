namespace Kelvo.ToolKit.AdvertisementService;

public enum AdvertisementNetwork { None, Network, SecondNetwork, ThirdNetwork, All }

public static class AdvertisementNetworkExtensions
{
    /// <summary>Finds one single network by its exact name.</summary>
    public static AdvertisementNetwork ToAdvertisementNetwork(this string name) => name switch
    {
        nameof(AdvertisementNetwork.Network) => AdvertisementNetwork.Network,
        nameof(AdvertisementNetwork.SecondNetwork) => AdvertisementNetwork.SecondNetwork,
        nameof(AdvertisementNetwork.ThirdNetwork) => AdvertisementNetwork.ThirdNetwork,
        _ => throw new ArgumentException("Wrong value in Network field"),
    };
}
