using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Small values that survive restarts. Changes are saved by themselves within a second. Only the main thread may use them.
/// </summary>
public static class LocalPrefs
{
    private const string SaveFileName = "vnlocalprefs";
    private const string ToolKitSaveFileName = "kelvo.toolkit.preferences.local.localprefs";
    private const string LegacyFileName = "kelvo.legacy.localprefs.localprefs";

    private static PrefsStore? store;

    static LocalPrefs() => Statics.OnReset(() => store = null);

    // Earlier versions also wrote files whose names end in a blank.
    private static PrefsStore Store => store ??= new PrefsStore(
        PathOf(SaveFileName), PathOf(SaveFileName) + " ",
        PathOf(LegacyFileName), PathOf(LegacyFileName) + " ",
        PathOf(ToolKitSaveFileName), PathOf(ToolKitSaveFileName) + " ");

    public static string? GetBy(string key) => Store.Get(key);

    /// <summary>An empty key is ignored.</summary>
    public static void SetBy(string key, string value) => Store.Set(key, value);

    /// <summary>The result is false, and the value untouched, when there is no whole number.</summary>
    public static bool GetInt(string key, ref int value) => Store.GetInt(key, ref value);

    public static int GetInt(string key, int defaultValue = 0)
    {
        var value = defaultValue;
        GetInt(key, ref value);
        return value;
    }

    public static void SetInt(string key, int value) => SetBy(key, PrefsStore.Text(value));

    /// <summary>The result is false, and the value untouched, when there is no number.</summary>
    public static bool GetFloat(string key, ref float value) => Store.GetFloat(key, ref value);

    public static float GetFloat(string key, float defaultValue = 0)
    {
        var value = defaultValue;
        GetFloat(key, ref value);
        return value;
    }

    public static void SetFloat(string key, float value) => SetBy(key, PrefsStore.Text(value));

    /// <summary>The result is false, and the value untouched, when nothing is stored or the text does not convert.</summary>
    public static bool GetValue<T>(string key, ref T value) => Store.GetValue(key, ref value);

    /// <summary>The file is saved afterwards even when the value is the same as before.</summary>
    public static void SetValue<T>(string key, T value) => Store.SetValue(key, value);

    public static bool HasKey(string key) => GetBy(key) != null;

    public static string[] Keys() => [.. Store.Keys];

    public static void DeleteKey(string key) => Store.Delete(key);

    /// <summary>
    /// Writes the file when something changed. The result is false when that fails, and the next call tries again. The flag means nothing
    /// here: nobody copies the file elsewhere.
    /// </summary>
    public static bool Save(bool noBackupFlag = false) => Store.Save();

    /// <summary>Empties the file for good.</summary>
    public static void Reset()
    {
        Store.Clear();
        Store.Save();
    }

    private static string PathOf(string name) => $"{Folders.Persistent}/{name}.bytes";
}
