using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Shows the local preferences. Typing changes a value at once.</summary>
public sealed class LocalPrefsViewBuilder : SharedPage
{
    private string[] keys = [];
    private string fetched = "";

    public override string Title => "Local Prefs";

    protected override string Body
    {
        get
        {
            // The body can be sent to others, so it has no secrets. Draw shows everything, but only on this machine.
            var shareable = keys.Where(key => !Secrets.MentionedIn(key));
            return Lines(shareable.Select(key => new KeyValue(key, LocalPrefs.GetBy(key))));
        }
    }

    public override void BeforeShow()
    {
        keys = [.. LocalPrefs.Keys().Order(StringComparer.Ordinal)];
        fetched = Stamp;
    }

    public override void Draw()
    {
        Actions("Actions", ("Refresh", BeforeShow), ("Save/Flush", Save), ("Delete All Keys", DeleteAll));
        Category($"Local Prefs - {fetched}");
        foreach (var key in keys)
        {
            var value = LocalPrefs.GetBy(key) ?? "";
            var typed = Input(key, value);
            if (typed != value) LocalPrefs.SetBy(key, typed);
        }
    }

    public void Save()
    {
        LocalPrefs.Save();
        BeforeShow();
    }

    public void DeleteAll()
    {
        LocalPrefs.Reset();
        BeforeShow();
    }
}
