namespace Kelvo.Engine;

/// <summary>A text as it stands in its file.</summary>
public sealed class TextAsset(string text) : EngineObject
{
    public string Text => text;
}

/// <summary>A file's bytes as they are.</summary>
public sealed class BytesAsset(byte[] bytes) : EngineObject
{
    public byte[] Bytes => bytes;
}
