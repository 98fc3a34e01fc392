using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Moves materials between the variants of the "KelvoUber" shaders. When the wanted variant does not exist, the material keeps its shader.
/// </summary>
public static class UberShader
{
    /// <summary>
    /// Labels for the four parts of a variant's name, in the order of <see cref="Info"/>. The question marks have no meaning.
    /// </summary>
    public static readonly string[] uber_prop_names = ["?Shader", "?RGB+A", "?Color", "?Vertex"];

    private static string[]? names;

    /// <summary>The base names of all variants, sorted.</summary>
    public static string[] Names
    {
        get
        {
            if (names != null) return names;
            var found = ShaderInfo.All().Select(shader => ((Info)shader.ShaderName).Name).OfType<string>();
            names = [.. found.Where(name => name != "").Distinct().Order()];
            return names;
        }
    }

    /// <summary>
    /// Gives a material the variant with another base name. If the material has no variant yet, its properties decide which switches are
    /// on.
    /// </summary>
    public static void Set(Material? material, string? name)
    {
        if (material)
            Set(material, name, material.Has("_MainTex_Alpha"), material.Has("_Color"), material.Shader.Name.Contains("Particle"));
    }

    /// <summary>
    /// Gives a material the variant with another base name. The given switches count only for a material that has no variant yet.
    /// </summary>
    public static void Set(Material? material, string? name, bool alpha, bool color, bool vertex)
    {
        if (!material) return;
        // The name of the shader is taken apart here. The result counts as false if the shader is no variant.
        Info present = material.Shader;
        if (present.Name == name) return;
        var variant = present ? present with { Name = name } : new(name, alpha, color, vertex);
        Switch(material, variant);
    }

    public static void UseSeparateAlpha(Material? material, bool value) => Change(material, info => info with { UseSeparateAlpha = value });
    public static void UseConstantColor(Material? material, bool value) => Change(material, info => info with { UseConstantColor = value });
    public static void UseVertexColor(Material? material, bool value) => Change(material, info => info with { UseVertexColor = value });

    /// <summary>Returns the weights of red, green and blue. In addition, a w of −1 marks Lightness, and a w of 1 marks Perceived.</summary>
    public static Vector4 GrayscaleModeToVector4(GrayscaleMode mode) => mode switch
    {
        GrayscaleMode.Lightness => new(1, 1, 1, -1),
        GrayscaleMode.Luminosity => new(0.21f, 0.72f, 0.07f, 0),
        GrayscaleMode.Average => new(1 / 3f, 1 / 3f, 1 / 3f, 0),

        // ColorExt multiplies the squared colours by 0.241, 0.691 and 0.068. These are the square roots of those weights.
        GrayscaleMode.Perceived => new(0.490918f, 0.831264f, 0.260768f, 1),
        GrayscaleMode.W3C => new(0.299f, 0.587f, 0.114f, 0),
        _ => default,
    };

    /// <summary>Finds the mode by its w. When w is 0, the weights decide.</summary>
    public static GrayscaleMode Vector4ToGrayscaleMode(Vector4 v) => v switch
    {
        { w: < 0 } => GrayscaleMode.Lightness,
        { w: > 0 } => GrayscaleMode.Perceived,
        { y: < 0.5f } => GrayscaleMode.Average,
        { z: < 0.1f } => GrayscaleMode.Luminosity,
        _ => GrayscaleMode.W3C,
    };

    private static void Change(Material? material, Func<Info, Info> change)
    {
        if (!material) return;
        Info present = material.Shader;
        if (present) Switch(material, change(present));
    }

    private static void Switch(Material material, Info variant)
    {
        if (variant.ShaderName is { } name && Shader.Find(name) is { } shader) material.Shader = shader;
        else EngineConsole.Warning($"There is no shader \"{variant.ShaderName}\"; {material.Name} keeps its own", material);
    }

    /// <summary>The parts of a shader's name. An info without a base name stands for a shader that is no variant.</summary>
    public record struct Info(string? Name, bool UseSeparateAlpha, bool UseConstantColor, bool UseVertexColor)
    {
        /// <summary>The whole name of the shader, such as "KelvoUber/RGBA/TC/Sprite". It is null without a base name.</summary>
        internal readonly string? ShaderName
        {
            get
            {
                if (string.IsNullOrEmpty(Name)) return null;
                var colors = "T" + (UseVertexColor ? "V" : "") + (UseConstantColor ? "C" : "");
                var channels = UseSeparateAlpha ? "RGB+A" : "RGBA";
                return $"KelvoUber/{channels}/{colors}/{Name}";
            }
        }

        public static implicit operator bool(Info info) => !string.IsNullOrEmpty(info.Name);
        public static implicit operator Shader?(Info info) => info.ShaderName is { } name ? Shader.Find(name) : null;

        public static implicit operator Info(string? name) => name?.Split('/', 4) switch
        {
            ["KelvoUber", "RGBA" or "RGB+A", "T" or "TC" or "TV" or "TVC", var kind] parts =>
                new(kind, parts[1] == "RGB+A", parts[2].Contains('C'), parts[2].Contains('V')),

            // "KelvoUber/RGB+A/X/Sprite" is no variant, but UseSeparateAlpha is true for it all the same.
            ["KelvoUber", "RGB+A", _, ..] => new(null, UseSeparateAlpha: true, UseConstantColor: false, UseVertexColor: false),
            _ => default(Info),
        };

        public static implicit operator Info(Shader? shader) => shader?.Name;

        public static implicit operator string?(Info info) => info.ShaderName;
    }
}

/// <summary>Passes the position, range and colour of its object's point light to all "KelvoUber" shaders.</summary>
public sealed class KelvoUberLight : Script
{
    private static readonly int PosSize = Shader.PropertyId("_LightPosSize"), Tint = Shader.PropertyId("_LightColor");

    private Light? light;

    protected override void OnStart() => light = GetComponent<Light>();

    protected override void OnLateUpdate()
    {
        if (light is not { Alive: true, Kind: LightKind.Point }) return;
        // The shader multiplies the squared distance by w, and at a product of 1 the light ends.
        Shader.Globals.SetVector(PosSize, (Vector4)Transform.Position with { w = 1 / (light.Range * light.Range) });
        Shader.Globals.SetVector(Tint, light.Color.WithAlpha(light.Intensity));
    }

    /// <summary>Nearly all pictures have such a shader, so without this the light would go on shining in all later scenes.</summary>
    protected override void OnDestroy() => Shader.Globals.SetVector(Tint, default);
}
