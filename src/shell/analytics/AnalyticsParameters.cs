using Kelvo.ToolKit.Platform.Extensions;

namespace Kelvo.ToolKit.Shell;

/// <summary>A named value of an event.</summary>
public class AnalyticsParameter<T>(string name)
{
    public string Name => name;

    /// <summary>Starts as null if T is a string or a nullable type, and otherwise as the default of T, for example 0.</summary>
    public T? Value { get; set; }

    /// <summary>The text that events carry, or null if there is no value.</summary>
    public string? Text => Value?.ToString().ToCamelCase();

    public void Reset() => Value = default;
}

public sealed class AppParameter(string name) : AnalyticsParameter<ContributionApp?>(name);
public sealed class ComingSoonActionParameter(string name) : AnalyticsParameter<ComingSoonAction>(name);
public sealed class IntParameter(string name) : AnalyticsParameter<int>(name);
public sealed class PaginationActionTypeParameter(string name) : AnalyticsParameter<PaginationActionType?>(name);
public sealed class StartScreenCategoryParameter(string name) : AnalyticsParameter<StartScreenCategory?>(name);
public sealed class StringParameter(string name) : AnalyticsParameter<string>(name);
public sealed class ViewTypeParameter(string name) : AnalyticsParameter<SViewType?>(name);
