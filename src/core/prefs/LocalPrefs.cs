using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Small values that survive restarts. Changes are saved automatically within a second. Only the main thread may use this class.
/// </summary>
public static class LocalPrefs
{
    private const string SaveFileName = "vnlocalprefs";
    private const string ToolKitSaveFileName = "kelvo.toolkit.preferences.local.localprefs";
    private const string LegacyFileName = "kelvo.legacy.localprefs.localprefs";

    private static PrefsStore? store;

    static LocalPrefs() => Statics.OnReset(() => store = null);

    // The names of some older files end in a blank.
    private static PrefsStore Store => store ??= new PrefsStore(
        file: PathOf(SaveFileName),
        olderFiles:
        [
            PathOf(SaveFileName) + " ",
            PathOf(LegacyFileName), PathOf(LegacyFileName) + " ",
            PathOf(ToolKitSaveFileName), PathOf(ToolKitSaveFileName) + " ",
        ]);

    public static string? GetBy(string key) => Store.Get(key);

    /// <summary>An empty key is ignored.</summary>
    public static void SetBy(string key, string value) => Store.Set(key, value);

    /// <summary>When no whole number is stored, the result is false and the value stays as it is.</summary>
    public static bool GetInt(string key, ref int value) => Store.GetInt(key, ref value);

    public static int GetInt(string key, int defaultValue = 0)
    {
        var value = defaultValue;
        GetInt(key, ref value);
        return value;
    }

    public static void SetInt(string key, int value) => SetBy(key, PrefsStore.Text(value));

    /// <summary>When no number is stored, the result is false and the value stays as it is.</summary>
    public static bool GetFloat(string key, ref float value) => Store.GetFloat(key, ref value);

    public static float GetFloat(string key, float defaultValue = 0)
    {
        var value = defaultValue;
        GetFloat(key, ref value);
        return value;
    }

    public static void SetFloat(string key, float value) => SetBy(key, PrefsStore.Text(value));

    /// <summary>When nothing is stored, or the stored text can't be converted, the result is false and the value stays as it is.</summary>
    public static bool GetValue<T>(string key, ref T value) => Store.GetValue(key, ref value);

    public static void SetValue<T>(string key, T value) => Store.SetValue(key, value);

    public static bool HasKey(string key) => GetBy(key) != null;

    public static string[] Keys() => [.. Store.Keys];

    public static void DeleteKey(string key) => Store.Delete(key);

    /// <summary>
    /// Writes the file when something changed. When writing fails, the result is false and the next call tries again. The flag has no
    /// effect.
    /// </summary>
    public static bool Save(bool noBackupFlag = false) => Store.Save();

    /// <summary>Deletes all values, also in the file.</summary>
    public static void Reset()
    {
        Store.Clear();
        Store.Save();
    }

    private static string PathOf(string name) => $"{Folders.Persistent}/{name}.bytes";
}
