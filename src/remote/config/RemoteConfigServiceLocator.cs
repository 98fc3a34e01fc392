using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>The providers of remote values, asked in the order in which their sources were first registered.</summary>
public static class RemoteConfigServiceLocator
{
    private static readonly OrderedDictionary<Source, IRemoteConfig> Clients = [];

    /// <summary>Sources that must not be used together.</summary>
    private static readonly Dictionary<Source, Source> SourceConstraints = new()
    {
        [Source.EngineConfig] = Source.EngineRemoteSettings,
        [Source.EngineRemoteSettings] = Source.EngineConfig,
    };

    static RemoteConfigServiceLocator() => Statics.OnReset(Clients.Clear);

    /// <summary>A new provider replaces an earlier provider of the same source.</summary>
    public static void Register(IRemoteConfig client)
    {
        ArgumentNullException.ThrowIfNull(client);
        if (SourceConstraints.TryGetValue(client.Source, out var partner) && Clients.ContainsKey(partner))
            EngineConsole.Error("[RemoteConfig]: do not use EngineConfig along with EngineRemoteSettings");
        // The error only warns developers. Both providers work all the same.
        Clients[client.Source] = client;
    }

    /// <summary>The result is the registry itself, so providers that register later appear in it.</summary>
    public static IReadOnlyCollection<IRemoteConfig> All
    {
        get
        {
            if (Clients.Count > 0) return Clients.Values;
            throw new InvalidOperationException(
                "There are no remote config clients. Please, use bootstrap for remote config client to configure it");
        }
    }
}
