using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Shows the keys of each source and their values.</summary>
public sealed class RemotePrefsViewBuilder : SharedPage
{
    private static readonly Source[] Sources = [Source.EngineConfig, Source.CloudRemoteConfig, Source.EngineRemoteSettings];

    private readonly OrderedDictionary<Source, KeyValue[]> keyValues = [];

    /// <summary>
    /// The titles of the sections that the page shows. The button "Clear" empties only this dictionary. The values stay in keyValues, so
    /// that they can still be shared.
    /// </summary>
    private readonly OrderedDictionary<Source, string> titles = [];
    private readonly HashSet<Source> unfolded = [];

    public override string Title => "Remote Prefs";

    protected override string Body => string.Concat(keyValues.Select(source => $"{source.Key}: \n{Lines(source.Value)}"));

    public override void BeforeShow() => Fetch(Source.NoSource);

    public override void Draw()
    {
        Actions("Refresh", ("All keys", BeforeShow), ("Cloud", () => Fetch(Source.CloudRemoteConfig)),
            ("Engine settings", () => Fetch(Source.EngineRemoteSettings)), ("Engine config", () => Fetch(Source.EngineConfig)),
            ("Clear", titles.Clear));
        foreach (var (source, title) in titles)
        {
            if (DebugWindows.Button(title)) Fold(source);
            if (!unfolded.Contains(source)) continue;
            foreach (var (key, value) in keyValues[source]) DebugWindows.Label($"{key}: {value}");
        }
    }

    /// <summary>NoSource fetches the values of all sources into one section.</summary>
    public void Fetch(Source source)
    {
        var sources = source == Source.NoSource ? Sources : [source];
        var keys = sources.Where(RemoteConfig.IsClientAvailableBy).SelectMany(each => RemoteConfig.GetKeys(each) ?? []);
        keyValues[source] = [.. keys.Order(StringComparer.Ordinal).Select(key => new KeyValue(key, Shown(key)))];
        unfolded.Remove(source);
        titles[source] = $"{source} Is initialized :{RemoteConfig.IsClientAvailableBy(source)}, time: {Stamp}";
    }

    private void Fold(Source source)
    {
        var wasOpen = unfolded.Remove(source);
        if (!wasOpen) unfolded.Add(source);
    }

    /// <summary>Returns the value that the game uses, even if it comes from another source than the section's.</summary>
    private static string Shown(string key)
    {
        if (Secrets.MentionedIn(key)) return "…";
        // Without "cache: false", GetString would save the value to the cache.
        return RemoteConfig.GetString(new LegacyAnalyticsKey(key), cache: false);
    }
}
