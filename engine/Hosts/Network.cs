using System.Net.NetworkInformation;

namespace Kelvo.Engine;

/// <summary>Carrier is the network of a phone company, Local a network by cable or Wi-Fi.</summary>
public enum Reach { None, Carrier, Local }

/// <summary>Tells whether the computer has a network.</summary>
public static class Network
{
    private const long CacheMilliseconds = 1000;
    private static (bool online, long until) known;

    static Network() => Statics.OnReset(() => Setting = null);

    /// <summary>Replaces what the computer tells, so that tests can go online and offline.</summary>
    public static Reach? Setting { get; set; }

    /// <summary>A desktop computer does not tell which kind of network it has, so the answer Carrier only comes from a setting.</summary>
    public static Reach Reach => Setting ?? (HasNetwork() ? Reach.Local : Reach.None);
    public static bool Online => Reach != Reach.None;

    /// <summary>The system call is slow, and the game asks in every frame. So the answer is kept for a second.</summary>
    private static bool HasNetwork()
    {
        if (Environment.TickCount64 < known.until) return known.online;
        try { known.online = NetworkInterface.GetIsNetworkAvailable(); }
        catch (NetworkInformationException) { known.online = false; }
        known.until = Environment.TickCount64 + CacheMilliseconds;
        return known.online;
    }
}
