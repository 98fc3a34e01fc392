using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Analytics;

public sealed record ClientFilterModel(IAnalyticsClient Client, IAnalyticsFilter Filter);

/// <summary>The back ends, in the order in which they were registered.</summary>
public static class AnalyticsServiceLocator
{
    private static readonly ILog log = LogFactory.Create(typeof(AnalyticsServiceLocator));
    private static readonly List<ClientFilterModel> Clients = [];

    static AnalyticsServiceLocator() => Statics.OnReset(Clients.Clear);

    /// <summary>Adds a back end, unless there is already a back end of the same class.</summary>
    public static void Register<T>(T? client, IAnalyticsFilter? filter = null) where T : class, IAnalyticsClient
    {
        if (client == null)
        {
            log.Error("Argument '{0}' cannot be null", "client");
            return;
        }
        filter ??= new AcceptAllFilter();
        if (!Clients.Exists(c => c.Client.GetType() == client.GetType())) Clients.Add(new(client, filter));

        // As in older builds, this line is logged even when there was already such a back end.
        log.Debug("Client '{0}' registered with '{1}' filter", client.GetType().Name, filter.GetType().Name);
    }

    public static IReadOnlyList<ClientFilterModel> All()
    {
        if (Clients.Count == 0) log.Error("There are no analytics clients. Please, use bootstrap for analytics client to configure it");
        return Clients;
    }
}
