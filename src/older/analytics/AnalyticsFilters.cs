using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Analytics;

/// <summary>Accepts an event when all its filters accept the event. A filter that throws an exception refuses the event.</summary>
public sealed class CompositeAndAnalyticsFilter : IAnalyticsFilter
{
    private static readonly ILog log = LogFactory.CreateFor<CompositeAndAnalyticsFilter>();
    private readonly List<IAnalyticsFilter> filters = [];

    public CompositeAndAnalyticsFilter And(IAnalyticsFilter? filter)
    {
        if (filter != null) filters.Add(filter);
        return this;
    }

    public bool Accepts(string eventName, IReadOnlyDictionary<string, object?> parameters) =>
        Filtering.All(filters, f => f.Accepts(eventName, parameters), eventName, log);

    public bool Accepts(IAnalyticsEvent trackedEvent) => Filtering.All(filters, f => f.Accepts(trackedEvent), trackedEvent, log);
}

/// <summary>Accepts an event when all its predicates accept the event. A predicate that throws an exception refuses the event.</summary>
public sealed class EventFilter : IAnalyticsFilter
{
    private static readonly ILog log = LogFactory.CreateFor<EventFilter>();
    private readonly List<Func<string, IReadOnlyDictionary<string, object?>, bool>> filters = [];

    /// <summary>Adds a predicate. A missing predicate counts as one that refuses every event.</summary>
    public EventFilter Add(Func<string, IReadOnlyDictionary<string, object?>, bool>? predicate)
    {
        filters.Add(predicate ?? ((_, _) => false));
        return this;
    }

    public bool Accepts(string eventName, IReadOnlyDictionary<string, object?> parameters) =>
        Filtering.All(filters, f => f(eventName, parameters), eventName, log);

    public bool Accepts(IAnalyticsEvent trackedEvent) => Accepts(trackedEvent.Key, trackedEvent.ToDictionary());
}

internal static class Filtering
{
    public static bool All<T>(List<T> filters, Func<T, bool> accepts, object trackedEvent, ILog log)
    {
        try { return filters.TrueForAll(f => accepts(f)); }
        catch (Exception e)
        {
            log.Error("filtering event '{0}' fail, '{1}'", trackedEvent, e.Message);
            return false;
        }
    }
}
