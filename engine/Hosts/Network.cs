using System.Net.NetworkInformation;

namespace Kelvo.Engine;

public enum Reach { None, Carrier, Local }

/// <summary>Whether the world outside can be reached.</summary>
public static class Network
{
    static Network() => Statics.OnReset(() => Setting = null);

    /// <summary>Overrides what the computer says; tests go online and offline with it.</summary>
    public static Reach? Setting { get; set; }

    public static Reach Reach => Setting ?? (HasNetwork() ? Reach.Local : Reach.None);
    public static bool Online => Reach != Reach.None;

    private static bool HasNetwork()
    {
        try { return NetworkInterface.GetIsNetworkAvailable(); }
        catch (NetworkInformationException) { return false; }
    }
}
