/*
 * Gives three inspectors a path and a view builder each, and holds the base for pages whose text
 * can be shared. A derived page supplies Body, and Text puts it under the facts about the device
 * each time it is read. Share hands over that text, and Actions draws a row of buttons that ends
 * with "share".
 */
using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

public sealed class LocalPrefsInspector : Inspector<LocalPrefsViewBuilder>
{
    public override string Path => "Tools/Local Prefs Inspector";
}

public sealed class RemotePrefsInspector : Inspector<RemotePrefsViewBuilder>
{
    public override string Path => "Tools/Remote Prefs Inspector";
}

public sealed class ModulesVersionInspector : Inspector<ModulesVersionViewBuilder>
{
    public override string Path => "Tools/Modules Inspector";
}

public readonly record struct KeyValue(string Key, string? Value);

/// <summary>A page whose text can be shared. The text begins with the app's version and facts about the machine.</summary>
public abstract class SharedPage : ConsolePage
{
    public string Text =>
        $"{Device.App.Name} {Device.App.Version}\n{Device.System}\n{Device.Processor}\n{Device.Graphics}\n------------\n\n{Body}";

    protected abstract string Body { get; }

    /// <summary>The time of day on a clock with 12 hours.</summary>
    protected static string Stamp => Time.LocalNow.ToString("[hh:mm:ss.ff]", CultureInfo.InvariantCulture);

    public void Share() => Handover.Text(Text);

    protected void Actions(string title, params (string name, Action run)[] buttons)
    {
        Category(title);
        DebugWindows.Row(() =>
        {
            foreach (var (name, run) in buttons.Append(("share", Share)))
                if (DebugWindows.Button(name)) run();
        });
    }

    /// <summary>
    /// Each entry ends with a line break, and a null value leaves nothing after the colon and
    /// space. The entries (a, 1) and (b, null) give "a: 1", then "b: ".
    /// </summary>
    protected static string Lines(IEnumerable<KeyValue> entries) => string.Concat(entries.Select(entry => $"{entry.Key}: {entry.Value}\n"));
}
