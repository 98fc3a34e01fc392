using System.Collections;
using System.Text.Json;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>Which link the app was installed from.</summary>
public struct InstallReferrerInfo
{
    [NonSerialized] public DateTime? InstallTime, ClickTime;
    public string? Source, Medium, Campaign, Term, Content;
}

/// <summary>What a store tells about the installation. Times are seconds since 1970, and 0 when unknown.</summary>
public interface IInstallReferrerPlugin
{
    bool IsDone { get; }
    string? FailReason { get; }
    string? ReferrerLink { get; }
    long ReferrerClickTime { get; }
    long ReferrerInstallTime { get; }
    void ConnectToService();
}

/// <summary>Asks the store once per installation where it came from. Without a store there is nothing to learn.</summary>
public sealed class AndroidInstallReferrerService : GlobalSingletonBehaviour<AndroidInstallReferrerService>
{
    private const string StoredKey = "AndroidInstallReferrerData", OrganicLink = "utm_source=google-play&utm_medium=organic";
    private const int MostPolls = 6;
    private bool hasAsked;

    static AndroidInstallReferrerService() => Statics.OnReset(() => Plugin = null);

    public static IInstallReferrerPlugin? Plugin { get; set; }

    /// <summary>An earlier run has asked already.</summary>
    public bool IsInited { get; set; }
    public InstallReferrerInfo? ReferrerInfo { get; set; }

    public void Init()
    {
        if (IsInited || hasAsked) return;
        IsInited = ReadStored();
        if (!IsInited) StartRoutine(Ask());
    }

    protected override void OnStart() => Init();

    private bool ReadStored()
    {
        if (!Settings.HasKey(StoredKey)) return false;
        var text = Settings.GetText(StoredKey);
        if (text.Length == 0) return true;
        try
        {
            // The structure is boxed, so that its fields are filled and not those of a copy.
            object info = new InstallReferrerInfo();
            RecordJson.ReadInto(text, info);
            ReferrerInfo = (InstallReferrerInfo)info;
        }
        catch (JsonException e) { Debug.LogError(e.Message); }
        return true;
    }

    private IEnumerator Ask()
    {
        hasAsked = true;
        if (Plugin is not { } plugin)
        {
            Settings.SetText(StoredKey, "");
            yield break;
        }
        plugin.ConnectToService();
        for (var poll = 1; !plugin.IsDone && poll < MostPolls; poll++) yield return Wait.Seconds(1);
        // Nothing is stored without an answer, so the next start asks again.
        if (!plugin.IsDone) yield break;
        if (string.IsNullOrEmpty(plugin.FailReason))
        {
            var link = Read(() => plugin.ReferrerLink) ?? "";
            var clicked = Read(() => plugin.ReferrerClickTime);
            var installed = Read(() => plugin.ReferrerInstallTime);
            Parse(link, clicked, installed);
        }
        var text = ReferrerInfo is { } found ? RecordJson.Write(found) : "";
        Settings.SetText(StoredKey, text);
        Settings.Save();
    }

    /// <summary>One field that fails does not spoil the others.</summary>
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
        foreach (var part in link.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            if (part.Split('=', 2) is not [var name, { Length: > 0 } value]) continue;
            switch (name)
            {
                case "utm_source": info.Source = value; break;
                case "utm_medium": info.Medium = value; break;
                case "utm_campaign": info.Campaign = value; break;
                case "utm_term": info.Term = value; break;
                case "utm_content": info.Content = value; break;
            }
            // This is set for a part that can be read. A link without one leaves no information at all, not even the times.
            ReferrerInfo = info;
        }
    }

    private static DateTime? ToTime(long seconds) => seconds == 0 ? null : DateTime.UnixEpoch.AddSeconds(seconds);
}
