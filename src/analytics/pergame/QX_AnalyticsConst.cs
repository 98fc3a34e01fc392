/*
 * Fixes the spelling of texts that analytics classes such as the scene timers and StartReport
 * share, as compile-time constants without state or logic.
 */
namespace JollyDishes;

/// <summary>Keys, scene names and parameter names of the per-game analytics.</summary>
public static class QX_AnalyticsConst
{
    public const string Session = "Session", All = "All", MapScene = "MAP", StartSceneName = "START", TimerObject = "GameTime";
    /// <summary>
    /// QX_AnalyticsMiniGameTime uses this key as its Flag: a pause saves true under it, and a
    /// resume, or leaving the scene while paused, saves false. After a change of the text, a value
    /// stored under the old key is no longer found.
    /// </summary>
    public const string QuitInMiniGames = "sendAnalAfterQuitInMiniGames";
    public const string QuitInMap = "sendAnalAfterQuitInMap";
    public const string QuitInStart = "sendAnalAfterQuitInStart";

    public static class MiniGameConst
    {
        public const string Action = "action", GameLaunchNumber = "game_launch_number", Name = "name", Start = "start";
        public const string GameNumber = "game_number", EscapeSource = "escape_source", EscapeStage = "escape_stage";
        public const string MiniGameTime = "minigame_time", InGameTime = "in_game_time";
    }

    public static class StartScene
    {
        public const string TimeStart = "time_start", SourceExit = "source_exit", Source = "source";
        public const string TapInteractive = "tap_interactive", TapInfo = "tap_info", TapExit = "tap_exit";
    }

    public static class MiniGames
    {
        public const string GasInGasStation = "gasInGasStation", Passing = "passing", FuelType = "fuel_type", FuelOptions = "fuel_options";
        public const string Hints = "hints", Cloak = "cloak", Letter = "letter";
        public const string Skip = "skip", Accelerometer = "accelerometer", Tap = "tap", Swipe = "swipe";
        /// <summary>
        /// EscapeStage and GameNumber repeat texts from MiniGameConst but are declared separately,
        /// so changing one does not change the other.
        /// </summary>
        public const string EscapeStage = "escape_stage", EscapeButton = "escape_button", GameNumber = "game_number";
    }

    public static class ForAll
    {
        public const string AppVersionLang = "app_version_lang", MiniGames = "MiniGames";
    }

    public static class MiniGameFullName
    {
        /// <summary>
        /// The values cannot be derived from the constant names: GasStation becomes GAS_STATION,
        /// but SuperHero becomes SUPERHERO without an underscore.
        /// </summary>
        public const string FactoryOfCookies = "FACTORY_OF_COOKIES", WinterCannon = "WINTER_CANNON", GasStation = "GAS_STATION";
        public const string SuperHero = "SUPERHERO", TongueFood = "TONGUE_FOOD", JellyRope = "JELLY_ROPE", IslandCar = "ISLAND_CAR";
    }
}
