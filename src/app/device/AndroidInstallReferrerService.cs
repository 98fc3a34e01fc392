using System.Collections;
using System.Text.Json;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>Describes the link from which the app was installed.</summary>
public struct InstallReferrerInfo
{
    /// <summary>The times are not stored, so they are known only in the run in which the store has answered.</summary>
    [NonSerialized] public DateTime? InstallTime, ClickTime;
    public string? Source, Medium, Campaign, Term, Content;
}

/// <summary>Asks a store about the installation. Times are in seconds since 1970, and an unknown time is 0.</summary>
public interface IInstallReferrerPlugin
{
    bool IsDone { get; }
    string? FailReason { get; }
    string? ReferrerLink { get; }
    long ReferrerClickTime { get; }
    long ReferrerInstallTime { get; }
    void ConnectToService();
}

/// <summary>Asks the store from which link the app was installed. The answer is stored, so the store is asked only once.</summary>
public sealed class AndroidInstallReferrerService : GlobalSingletonBehaviour<AndroidInstallReferrerService>
{
    private const string StoredKey = "AndroidInstallReferrerData", OrganicLink = "utm_source=google-play&utm_medium=organic";

    /// <summary>The service looks for the store's answer once per second, and gives up after this many looks.</summary>
    private const int MostPolls = 6;

    private bool hasAsked;

    static AndroidInstallReferrerService() => Statics.OnReset(() => Plugin = null);

    public static IInstallReferrerPlugin? Plugin { get; set; }

    /// <summary>True when the store's answer from an earlier run has been found.</summary>
    public bool IsInited { get; set; }
    public InstallReferrerInfo? ReferrerInfo { get; set; }

    public void Init()
    {
        if (IsInited || hasAsked) return;
        IsInited = ReadStored();
        if (!IsInited) StartRoutine(Ask());
    }

    protected override void OnStart() => Init();

    /// <summary>
    /// Returns whether an earlier run has stored an answer. An answer that cannot be read counts too, so the store is not asked again.
    /// </summary>
    private bool ReadStored()
    {
        if (!Settings.HasKey(StoredKey)) return false;
        var text = Settings.GetText(StoredKey);

        // An empty text means that an earlier run found no link.
        if (text.Length == 0) return true;
        try
        {
            // InstallReferrerInfo is a struct. Without the boxing, ReadInto would fill the fields of a copy.
            object info = new InstallReferrerInfo();
            RecordJson.ReadInto(text, info);
            ReferrerInfo = (InstallReferrerInfo)info;
        }
        catch (JsonException) { ReferrerInfo = null; }
        return true;
    }

    private IEnumerator Ask()
    {
        hasAsked = true;
        if (Plugin is not { } plugin)
        {
            // Without a store to ask, the question counts as answered.
            Settings.SetText(StoredKey, "");
            yield break;
        }
        plugin.ConnectToService();
        for (var poll = 1; !plugin.IsDone && poll < MostPolls; poll++) yield return Wait.Seconds(1);

        // Without an answer nothing is stored, so the next start asks the store again.
        if (!plugin.IsDone) yield break;
        if (string.IsNullOrEmpty(plugin.FailReason))
        {
            var link = Read(() => plugin.ReferrerLink) ?? "";
            var clicked = Read(() => plugin.ReferrerClickTime);
            var installed = Read(() => plugin.ReferrerInstallTime);
            Parse(link, clicked, installed);
        }
        // A failed request also counts as an answer without a link, so the store is not asked again.
        var text = ReferrerInfo is { } found ? RecordJson.Write(found) : "";
        Settings.SetText(StoredKey, text);
        // The settings are saved by themselves a moment later. Save keeps the answer even if the game crashes before that.
        Settings.Save();
    }

    /// <summary>When one field cannot be read, the exception is logged and the other fields are still read.</summary>
    private static T? Read<T>(Func<T> field)
    {
        try
        {
            return field();
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
            return default;
        }
    }

    private void Parse(string link, long clicked, long installed)
    {
        ReferrerInfo = null;
        if (link == OrganicLink) return;
        var info = new InstallReferrerInfo { InstallTime = ToTime(installed), ClickTime = ToTime(clicked) };
        var hasParameters = false;
        foreach (var part in link.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            if (part.Split('=', 2) is not [{ Length: > 0 } name, { Length: > 0 } value]) continue;
            hasParameters = true;
            switch (name)
            {
                case "utm_source": info.Source = value; break;
                case "utm_medium": info.Medium = value; break;
                case "utm_campaign": info.Campaign = value; break;
                case "utm_term": info.Term = value; break;
                case "utm_content": info.Content = value; break;
            }
        }
        if (hasParameters) ReferrerInfo = info;
    }

    private static DateTime? ToTime(long seconds) => seconds == 0 ? null : DateTime.UnixEpoch.AddSeconds(seconds);
}
