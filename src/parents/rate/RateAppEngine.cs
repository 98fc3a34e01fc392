using System.Text.Json;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Asks grown-ups for a rating when enough games were played. The rate logic decides what follows their answer.</summary>
public static class RateAppEngine
{
    internal static readonly ILog Log = LogFactory.Create(typeof(RateAppEngine));
    private static readonly RateAppPreferences Preferences = new();
    private static RateAppSettings? settings;

    /// <summary>
    /// The menu of the first prompt. Later prompts use the same menu, even when another menu was configured since then. Only a menu that
    /// can't be shown is replaced.
    /// </summary>
    private static IMenuDesign? rateMenu;

    static RateAppEngine() => Statics.OnReset(() =>
    {
        settings = null;
        rateMenu = null;
        Closed = null;
    });

    /// <summary>Raised at the end of the rating flow, whatever the grown-up answered.</summary>
    public static event Action? Closed;

    public static IReadOnlySettings Settings => Current;

    private static RateAppSettings Current => settings ?? Start();
    private static VnkAnalyticsKey Key => ReviewSettingManager.CreateAnalyticsKey("rateUs");

    public static bool TryShow() => Current.CanShowRateApp() && ShowRateApp();
    public static bool ForceShow() => ShowRateApp();
    public static void IncrementGameFinished() => Preferences.IncrementGameFinished();
    public static void IncrementGameNotFinished() => Preferences.IncrementGameNotFinished();
    public static void PrintSettings() => Current.Print();
    public static void Close() => Closed.Raise();

    public static void SendAnalytics(RateAppFinishEventArgs step) => AnalyticsService.TrackEvent(Key.ToString(),
        new Dictionary<string, object?>
        {
            ["action"] = step.Action,
            ["menuType"] = Settings.RateUsMenuDesign,
            ["number"] = Settings.ShowedCount
        });

    private static RateAppSettings Start()
    {
        Use(new());
        UpdateRemoteData();
        RemoteConfig.ClientInitialized += _ => UpdateRemoteData();
        return settings!;
    }

    private static void Use(RateAppRemoteSettings remote)
    {
        settings = new(remote, Preferences);
        settings.Print();
    }

    private static void UpdateRemoteData()
    {
        try
        {
            if (RemoteConfig.GetString(Key) is { Length: > 0 } json && JsonMapper.Read<RateAppRemoteSettings>(json) is { } remote)
                Use(remote);
        }
        catch (JsonException e)
        {
            Log.Error($"{e.Message}\n{e.Source}\n{e.StackTrace}");
        }
    }

    private static bool ShowRateApp()
    {
        rateMenu ??= RateAppServiceLocator.RateAppMenu;
        if (rateMenu.Show(Settings.RateUsMenuDesign, Rated, Dismissed))
        {
            Preferences.IncrementShowedCount();
            return true;
        }
        rateMenu = null;
        Log.Error("Couldn't show RateAppMenu with design " + Settings.RateUsMenuDesign);
        Close();
        return false;
    }

    /// <summary>After a rating, the rate logic sends the analytics itself, and calls <see cref="Close"/> at its last step.</summary>
    private static void Rated(EventArgs rating) =>
        RateAppServiceLocator.RateApplicationLogic.Rated((RateButtonEventArgs)rating, Preferences);

    private static void Dismissed(EventArgs _) => RateAppServiceLocator.RateApplicationLogic.Closed(step =>
    {
        SendAnalytics(step);
        Close();
    });
}

/// <summary>A finished step of the rating flow. Exactly one flag is set.</summary>
public sealed class RateAppFinishEventArgs : EventArgs
{
    public bool StoreOpened, RateAppMenuClosed, RateAppMenuSuccess, RateAppMenuFailure, ParentalSuccess;

    public string? Action => this switch
    {
        { StoreOpened: true } => "openStore",
        { RateAppMenuClosed: true } => "close",
        { RateAppMenuSuccess: true } => "well",
        { RateAppMenuFailure: true } => "badly",
        { ParentalSuccess: true } => "request",
        _ => null,
    };
}
