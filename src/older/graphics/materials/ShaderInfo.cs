using System.Collections;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// The typed properties of one shader. They are read from the shader itself, unless a file in <see cref="ResourcesPath"/> describes them.
/// Only such a file can describe ranges, toggles and options.
/// </summary>
public sealed partial class ShaderInfo : DataAsset, IEnumerable<ShaderInfo.Property>
{
    public const string ResourcesPath = "ShaderInfos/";

    private static Dictionary<string, ShaderInfo>? infos;

    [Authored] private string shader_name = "";
    [Authored] private PropertyInfo[]? prop_infos;
    private List<Property>? properties;

    static ShaderInfo() => Statics.OnReset(() => infos = null);

    public enum ValueType { Float, Int, Vector, Color, Matrix, Texture }

    public enum Context
    {
        Float, Int, Toggle, Enum, KeywordEnum, Range, PowerSlider, Vector, Color, Tex2D, Tex3D, TexCube, TexRect, TexAny, TexUnknown,
    }

    [Flags]
    public new enum Flags { None = 0, Hidden = 1, PerRenderer = 2, NoScaleOffset = 4, NormalMap = 8, HDR = 16, Gamma = 32 }

    /// <summary>Always null, because the descriptions never change while the game runs.</summary>
    public static string? LastUpdated => null;
    public static int Count => Infos.Count;

    public string ShaderName => shader_name;
    public Shader? shader => Shader.Find(shader_name);

    private static Dictionary<string, ShaderInfo> Infos => infos ??= Load();

    /// <summary>Finds a property by name. When several properties have this name, the last is returned.</summary>
    public Property? this[string name] => this[Shader.PropertyId(name)];
    public Property? this[int id] => Parsed().FindLast(property => property.id == id);

    public static implicit operator ShaderInfo?(Shader? shader) => shader == null ? null : Find(shader.Name);
    public static explicit operator Shader?(ShaderInfo? info) => info?.shader;

    public static ShaderInfo? Find(string name) => Infos.GetValueOrDefault(name);
    public static IEnumerable<ShaderInfo> All() => Infos.Values;
    public static void Refresh() => infos = Load();

    public IEnumerator<Property> GetEnumerator() => Parsed().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private static Dictionary<string, ShaderInfo> Load()
    {
        var loaded = Shader.AllNames.ToDictionary(name => name, name => new ShaderInfo
        {
            shader_name = name,
            prop_infos = [.. Shader.Find(name)!.Properties.Select(property => Describe(property.Name, property.Default))],
        });
        foreach (var authored in Assets.LoadAll<ShaderInfo>(ResourcesPath))
            // A description is of no use when its shader does not exist.
            if (authored.shader) loaded[authored.shader_name] = authored;
        return loaded;
    }

    /// <param name="name">The name of the property in the shader.</param>
    /// <param name="value">The default, which is one number or several with commas. It is null for a texture.</param>
    private static PropertyInfo Describe(string name, string? value)
    {
        var (type, context) = value switch
        {
            null => (ValueType.Texture, Context.Tex2D),
            _ when !value.Contains(',') => (ValueType.Float, Context.Float),
            _ when name.Contains("Color") => (ValueType.Color, Context.Color),
            _ => (ValueType.Vector, Context.Vector),
        };
        return new() { name = name, description = name, value = value ?? "white", valueType = type, context = context };
    }

    private List<Property> Parsed()
    {
        properties ??= [.. (prop_infos ?? []).Select(Property.Of)];
        // Once the properties exist, nothing reads the descriptions any more.
        prop_infos = null;
        return properties;
    }

    public sealed class PropertyInfo
    {
        public string name = "", description = "";

        /// <summary>The default.</summary>
        public string value = "";

        /// <summary>The "min,max,power" of a range, the keyword of a toggle, or the options of an enumeration.</summary>
        public string meta = "";
        public ValueType valueType;
        public Context context;
        public Flags flags;
    }
}

/// <summary>
/// Reads and writes the toggles and options of a material by property name or id. Reading any other property gives false, −1 or null.
/// </summary>
public static class ShaderInfo_MaterialExtensions
{
    public static bool GetBool(this Material material, string name) => material.GetBool(Shader.PropertyId(name));
    public static bool GetBool(this Material material, int id) => Toggle(material, id)?.Get(material) ?? false;
    public static void SetBool(this Material material, string name, bool value) => material.SetBool(Shader.PropertyId(name), value);
    public static void SetBool(this Material material, int id, bool value) => Toggle(material, id)?.Set(material, value);
    public static int GetEnum(this Material material, string name) => material.GetEnum(Shader.PropertyId(name));
    public static int GetEnum(this Material material, int id) => Options(material, id)?.Get(material) ?? -1;
    public static void SetEnum(this Material material, string name, int value) => material.SetEnum(Shader.PropertyId(name), value);
    public static void SetEnum(this Material material, int id, int value) => Options(material, id)?.Set(material, value);
    public static string? GetEnumName(this Material material, string name) => material.GetEnumName(Shader.PropertyId(name));
    public static string? GetEnumName(this Material material, int id) => Options(material, id)?.GetName(material);
    public static void SetEnumName(this Material material, string name, string value) =>
        material.SetEnumName(Shader.PropertyId(name), value);
    public static void SetEnumName(this Material material, int id, string value) => Options(material, id)?.SetName(material, value);

    private static ShaderInfo.BoolProperty? Toggle(Material m, int id) => ShaderInfo.Find(m.Shader.Name)?[id] as ShaderInfo.BoolProperty;
    private static ShaderInfo.EnumProperty? Options(Material m, int id) => ShaderInfo.Find(m.Shader.Name)?[id] as ShaderInfo.EnumProperty;
}
