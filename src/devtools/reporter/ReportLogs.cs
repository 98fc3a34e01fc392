using System.Collections.Concurrent;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Keeps the newest console lines since the reporter started. Of a line that mentions a secret, the text is hidden.</summary>
public sealed class EJEngineLog : IDisposable
{
    private const int MostEntries = 5000;

    private readonly ConcurrentQueue<string> entries = [];
    private readonly SettingsData settings;

    public EJEngineLog(SettingsData settings)
    {
        this.settings = settings;
        EngineConsole.WrittenAnyThread += Add;
    }

    public void Dispose() => EngineConsole.WrittenAnyThread -= Add;

    public override string ToString() => ReportText.Header("ENGINE LOG") + string.Concat(entries);

    private void Add(ConsoleLine line)
    {
        if (!IsWanted(line.Kind)) return;
        // The tester still sees when something failed, and where.
        var text = Secrets.MentionedIn(line.Text) ? "(hidden, because it mentions a secret)" : line.Text;
        var kind = line.Kind.ToString().ToUpperInvariant();
        var entry = FormattableString.Invariant($"{Time.LocalNow:HH:mm:ss}[{kind[..3]}] >>> {text}");
        string[] parts = line.Kind is LineKind.Assert or LineKind.Exception
            ? [kind.PadLeft(ReportText.Width, '~'), entry, line.Stack]
            : [entry];
        entries.Enqueue(ReportText.Lines(parts));
        if (entries.Count > MostEntries) entries.TryDequeue(out _);
    }

    private bool IsWanted(LineKind kind) => kind switch
    {
        LineKind.Error => settings.ErrorsLogEnabled,
        LineKind.Warning => settings.WarningsLogEnabled,
        LineKind.Log => settings.NormalLogEnabled,
        _ => true,
    };
}

/// <summary>The local preferences, without the values that promo icons store.</summary>
public static class LocalPrefsLogData
{
    public static string GetLocalPrefsLog() =>
        ReportText.FormattingKeys("Local Prefs", LocalPrefs.Keys(), skipped: "vnk.cp.icon", LocalPrefs.GetBy);
}

public static class EnginePrefsLogData
{
    public enum ValueType { None, Int, Float, String }

    public static string GetEnginePrefsLog() =>
        ReportText.FormattingKeys("Engine Prefs", Settings.Keys, skipped: "DebugConsole.", WithType);

    /// <summary>
    /// Returns the setting's value followed by its type, as in "12Int". A getter that does not fit the setting's type returns the default
    /// that it is given, so the getters are tried one after another.
    /// </summary>
    private static string? WithType(string key)
    {
        var text = Settings.GetText(key);
        if (text != "") return $"{text}{ValueType.String}";
        var whole = Settings.GetInt(key, int.MinValue);
        if (whole != int.MinValue) return $"{StringUtils.PrintInt(whole)}{ValueType.Int}";
        var real = Settings.GetFloat(key, float.MinValue);
        return real == float.MinValue ? null : $"{StringUtils.PrintFloat(real)}{ValueType.Float}";
    }
}

internal static class ReportText
{
    public const int Width = 60;

    public static string Header(string title) => $"{new string('#', Width)}\n{title}\n{new string('#', Width)}\n\n";

    public static string Lines(IEnumerable<string> lines) => string.Concat(lines.Select(line => line + Environment.NewLine));

    /// <summary>Secrets, empty values and keys that begin with <paramref name="skipped"/> are left out.</summary>
    public static string FormattingKeys(string title, IReadOnlyCollection<string> keys, string skipped, Func<string, string?> read)
    {
        var rows = from key in keys
                   where !key.StartsWith(skipped, StringComparison.Ordinal) && !Secrets.MentionedIn(key)
                   let value = read(key)
                   where !string.IsNullOrEmpty(value)
                   select key.PadRight(Width) + value;
        return Header(title) + (keys.Count == 0 ? "[EMPTY]" : Lines(rows));
    }
}
