/*
 * Reads and writes single values in LocalPrefs, with an optional log line for each access.
 * Booleans pass through the integer methods and times through the string methods, so both are
 * stored in those two forms. Setters log before they store, and getters log the value they are
 * about to return. Keys are used exactly as given: no method here calls CreateKey, so a prefix
 * must already be in the key.
 */
using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// The values of cross-promotion in the local preference file. After setting values, callers write the file with TriggerSaveToFile.
/// </summary>
public static class CPLocalPrefs
{
    public static string CreateKey(string name) => "vnk.cp." + name;

    public static void SetString(string key, string value, bool logResult = false)
    {
        if (logResult) TellSaved(key, value);
        LocalPrefs.SetBy(key, value);
    }

    public static void SetInt(string key, int value, bool logResult = false)
    {
        if (logResult) TellSaved(key, value);
        LocalPrefs.SetInt(key, value);
    }

    public static void SetBool(string key, bool value, bool logResult = false) => SetInt(key, ConvertBoolToInt(value), logResult);

    /// <summary>
    /// The invariant culture keeps the text independent of the device's region. GetTimeOffset reads
    /// it back with ToUtcDateTime, so the format must stay one that this method can parse.
    /// </summary>
    public static void SetCurrentTimeOffset(string key, bool logResult = false) =>
        SetString(key, Time.UtcNow.ToString(AppConfig.UtcDateTimeFormat, CultureInfo.InvariantCulture), logResult);

    public static string GetString(string key, string defaultValue = "", bool logResult = false) =>
        Got(key, LocalPrefs.GetBy(key) ?? defaultValue, logResult);

    public static int GetInt(string key, int defaultValue = 0, bool logResult = false) =>
        Got(key, LocalPrefs.GetInt(key, defaultValue), logResult);

    /// <summary>
    /// Only a stored 1 reads as true. A stored 2 gives false, even if the default is true.
    /// </summary>
    public static bool GetBool(string key, bool defaultValue = false, bool logResult = false) =>
        ConvertIntToBool(GetInt(key, ConvertBoolToInt(defaultValue), logResult));

    /// <summary>
    /// A missing key and an empty text both give the default. The log then shows an empty value,
    /// not the default.
    /// </summary>
    public static DateTimeOffset GetTimeOffset(string key, DateTimeOffset defaultValue, bool logResult = false) =>
        GetString(key, "", logResult) is { Length: > 0 } text ? text.ToUtcDateTime() : defaultValue;

    public static bool HasKey(string key, bool logResult = false)
    {
        if (logResult) Tell($"CrossPromotion: HasKey (key = '{key}') in local prefs: {LocalPrefs.HasKey(key)}");
        return LocalPrefs.HasKey(key);
    }

    public static void DeleteKey(string key, bool logResult = false)
    {
        if (logResult) Tell($"CrossPromotion: DeleteKey (key = '{key}') in local prefs");
        LocalPrefs.DeleteKey(key);
    }

    public static void TriggerSaveToFile() => LocalPrefs.Save();
    public static int ConvertBoolToInt(bool value) => value ? 1 : 0;
    public static bool ConvertIntToBool(int value) => value == 1;

    private static T Got<T>(string key, T value, bool logResult)
    {
        // The value may be the caller's default, so this line does not prove that the key exists.
        if (logResult) Tell($"LocalPrefs: Get {typeof(T).Name} key = '{key}', value = '{value}'");
        return value;
    }

    private static void TellSaved<T>(string key, T value) =>
        Tell($"LocalPrefs: Save {typeof(T).Name} to key = '{key}', value = '{value}'");

    private static void Tell(string text) => EngineConsole.Log($"{text} at {Time.Seconds}");
}
