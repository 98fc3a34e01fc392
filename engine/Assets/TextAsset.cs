namespace Kelvo.Engine;

/// <summary>The text of a file.</summary>
public sealed class TextAsset(string text) : EngineObject
{
    public string Text => text;
}

/// <summary>The bytes of a file.</summary>
public sealed class BytesAsset(byte[] bytes) : EngineObject
{
    public byte[] Bytes => bytes;
}
