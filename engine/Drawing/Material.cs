using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>A shader with values. When the shader is replaced, the material keeps even values that the new shader does not have.</summary>
public sealed class Material : EngineObject
{
    private static readonly int ColorId = Shader.PropertyId("_Color"), MainTexId = Shader.PropertyId("_MainTex");

    private readonly List<string> keywords = [];
    private Dictionary<string, string>? tags;

    /// <summary>The copies that pictures show. The table keeps no texture in memory.</summary>
    private ConditionalWeakTable<Texture, Material>? copies;
    private Shader shader;
    private int queue = -1;

    public Material(Shader shader)
    {
        this.shader = shader;
        Name = shader.Name;
    }

    public Material(string shaderName)
        : this(Shader.Find(shaderName) ?? throw new ArgumentException($"There is no shader \"{shaderName}\"")) { }

    public Material(Material source)
    {
        shader = source.shader;
        Name = source.Name;
        queue = source.queue;
        keywords.AddRange(source.keywords);
        if (source.tags != null) tags = new(source.tags);
        Values.Add(source.Values);
    }

    internal MaterialValues Values { get; } = new();

    /// <summary>The number grows when shader or keywords change.</summary>
    internal int KindVersion { get; private set; }

    /// <summary>The values in the order in which the shader reads them.</summary>
    internal PackedValues? Packed;

    /// <summary>The values in the order in which a camera's replacement shader reads them.</summary>
    internal PackedValues? PackedForReplacement;

    /// <summary>Setting null has no effect.</summary>
    public Shader Shader
    {
        get => shader;
        set
        {
            if (value == null || value == shader) return;
            var hasColor = Values.TryGet(shader.Resolve(ColorId), out Vector4 color);
            shader = value;
            // The main colour has another name in some shaders. SetVector stores the colour under the name that the new shader uses.
            if (hasColor) SetVector(ColorId, color);
            KindVersion++;
        }
    }

    /// <summary>The shader's value "_Color".</summary>
    public Color Color { get => GetColor(ColorId); set => SetColor(ColorId, value); }

    /// <summary>The shader's texture "_MainTex".</summary>
    public Texture? MainTexture { get => GetTexture(MainTexId); set => SetTexture(MainTexId, value); }
    public Vector2 MainTextureOffset { get => GetTextureOffset("_MainTex"); set => SetTextureOffset("_MainTex", value); }
    public Vector2 MainTextureScale { get => GetTextureScale("_MainTex"); set => SetTextureScale("_MainTex", value); }

    /// <summary>
    /// Among renderers with the same sorting order, materials with a lower queue are drawn first. Those with a queue of 5000 or more are
    /// drawn after all others. −1 means the queue of the shader.
    /// </summary>
    public int Queue { get => queue; set => queue = Math.Max(-1, value); }
    internal int DrawQueue => queue < 0 ? shader.Queue : queue;

    /// <summary>Cameras draw a layered material in two passes, see <see cref="ShaderRow.LayeredBy"/>.</summary>
    internal bool IsLayered
    {
        get
        {
            foreach (var keyword in shader.Row.LayeredBy)
                if (keywords.Contains(keyword)) return true;
            return false;
        }
    }

    /// <summary>Returns true when the shader has the property, even if no value is set.</summary>
    public bool Has(string name) => Has(Shader.PropertyId(name));
    public bool Has(int id) => shader.Declares(shader.Resolve(id));

    public float GetFloat(string name) => GetVector(name).x;
    public float GetFloat(int id) => GetVector(id).x;
    public int GetInt(string name) => (int)GetFloat(name);
    public int GetInt(int id) => (int)GetFloat(id);
    public Color GetColor(string name) => GetVector(name);
    public Color GetColor(int id) => GetVector(id);
    public Vector4 GetVector(string name) => GetVector(Shader.PropertyId(name));
    public Vector4 GetVector(int id)
    {
        var resolved = shader.Resolve(id);
        return Values.TryGet(resolved, out Vector4 v) ? v : shader.DefaultOf(resolved);
    }

    public Texture? GetTexture(string name) => GetTexture(Shader.PropertyId(name));

    /// <summary>Unlike numbers and colours, a texture has the same name in every shader, so its id is used as it is.</summary>
    public Texture? GetTexture(int id) => Values.GetTexture(id);

    public void SetFloat(string name, float value) => SetFloat(Shader.PropertyId(name), value);
    public void SetFloat(int id, float value) => SetVector(id, new(value, 0, 0, 0));
    public void SetInt(string name, int value) => SetFloat(name, value);
    public void SetInt(int id, int value) => SetFloat(id, value);
    public void SetColor(string name, Color value) => SetVector(Shader.PropertyId(name), value);
    public void SetColor(int id, Color value) => SetVector(id, value);
    public void SetVector(string name, Vector4 value) => SetVector(Shader.PropertyId(name), value);
    public void SetVector(int id, Vector4 value) => Values.SetVector(shader.Resolve(id), value);
    public void SetTexture(string name, Texture? value) => Values.SetTexture(name, value);
    public void SetTexture(int id, Texture? value) => Values.SetTexture(id, value);

    public Vector2 GetTextureScale(string name)
    {
        var placement = GetPlacement(name);
        return new(placement.x, placement.y);
    }

    public Vector2 GetTextureOffset(string name)
    {
        var placement = GetPlacement(name);
        return new(placement.z, placement.w);
    }

    public void SetTextureScale(string name, Vector2 scale) =>
        SetPlacement(name, GetPlacement(name) with { x = scale.x, y = scale.y });

    public void SetTextureOffset(string name, Vector2 offset) =>
        SetPlacement(name, GetPlacement(name) with { z = offset.x, w = offset.y });

    public IReadOnlyList<string> Keywords => keywords;
    public bool IsKeywordEnabled(string keyword) => keywords.Contains(keyword);

    public void EnableKeyword(string keyword)
    {
        if (keywords.Contains(keyword)) return;
        keywords.Add(keyword);
        KindVersion++;
    }

    public void DisableKeyword(string keyword)
    {
        if (keywords.Remove(keyword)) KindVersion++;
    }

    public void SetKeyword(string keyword, bool on)
    {
        if (on) EnableKeyword(keyword);
        else DisableKeyword(keyword);
    }

    public string GetTag(string name, string otherwise = "") => tags?.GetValueOrDefault(name) ?? otherwise;
    public void SetTag(string name, string value)
    {
        tags ??= [];
        tags[name] = value;
    }

    /// <summary>Gives every number, colour and texture back to the shader's default.</summary>
    public void ClearValues() => Values.Clear();

    /// <summary>
    /// Copies the numbers, colours and textures that were set on another material, but not its shader, keywords and queue.
    /// </summary>
    public void CopyValuesFrom(Material other) => Values.Add(other.Values);

    /// <summary>
    /// This material and the copies that pictures show of it because it has no texture. To change a material on all objects that use it,
    /// change all of these.
    /// </summary>
    public IEnumerable<Material> WithCopies => [this, .. copies?.Select(static pair => pair.Value) ?? []];

    /// <summary>Returns a copy that shows the texture. All pictures with this texture share the copy.</summary>
    internal Material CopyFor(Texture texture)
    {
        var known = LazyInitializer.EnsureInitialized(ref copies);
        return known.GetValue(texture, shown => new(this) { MainTexture = shown });
    }

    /// <summary>Returns the scale of a texture in x and y, and its offset in z and w.</summary>
    private Vector4 GetPlacement(string texture) =>
        Values.TryGet(Shader.PropertyId(texture + "_ST"), out Vector4 v) ? v : new(1, 1, 0, 0);

    private void SetPlacement(string texture, Vector4 value) => Values.SetVector(texture + "_ST", value);
}
