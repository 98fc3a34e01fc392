using JollyDishes;
using JollyDishes.Remote;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Tells analytics about this game.</summary>
public sealed class TrackedGame : TrackedApp
{
    private const string StartScreen = "Platform_MainScreen";

    public override event Action? RemoteSettingsFilled
    {
        add => RemoteSettingsFill.OnRemoteSettingsAvaiable += value;
        remove => RemoteSettingsFill.OnRemoteSettingsAvaiable -= value;
    }

    public override bool RemoteSettingsAreAvailable => RemoteSettingsFill.RemoteSettingsAreAvailable;

    /// <summary>Empty when the game ends before the state of the app exists.</summary>
    public override string Language => AppState.IfRunning ? GameLanguage.Name : "";
    public override string Country => ToolKit.CountryAnalyzer.UserCountry.ToString();
    public override bool IsMap(string? scene) => scene is "DefaultMap" or "ICONS";
    public override bool IsStartScreen(string? scene) => scene == StartScreen;
    public override bool CrossPromoDisabled => CrossPromoHelper.Disable;

    /// <summary>The shell switches the volume. A build without the shell has a setting of its own.</summary>
    public override bool MusicIsOn => Audio.MusicVolume > 0 && PlayerPrefs.GetInt(MusicEvents.Setting, 1) == 1;
    public override IReadOnlyList<string> Games => GamesOrder.Instance.vs;
    public override IReadOnlyList<string> Categories => GamesOrder.Instance.category;
    public override IEnumerable<int> FavouriteGames => IconNames.GamesOf(IconNames.Favourites).Select(IconNames.GameIndex);

    /// <summary>The category of favourites has no stored layout and gives no games. Use <see cref="FavouriteGames"/> for them.</summary>
    public override IEnumerable<int> GamesOf(string category) =>
        IconNames.Split(PlayerPrefs.GetString(IconNames.LayoutKey + IconNames.Recase(category)))
            .Select(IconNames.GameIndex)
            // The layout also holds promo slots, whose index is -1.
            .Where(index => index >= 0);
}
