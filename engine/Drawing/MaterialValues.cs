namespace Kelvo.Engine;

/// <summary>Stores numbers, colours and textures by shader property. Materials have such values, and so may a single renderer.</summary>
public sealed class MaterialValues
{
    // Materials have only a few values, so each array is simply searched from its start.
    private (int id, Vector4 value)[] numbers = [];
    private (int id, Texture? value)[] textures = [];
    private int numberCount, textureCount;

    /// <summary>The number grows with every change.</summary>
    internal int Version { get; private set; }

    internal ReadOnlySpan<(int id, Texture? value)> Textures => textures.AsSpan(0, textureCount);

    public bool IsEmpty => numberCount + textureCount == 0;

    public void SetFloat(string name, float value) => SetVector(Shader.PropertyId(name), new(value, 0, 0, 0));
    public void SetFloat(int id, float value) => SetVector(id, new(value, 0, 0, 0));
    public void SetInt(string name, int value) => SetFloat(name, value);
    public void SetInt(int id, int value) => SetFloat(id, value);
    public void SetColor(string name, Color value) => SetVector(Shader.PropertyId(name), value);
    public void SetColor(int id, Color value) => SetVector(id, value);
    public void SetVector(string name, Vector4 value) => SetVector(Shader.PropertyId(name), value);
    public void SetTexture(string name, Texture? value) => SetTexture(Shader.PropertyId(name), value);

    public float GetFloat(string name) => GetFloat(Shader.PropertyId(name));
    public float GetFloat(int id) => TryGet(id, out Vector4 v) ? v.x : 0;
    public Vector4 GetVector(string name) => GetVector(Shader.PropertyId(name));
    public Vector4 GetVector(int id) => TryGet(id, out Vector4 v) ? v : default;
    public Color GetColor(string name) => GetVector(name);
    public Color GetColor(int id) => GetVector(id);
    public Texture? GetTexture(string name) => GetTexture(Shader.PropertyId(name));
    public Texture? GetTexture(int id) => TryGet(id, out Texture? t) ? t : null;

    public bool Has(int id) => TryGet(id, out Vector4 _) || TryGet(id, out Texture? _);

    public void SetVector(int id, Vector4 value)
    {
        for (var i = 0; i < numberCount; i++)
        {
            if (numbers[i].id != id) continue;
            if (numbers[i].value.Equals(value)) return;
            numbers[i].value = value;
            Version++;
            return;
        }
        if (numberCount == numbers.Length) Array.Resize(ref numbers, Math.Max(4, numberCount * 2));
        numbers[numberCount++] = (id, value);
        Version++;
    }

    public void SetTexture(int id, Texture? value)
    {
        for (var i = 0; i < textureCount; i++)
        {
            if (textures[i].id != id) continue;
            if (ReferenceEquals(textures[i].value, value)) return;
            textures[i].value = value;
            Version++;
            return;
        }
        if (textureCount == textures.Length) Array.Resize(ref textures, Math.Max(2, textureCount * 2));
        textures[textureCount++] = (id, value);
        Version++;
    }

    public void Clear()
    {
        if (IsEmpty) return;
        // A texture that stayed in the array could not be freed. Old numbers do no harm.
        Array.Clear(textures);
        numberCount = 0;
        textureCount = 0;
        Version++;
    }

    /// <summary>Copies all values of the other set into this one. Properties that only this set has stay.</summary>
    public void Add(MaterialValues other)
    {
        for (var i = 0; i < other.numberCount; i++) SetVector(other.numbers[i].id, other.numbers[i].value);
        for (var i = 0; i < other.textureCount; i++) SetTexture(other.textures[i].id, other.textures[i].value);
    }

    internal bool TryGet(int id, out Vector4 value)
    {
        for (var i = 0; i < numberCount; i++)
        {
            if (numbers[i].id != id) continue;
            value = numbers[i].value;
            return true;
        }
        value = default;
        return false;
    }

    /// <summary>Returns false for a texture that is null or destroyed.</summary>
    internal bool TryGet(int id, out Texture? value)
    {
        value = null;
        for (var i = 0; i < textureCount; i++)
            if (textures[i].id == id) value = textures[i].value;
        return value is { Alive: true };
    }
}
