using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static class StringExtensions
{
    // The format says nothing about the time zone, so it also serves for the local time.
    private const string StampFormat = AppConfig.UtcDateTimeFormat;

    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? self) => string.IsNullOrEmpty(self);

    /// <summary>Returns the text or, when the text is null or empty, another text.</summary>
    [return: NotNullIfNotNull(nameof(another))]
    public static string? Or(this string? self, string? another) => string.IsNullOrEmpty(self) ? another : self;

    /// <summary>Puts the local time before a log line.</summary>
    public static string WithTime(this string? message) =>
        $"{Time.LocalNow.ToString(StampFormat, CultureInfo.InvariantCulture)}: {message}";

    /// <summary>Reads a stored time stamp as UTC. When the text is no time stamp, the result is the current time.</summary>
    public static DateTimeOffset ToUtcDateTime(this string? strDateTime) =>
        DateTimeOffset.TryParseExact(strDateTime, StampFormat, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var time)
            ? time
            : new DateTimeOffset(Time.UtcNow);

    /// <summary>
    /// Replaces backslashes where the system separates folders by backslashes. On other systems, the path stays as it is.
    /// </summary>
    public static string ForwardSlashPath(this string path) =>
        path.Replace(Path.DirectorySeparatorChar, Path.AltDirectorySeparatorChar);

    /// <summary>Analytics do not accept empty values, so "none" is sent instead.</summary>
    public static string ToAnalyticsValue(this string? value) => value.Or("none");
}
