using System.Net.NetworkInformation;

namespace Kelvo.Engine;

public enum Reach { None, Carrier, Local }

/// <summary>Whether the world outside can be reached.</summary>
public static class Network
{
    private const long CacheMilliseconds = 1000;
    private static (bool online, long until) known;

    static Network() => Statics.OnReset(() => Setting = null);

    /// <summary>Overrides what the computer says; tests go online and offline with it.</summary>
    public static Reach? Setting { get; set; }

    public static Reach Reach => Setting ?? (HasNetwork() ? Reach.Local : Reach.None);
    public static bool Online => Reach != Reach.None;

    /// <summary>Cached, since it is asked in every frame and the system call is slow.</summary>
    private static bool HasNetwork()
    {
        if (Environment.TickCount64 < known.until) return known.online;
        try { known.online = NetworkInterface.GetIsNetworkAvailable(); }
        catch (NetworkInformationException) { known.online = false; }
        known.until = Environment.TickCount64 + CacheMilliseconds;
        return known.online;
    }
}
