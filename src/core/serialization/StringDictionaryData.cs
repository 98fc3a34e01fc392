using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Texts by key, stored as the parallel arrays "_rawKey" and "_rawVal".</summary>
public class StringDictionaryData : BaseJSONData<StringDictionaryData>
{
    [Authored] private string[]? _rawKey;
    [Authored] private string[]? _rawVal;

    [NotCopied] public Dictionary<string, string> data = new(StringComparer.Ordinal);

    // The inherited methods CreateFromFile and CreateFromString would read the arrays, but leave data empty.

    /// <summary>The result is null when the file cannot be read.</summary>
    public static new StringDictionaryData? CreateFromFile(string uriFile)
    {
        var record = new StringDictionaryData();
        return record.LoadFromFile(uriFile) ? record : null;
    }

    /// <summary>
    /// The result is empty when the text is no JSON. Throws for the same texts as <see cref="LoadFromString"/>.
    /// </summary>
    public static new StringDictionaryData CreateFromString(string jsonString)
    {
        var record = new StringDictionaryData();
        record.LoadFromString(jsonString);
        return record;
    }

    public override string SaveToString()
    {
        _rawKey = [.. data.Keys];
        _rawVal = [.. data.Values];
        try
        {
            return base.SaveToString();
        }
        finally
        {
            _rawKey = null;
            _rawVal = null;
        }
    }

    public override bool LoadFromFile(string uriFile)
    {
        // The inherited method gives the text of the file to LoadFromString, which replaces the entries. If the file cannot be read, the
        // old entries are removed too.
        data.Clear();
        return base.LoadFromFile(uriFile);
    }

    /// <summary>
    /// Replaces all entries. Returns false when the text is no JSON. Throws when the text has no "_rawKey" or no "_rawVal". Also throws
    /// when a key has no value or comes a second time; the entries read so far are then kept. Values without a key are ignored.
    /// </summary>
    public override bool LoadFromString(string jsonString)
    {
        data.Clear();
        try
        {
            if (!base.LoadFromString(jsonString)) return false;
            if (_rawKey == null || _rawVal == null) throw new InvalidDataException("The text holds no keys or no values.");
            for (var i = 0; i < _rawKey.Length; i++) data.Add(_rawKey[i], _rawVal[i]);
            return true;
        }
        finally
        {
            _rawKey = null;
            _rawVal = null;
        }
    }
}
