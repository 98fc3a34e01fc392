using System.Text;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>The format of all preference files: Base64 of a JSON record in UTF-8.</summary>
public static class PrefsFile
{
    /// <summary>Throws when the file is damaged in any way.</summary>
    public static TRecord Read<TRecord>(string path) where TRecord : StringDictionaryData, new()
    {
        var record = new TRecord();
        var json = Encoding.UTF8.GetString(Convert.FromBase64String(Folders.ReadText(path)));
        return record.LoadFromString(json) ? record : throw new InvalidDataException($"{path} holds no preferences.");
    }

    /// <summary>If the game crashes meanwhile, the old file stays whole.</summary>
    public static void Write(string path, StringDictionaryData record) =>
        Folders.Replace(path, Convert.ToBase64String(Encoding.UTF8.GetBytes(record.SaveToString())));
}
