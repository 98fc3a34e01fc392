using Kelvo.Engine;

namespace JollyDishes;

/// <summary>Stores the app's own settings. Every key gets a prefix, so that it differs from the keys of other settings.</summary>
public static class PlayerPrefs
{
    public const string BrimoJollyDish = "BrimoJollyDish_";

    public static int GetInt(string? key, int defaultValue = 0) => Settings.GetInt(CreateNewKey(key), defaultValue);
    public static void SetInt(string? key, int value) => Settings.SetInt(CreateNewKey(key), value);
    public static float GetFloat(string? key, float defaultValue = 0) => Settings.GetFloat(CreateNewKey(key), defaultValue);
    public static void SetFloat(string? key, float value) => Settings.SetFloat(CreateNewKey(key), value);
    public static string GetString(string? key, string defaultValue = "") => Settings.GetText(CreateNewKey(key), defaultValue);
    public static void SetString(string? key, string? value) => Settings.SetText(CreateNewKey(key), value);
    public static bool HasKey(string? key) => Settings.HasKey(CreateNewKey(key));
    public static void DeleteKey(string? key) => Settings.DeleteKey(CreateNewKey(key));
    public static void Save() => Settings.Save();

    /// <summary>Deletes all stored settings, also those without the prefix.</summary>
    public static void DeleteAll() => Settings.DeleteAll();

    public static string CreateNewKey(string? key) => BrimoJollyDish + key;
}
