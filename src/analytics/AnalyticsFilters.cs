/*
 * Gates the events that AnalyticsService hands to each back end; AnalyticsServiceLocator.Register
 * uses AcceptAllFilter when given no filter.
 */
namespace Kelvo.ToolKit.Analytics;

/// <summary>Decides which events a back end gets.</summary>
public interface IAnalyticsFilter
{
    bool Accepts(string eventName, IReadOnlyDictionary<string, object?> parameters);
    /// <summary>
    /// AnalyticsService asks only this overload about event objects, so a rule must be in both.
    /// </summary>
    bool Accepts(IAnalyticsEvent trackedEvent);
}

public sealed class AcceptAllFilter : IAnalyticsFilter
{
    public bool Accepts(string eventName, IReadOnlyDictionary<string, object?> parameters) => true;
    public bool Accepts(IAnalyticsEvent trackedEvent) => true;
}
