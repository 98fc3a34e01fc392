namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>Describes the ad unit of an ad event. Every part of the description may be missing.</summary>
public sealed class AdEventArgs : EventArgs
{
    public string? AdId { get; set; }

    /// <summary>The reason of a failure. For other events, the message is empty.</summary>
    public string? Message { get; set; }
    public string? UniqueId { get; set; }

    /// <summary>The name of the ad network.</summary>
    public string? Source { get; set; }
}
