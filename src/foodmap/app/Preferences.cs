using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>A switch that is stored as "True" or "False".</summary>
public sealed class StoredFlag(string key, bool defaultValue)
{
    public bool Value
    {
        get => Settings.GetText(key, defaultValue.ToString()) == bool.TrueString;
        set => Settings.SetText(key, value.ToString());
    }
}

/// <summary>What the app remembers between runs.</summary>
public static class ApplicationData
{
    private const string LaunchesKey = "JollyDishOne/ApplicationLaunches";

    /// <summary>The games read the number of launches from PlayerPrefs, under this key.</summary>
    private const string GameLaunchesKey = "Omnix/Analytics/GameLaunchCounter";

    static ApplicationData() => Statics.Begin(() => CrossPromoEnable = true);

    public static VornAppCountryCode UserCountryEnum => CountryAnalyzer.UserCountry;
    public static string UserCountry => UserCountryEnum.ToString();
    public static bool HelpHandEnable { get => HelpHandState.Get(); set => HelpHandState.Set(value); }

    // The property CurrentMapName hides the class of the same name. The class is therefore named together with its namespace FoodMap.
    public static string CurrentMapName { get => FoodMap.CurrentMapName.Get(); set => FoodMap.CurrentMapName.Set(value); }
    public static Scene? CurrentMapScene { get => FoodMap.CurrentMapName.GetScene(); set => FoodMap.CurrentMapName.SetScene(value); }

    public static Scene? CurrentScene => Scenes.Active;
    public static bool IsFirstLaunch => ApplicationLaunches == 1;

    public static int ApplicationLaunches
    {
        get => Settings.GetInt(LaunchesKey);
        set
        {
            Settings.SetInt(LaunchesKey, value);
            PlayerPrefs.SetInt(GameLaunchesKey, value);
        }
    }

    /// <summary>While this is off, no promos are shown. It is not stored: each run starts with promos.</summary>
    public static bool CrossPromoEnable { get; set; }
}

public static class HelpHandState
{
    private static readonly StoredFlag flag = new("JollyDishOne/HelpHandEnable", true);

    /// <summary>The games read the switch under these names, either from the settings or from the global variables.</summary>
    private static readonly string[] mirrors = ["BrimoJollyDish_Omnix/HelpHand", "BrimoJollyDish_Omnix/Hand/Enable"];

    public static bool Get() => flag.Value;

    public static void Set(bool enable)
    {
        flag.Value = enable;
        foreach (var name in mirrors)
        {
            Settings.SetInt(name, enable ? 1 : 0);
            StateMachineGlobals.SetGlobalBool(name, enable);
        }
    }
}

/// <summary>The name of the map from which the child opened the current game. The back button returns to this map.</summary>
public static class CurrentMapName
{
    public const string Default = "DefaultMap";
    private const string Key = "JollyDishOne/CurrentMap";

    public static string Get() => Settings.GetText(Key, Default);
    public static void Set(string name) => Settings.SetText(Key, name);
    public static Scene? GetScene() => Scenes.ByName(Get());
    public static void SetScene(Scene? scene) => Set(scene?.Name ?? Default);
}

public static class ApplicationLanguage
{
    static ApplicationLanguage() => Statics.OnReset(() => ApplicationLanguageChanged = null);

    public static event Action? ApplicationLanguageChanged;

    public static string Get() => Settings.GetText(GameLanguage.StoredName, GameLanguage.Name);
    public static VornAppUILang GetEnum() => Parse(Get());
    public static void Set(string language) => SetEnum(Parse(language));

    public static void SetEnum(VornAppUILang language)
    {
        GameLanguage.Set(language);
        ApplicationLanguageChanged.Raise();
    }

    /// <summary>Returns the language with this name, or the current language if no language has this name.</summary>
    internal static VornAppUILang Parse(string name) => name.TryParseMember(out VornAppUILang language) ? language : GameLanguage.Current;
}
