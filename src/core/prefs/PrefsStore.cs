using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Keeps texts by key in one file. When the file cannot be read, it is renamed and never overwritten. Texts from the files of earlier
/// versions are taken over once.
/// </summary>
public sealed class PrefsStore
{
    private static readonly ILog log = LogFactory.CreateFor<PrefsStore>();

    private readonly string localUri;
    private readonly Entries entries;
    private readonly AutoSave saver;

    /// <summary>
    /// True while a damaged file is in the way, because it could not be renamed. Nothing is saved then, because that would overwrite the
    /// file. Each attempt to save first tries to rename the file again.
    /// </summary>
    private bool isBlocked;

    /// <summary>Texts that the file lacks are taken from the older files. The most recent of the older files comes first.</summary>
    public PrefsStore(string file, params IEnumerable<string> olderFiles)
    {
        localUri = file;
        saver = new(Snapshot);
        var stored = Read(file);
        entries = stored ?? new Entries();
        WasReadable = stored != null || !File.Exists(file);
        isBlocked = !WasReadable && !Folders.SetAside(file);
        if (entries.olderFilesMerged) return;
        foreach (var (key, value) in olderFiles.SelectMany(older => Read(older)?.data ?? []))
            entries.data.TryAdd(key, value);
    }

    public ICollection<string> Keys => entries.data.Keys;

    /// <summary>False when the file was damaged. A missing file counts as readable.</summary>
    public bool WasReadable { get; }

    /// <summary>Is called with the stored text when <see cref="GetValue"/> cannot convert it.</summary>
    public Action<string> InvalidCast { get; init; } = text => log.Error("Invalid cast GetValue " + text);

    public string? Get(string? key) => key == null ? null : entries.data.GetValueOrDefault(key);

    /// <summary>Adds an empty text for a missing key, but does not save the file for it.</summary>
    public string GetOrAdd(string key)
    {
        entries.data.TryAdd(key, "");
        return entries.data[key];
    }

    /// <summary>An empty key is ignored.</summary>
    public void Set(string key, string value)
    {
        if (key == "" || Get(key) == value) return;
        entries.data[key] = value;
        saver.Changed();
    }

    /// <summary>When no whole number is stored, the result is false and the value stays as it is.</summary>
    public bool GetInt(string key, ref int value)
    {
        if (!int.TryParse(Get(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var stored)) return false;
        value = stored;
        return true;
    }

    /// <summary>When no number is stored, the result is false and the value stays as it is.</summary>
    public bool GetFloat(string key, ref float value)
    {
        if (!float.TryParse(Get(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var stored)) return false;
        value = stored;
        return true;
    }

    /// <summary>When nothing is stored, or a text that can't be converted, the result is false and the value stays as it is.</summary>
    public bool GetValue<T>(string key, ref T value)
    {
        if (Get(key) is not { } text) return false;
        try
        {
            value = (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture);
            return true;
        }
        catch (Exception e) when (e is FormatException or InvalidCastException or OverflowException)
        {
            InvalidCast(text);
            return false;
        }
    }

    /// <summary>Unlike <see cref="Set"/>, this also saves the file when the value is the same as before, for old code.</summary>
    public void SetValue<T>(string key, T value)
    {
        saver.Changed();
        Set(key, Text(value));
    }

    /// <summary>Converts a value to the text that is stored. The text is the same in every culture.</summary>
    public static string Text<T>(T value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    public void Delete(string? key)
    {
        if (key != null && entries.data.Remove(key)) saver.Changed();
    }

    public void Clear()
    {
        entries.data.Clear();
        saver.Changed();
    }

    /// <summary>Writes the file and returns whether that worked. Changes are also saved without this call, within a second.</summary>
    public bool Save() => saver.Now();

    /// <summary>Copies the entries and returns an action that writes the copy. Any thread may run the action.</summary>
    private Action Snapshot()
    {
        // AutoSave tries again later when the returned action throws an exception.
        if (isBlocked && !Folders.SetAside(localUri)) return () => throw new IOException($"{localUri} is damaged and in the way.");
        isBlocked = false;
        // The flag olderFilesMerged keeps the constructor from reading deleted keys out of the older files again.
        var copy = new Entries { data = new(entries.data, StringComparer.Ordinal), olderFilesMerged = true };
        return () => PrefsFile.Write(localUri, copy);
    }

    private static Entries? Read(string path)
    {
        if (!File.Exists(path)) return null;
        try
        {
            return PrefsFile.Read<Entries>(path);
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
            return null;
        }
    }

    private sealed class Entries : StringDictionaryData
    {
        public bool olderFilesMerged;
    }
}
