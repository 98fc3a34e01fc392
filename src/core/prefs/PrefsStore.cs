using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Texts by key, kept in one file of a folder. What earlier versions stored under other names is taken over once.
/// A file that cannot be read is set aside, never overwritten.
/// </summary>
public sealed class PrefsStore
{
    private readonly string localUri;
    private readonly Entries entries;
    private bool unchanged = true;
    private bool damaged;

    /// <summary>The first file is the one that is written; the older ones, most recent first, are never touched.</summary>
    public PrefsStore(string file, params IEnumerable<string> olderFiles)
    {
        localUri = file;
        var stored = Read(file);
        entries = stored ?? new Entries();
        damaged = stored == null && File.Exists(file) && !SetAside();
        if (entries.olderFilesMerged)
            return;
        foreach (var (key, value) in olderFiles.SelectMany(older => Read(older)?.data ?? []))
            entries.data.TryAdd(key, value);
    }

    public ICollection<string> Keys => entries.data.Keys;

    public string? Get(string key) => entries.data.GetValueOrDefault(key);

    public void Set(string key, string value)
    {
        if (key == "" || unchanged && Get(key) == value)
            return;
        entries.data[key] = value;
        unchanged = false;
    }

    /// <summary>The next save writes, whatever the entries are.</summary>
    public void MarkChanged() => unchanged = false;

    public void Delete(string key) => unchanged &= !entries.data.Remove(key);

    public void Clear()
    {
        entries.data.Clear();
        unchanged = false;
    }

    /// <summary>Writes the file when something changed; false when that fails, and the next call tries again.</summary>
    public bool Save()
    {
        if (unchanged)
            return true;
        if (damaged && !SetAside())
            return false;
        damaged = false;
        // Deleted keys must not come back from the older files.
        entries.olderFilesMerged = true;
        try
        {
            PrefsFile.Write(localUri, entries);
            return unchanged = true;
        }
        catch (Exception)
        {
            return false;
        }
    }

    private static Entries? Read(string path)
    {
        if (!File.Exists(path))
            return null;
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

    /// <summary>Someone may still rescue what is in the file.</summary>
    private bool SetAside()
    {
        try
        {
            File.Move(localUri, $"{localUri}.damaged-{Time.UtcNow:yyyyMMddHHmmssfff}");
            return true;
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
            return false;
        }
    }

    private sealed class Entries : StringDictionaryData
    {
        public bool olderFilesMerged;
    }
}
