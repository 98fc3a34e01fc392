using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote.Legacy;

/// <summary>
/// The older preference file. Kelvo.ToolKit.Core.LocalPrefs still reads values from this file, so its name and format must not change.
/// </summary>
public sealed class LocalPrefs : SingletonComponent<LocalPrefs>
{
    private PrefsStore store = null!;

    // The name of the file really ends with a blank.
    private static string _localUri => $"{Folders.Persistent}/kelvo.legacy.localprefs.localprefs.bytes ";

    /// <summary>
    /// Reading a missing key adds an empty text for it. From then on, HasKey is true for the key. Old callers may depend on this. The file
    /// is not saved for it.
    /// </summary>
    public string? this[string? key]
    {
        get
        {
            if (string.IsNullOrEmpty(key)) return null;
            return store.GetOrAdd(key);
        }
        set => store.Set(key ?? "", value ?? "");
    }

    /// <summary>Returns false if the file is damaged. A damaged file is moved aside.</summary>
    public bool Load()
    {
        // Otherwise the old store would write its changes later, over those of the new one.
        store?.Save();
        store = new(_localUri) { InvalidCast = text => EngineConsole.Error("LocalPrefs invalid cast GetValue " + text) };
        return store.WasReadable;
    }

    /// <param name="noBackupFlag">Has no effect. Older callers still pass it.</param>
    public bool Save(bool noBackupFlag = false) => store.Save();

    public void Reset()
    {
        store.Clear();
        store.Save();
    }

    public bool GetInt(string key, ref int value) => store.GetInt(key, ref value);
    public void SetInt(string key, int value) => this[key] = PrefsStore.Text(value);
    public bool GetFloat(string key, ref float value) => store.GetFloat(key, ref value);
    public void SetFloat(string key, float value) => this[key] = PrefsStore.Text(value);
    public bool GetValue<T>(string key, ref T value) => store.GetValue(key, ref value);
    public void SetValue<T>(string key, T value) => store.SetValue(key, value);
    public bool HasKey(string key) => store.Get(key) != null;
    public string[] GetKeys() => [.. store.Keys];
    public void DeleteKey(string key) => store.Delete(key);

    protected override void OnWake() => Load();
}
