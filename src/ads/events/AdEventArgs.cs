namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>What an ad event tells about its ad unit; all may be missing.</summary>
public sealed class AdEventArgs : EventArgs
{
    public string? AdId { get; set; }

    /// <summary>The reason why it failed; it is empty otherwise.</summary>
    public string? Message { get; set; }
    public string? UniqueId { get; set; }

    /// <summary>The network's tag.</summary>
    public string? Source { get; set; }
}
