/*
 * Decides which log messages pass, by level alone or by several conditions together. Both kinds of
 * And put their condition into one list, which Accepts asks in order until one refuses.
 */
namespace Kelvo.ToolKit.Core;

/// <summary>Accepts everything above Debug.</summary>
public sealed class ReleaseFilter : ILoggerFilter
{
    public bool Accepts(LogLevel logLevel, Type source, Exception? exception) => logLevel > LogLevel.Debug;
}

/// <summary>Accepts what all of its filters accept.</summary>
public sealed class CompositeAndFilter : ILoggerFilter
{
    private readonly List<Func<LogLevel, Type, Exception?, bool>> filters = [];

    public void And(Func<LogLevel, Type, Exception?, bool>? filter)
    {
        if (filter != null) filters.Add(filter);
    }

    public void And(ILoggerFilter? filter)
    {
        if (filter != null) filters.Add(filter.Accepts);
    }

    /// <summary>
    /// With no filters added, TrueForAll returns true and every message is accepted.
    /// </summary>
    public bool Accepts(LogLevel logLevel, Type source, Exception? exception) =>
        filters.TrueForAll(accepts => accepts(logLevel, source, exception));
}
