/*
 * Writes an event to the engine's EventLog under a fixed service name, then passes it on to the
 * base client. Configure registers the client without a filter.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Analytics;

/// <summary>Sends events to the engine's own analytics.</summary>
public sealed class EngineAnalyticsClient(bool logging) : AnalyticsClient(logging)
{
    public const string ServiceName = "engine";

    protected override ILog Log { get; } = LogFactory.CreateFor<EngineAnalyticsClient>();

    protected override void SendEvent(string eventName, IReadOnlyDictionary<string, object?> parameters)
    {
        // If this write throws, the base class does not get the event.
        EventLog.Write(ServiceName, eventName, parameters);
        base.SendEvent(eventName, parameters);
    }
}

public static class EngineAnalyticsBootstrap
{
    public static void Configure(bool logging) => AnalyticsServiceLocator.Register(new EngineAnalyticsClient(logging));
}
