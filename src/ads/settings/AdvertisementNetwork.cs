/*
 * Names the ad networks; AdSettings.NetworkForUse fixes the choice to Network.
 */
namespace Kelvo.ToolKit.AdvertisementService;

public enum AdvertisementNetwork { None, Network, SecondNetwork, ThirdNetwork, All }
