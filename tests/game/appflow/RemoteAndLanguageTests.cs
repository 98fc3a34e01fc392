/*
 * Remote settings and language choice are checked through small graphs that run the game's own
 * actions. Remote values go into a file that is written and read again before the graph starts;
 * results are then taken from graph variables, globals or PlayerPrefs. Language tests set the
 * current, stored or device language first and look at what the actions make of it. Globals,
 * PlayerPrefs and AppState are shared state, so the order of setup and run matters.
 */
using System.Globalization;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.AppFlow;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace JollyDish.Tests;

public sealed class RemoteAndLanguageTests : FlowTest
{
    [Fact]
    public void Remote_values_are_copied_once_a_run_and_outlast_the_remote()
    {
        (int, string, string) Launch(string remote)
        {
            // Restart begins a new run, and the Save below lets the stored values reach the next
            // one. The action is listed twice to show that repeating it within a run changes
            // nothing.
            Restart();
            Remote(remote);
            Run("QV_GetRemoteSettings: {}", "QV_GetRemoteSettings: {}");
            PlayerPrefs.Save();
            return (Globals.Get<int>("Omnix/GameIconsCount"), Globals.Get<string>("Omnix/GamesOrder")[..3],
                PlayerPrefs.GetString("Omnix/FirstLaunch"));
        }

        Assert.Equal((9, "NUM", "True"), Launch("{}"));
        // The icon count follows the remote value, but GAMES_ORDER does not replace the stored
        // order, which still starts with NUM. The last launch has an empty remote and keeps 12.
        Assert.Equal((12, "NUM", "False"), Launch("""{ "GAME_ICONS_COUNT": 12, "GAMES_ORDER": "TRI" }"""));
        Assert.Equal((12, "NUM", "False"), Launch("{}"));
    }

    /// <summary>
    /// The key is joined from module, store, topic, action and country: app, google, map, size and
    /// DE give app_goo_map_size_DE, with the store cut to three letters. Without a store, "all"
    /// takes its place. The default is used for a missing app key, yet the vnk row gives an empty
    /// text despite having one.
    /// </summary>
    [Theory]
    [InlineData("moduleKey: app, action: size", "all")]
    [InlineData("moduleKey: app, action: size, store: google, useCountryCode: true, countryCode: DE", "german")]
    [InlineData("moduleKey: app, action: other, useDefaultValue: true, defaultValue: usual", "usual")]
    [InlineData("moduleKey: vnk, action: size, useDefaultValue: true, defaultValue: usual", "")]
    public void A_remote_value_is_read_by_its_key(string fields, string expected)
    {
        Remote("""{ "app_all_map_size": "all", "app_goo_map_size_DE": "german" }""");
        Assert.Equal(expected, Run($"Omnix_GetRemoteValue: {{ topic: map, value: $text, {fields} }}").Get<string>("text"));
    }

    [Fact]
    public void A_missing_remote_value_leaves_the_stored_one()
    {
        Remote("""{ "here": "new" }""");
        // No remote entry is called "gone", so saving it must leave "old" rather than overwrite it
        // with an empty value.
        PlayerPrefs.SetString("gone", "old");
        Run("SaveRemoteSettings: { remoteName: here }", "SaveRemoteSettings: { remoteName: gone }");
        Assert.Equal(("new", "old"), (PlayerPrefs.GetString("here"), PlayerPrefs.GetString("gone")));
    }

    [Fact]
    public void The_first_game_is_timed_once_even_when_the_devices_language_changes()
    {
        AnalyticsServiceLocator.Register(new EngineAnalyticsClient(false), new CompositeAndAnalyticsFilter());
        AnalyticsServiceBootstrap.Configure();
        var culture = CultureInfo.CurrentCulture;
        // The first-launch time is stored under German formatting and read back under the previous
        // culture, so it must not depend on either.
        CultureInfo.CurrentCulture = new("de-DE");
        try { Run("QV_GetRemoteSettings: {}"); }
        finally { CultureInfo.CurrentCulture = culture; }
        Host.Clock.Advance(125);
        Run("Omnix_AnalyticsFirstLaunchEvent: {}", "Omnix_AnalyticsFirstLaunchEvent: {}");
        // The clock moved 125 seconds between the two graphs, and the second copy of the action
        // adds no event.
        Assert.Equal(["engine: TimeBetweenFirstLaunchAndFirstMiniGame { Time: 125 }"], EventLog.Events.Select(e => e.ToString()));
    }

    /// <summary>
    /// A language can have sound without text: zhTW is kept for sound but becomes en for text and
    /// for built paths. The WJ action also turns fr into en.
    /// </summary>
    [Theory]
    [InlineData("de", "QZ_GetActiveAppParams: { activeLang: $text }", "de")]
    [InlineData("zhTW", "QZ_GetActiveAppParams: { activeLang: $text }", "en")]
    [InlineData("zhTW", "QZ_GetActiveAppParams: { activeLangForSound: $text }", "zhTW")]
    [InlineData("fr", "WJ_GetActiveAppParams: { activeLang: $text }", "en")]
    [InlineData("ru", "WJ_GetActiveAppParams: { activeLang: $text }", "ru")]
    [InlineData("de", "WJ_BuildReadyLangString: { stringPartsBeforeLang: [Sounds/], stringPartsAfterLang: [/A], storeResult: $text }",
        "Sounds/de/A")]
    [InlineData("zhTW", "WJ_BuildReadyLangString: { stringPartsBeforeLang: [Sounds/], storeResult: $text }", "Sounds/en")]
    public void Graphs_read_the_language(string language, string action, string expected) =>
        Assert.Equal(expected, Run($"QZ_SetAppLang: {{ needLang: {language} }}", action).Get<string>("text"));

    /// <summary>
    /// Ukrainian is answered with ru from the offered list, while Korean, which has no match there,
    /// falls back to en.
    /// </summary>
    [Theory]
    [InlineData("Ukrainian", "ru")]
    [InlineData("Korean", "en")]
    [InlineData("Spanish", "sp")]
    public void The_devices_language_counts_only_when_the_game_has_it(string device, string expected)
    {
        Device.Language = device;
        Assert.Equal(expected, Run("WJ_GetSystemLanguage: { GameLanguages: [en, ru, sp], Language: $text }").Get<string>("text"));
    }

    [Theory]
    [InlineData("fr", "fr")]
    [InlineData("", "de")]
    [InlineData("Martian", "de")]
    public void The_stored_language_is_restored_if_it_is_one(string stored, string expected)
    {
        // This is the fallback: an empty or unknown stored name leaves de in force, and de is then
        // written back to the global.
        AppState.instance.currentLang = VornAppUILang.de;
        PlayerPrefs.SetString("Omnix/GameLang", stored);
        Assert.Equal("Finished", Run("Omnix_SetSystemLanguage: {}").ActiveState);
        Assert.Equal((expected, expected), (AppState.instance.currentLangStr, Globals.Get<string>("Omnix/GameLang")));
    }

    [Fact]
    public void A_pick_in_the_menu_becomes_the_language_when_the_menu_closes()
    {
        AppState.instance.currentLang = VornAppUILang.en;
        var menu = new SceneObject("Menu");
        var english = Child(menu, "en").AddComponent<BoxCollider>();
        var ukrainian = Child(menu, "uk").AddComponent<BoxCollider>();
        menu.AddComponent<Omnix_SetLanguage>();
        Host.Step();
        Assert.False(english.Enabled);

        // The pick swaps which button is disabled and updates the globals at once, but AppState
        // keeps en until the menu is destroyed. The text-only language stays en even though uk was
        // picked.
        Messenger.Broadcast("SET_NEW_LANG", ukrainian.SceneObject);
        Assert.Equal((true, false, VornAppUILang.en), (english.Enabled, ukrainian.Enabled, AppState.instance.currentLang));
        Assert.Equal(("uk", "en"), (Globals.Get<string>("JD2/GameLang"), Globals.Get<string>("JD2/AppLangForTextOnly")));
        EngineObject.Destroy(menu);
        Host.Step();
        Assert.Equal(VornAppUILang.uk, AppState.instance.currentLang);
        // The message table outlives the menu, so its listener has to be gone or a later broadcast
        // would reach a destroyed object.
        Assert.False(Messenger.eventTable.ContainsKey("SET_NEW_LANG"));
    }

    private static void Remote(string json)
    {
        // Writing alone changes just the file; Read makes the new values available to the actions.
        RemoteFile.Write(json);
        RemoteValues.Read();
    }
}
