using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// The names of the "KelvoUber" shaders, and moving a material between them. A missing variant leaves the material alone.
/// </summary>
public static class UberShader
{
    public static readonly string[] uber_prop_names = ["?Shader", "?RGB+A", "?Color", "?Vertex"];

    private static string[]? names;

    /// <summary>The base names, sorted.</summary>
    public static string[] Names
    {
        get
        {
            if (names != null) return names;
            var found = ShaderInfo.All().Select(shader => ((Info)shader.ShaderName).Name).Where(name => !string.IsNullOrEmpty(name));
            names = [.. found.OfType<string>().Distinct().Order()];
            return names;
        }
    }

    /// <summary>A material that is on no variant yet gets the switches that fit its properties.</summary>
    public static void Set(Material? material, string? name)
    {
        if (material)
            Set(material, name, material.Has("_MainTex_Alpha"), material.Has("_Color"), material.Shader.Name.Contains("Particle"));
    }

    /// <summary>A material that is on a variant keeps its own switches.</summary>
    public static void Set(Material? material, string? name, bool alpha, bool color, bool vertex)
    {
        if (!material) return;
        Info present = material.Shader;
        if (present.Name == name) return;
        var variant = present ? present with { Name = name } : new(name, alpha, color, vertex);
        Switch(material, variant);
    }

    public static void UseSeparateAlpha(Material? material, bool value) => Change(material, info => info with { UseSeparateAlpha = value });
    public static void UseConstantColor(Material? material, bool value) => Change(material, info => info with { UseConstantColor = value });
    public static void UseVertexColor(Material? material, bool value) => Change(material, info => info with { UseVertexColor = value });

    /// <summary>The weights of red, green and blue. Two modes are marked by w.</summary>
    public static Vector4 GrayscaleModeToVector4(GrayscaleMode mode) => mode switch
    {
        GrayscaleMode.Lightness => new(1, 1, 1, -1),
        GrayscaleMode.Luminosity => new(0.21f, 0.72f, 0.07f, 0),
        GrayscaleMode.Average => new(1 / 3f, 1 / 3f, 1 / 3f, 0),
        GrayscaleMode.Perceived => new(0.490918f, 0.831264f, 0.260768f, 1),
        GrayscaleMode.W3C => new(0.299f, 0.587f, 0.114f, 0),
        _ => default,
    };

    /// <summary>Reads the mark, and without one tells the modes apart by their weights.</summary>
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
        if ((Shader?)variant is { } shader) material.Shader = shader;
        else EngineConsole.Warning($"There is no shader \"{(string?)variant}\"; {material.Name} keeps its own", material);
    }

    /// <summary>A shader's name taken apart. Without a base name it is no variant.</summary>
    public record struct Info(string? Name, bool UseSeparateAlpha, bool UseConstantColor, bool UseVertexColor)
    {
        public static implicit operator bool(Info info) => !string.IsNullOrEmpty(info.Name);
        public static implicit operator Info(Shader? shader) => shader?.Name;
        public static implicit operator Shader?(Info info) => (string?)info is { } name ? Shader.Find(name) : null;

        public static implicit operator Info(string? name) => name?.Split('/', 4) switch
        {
            ["KelvoUber", "RGBA" or "RGB+A", "T" or "TC" or "TV" or "TVC", var kind] parts =>
                new(kind, parts[1] == "RGB+A", parts[2].Contains('C'), parts[2].Contains('V')),

            // Such a name is no variant, but it still tells where the alpha is.
            ["KelvoUber", "RGB+A", _, ..] => new(null, UseSeparateAlpha: true, UseConstantColor: false, UseVertexColor: false),
            _ => default(Info),
        };

        public static implicit operator string?(Info info)
        {
            var colors = "T" + (info.UseVertexColor ? "V" : "") + (info.UseConstantColor ? "C" : "");
            var channels = info.UseSeparateAlpha ? "RGB+A" : "RGBA";
            return info ? $"KelvoUber/{channels}/{colors}/{info.Name}" : null;
        }
    }
}

/// <summary>Tells all "KelvoUber" shaders of the point light on its object.</summary>
public sealed class KelvoUberLight : Script
{
    private static readonly int PosSize = Shader.PropertyId("_LightPosSize"), Tint = Shader.PropertyId("_LightColor");

    private Light? light;

    protected override void OnStart() => light = GetComponent<Light>();

    protected override void OnLateUpdate()
    {
        if (light is not { Alive: true, Kind: LightKind.Point }) return;
        Shader.Globals.SetVector(PosSize, (Vector4)Transform.Position with { w = 1 / (light.Range * light.Range) });
        Shader.Globals.SetVector(Tint, light.Color.WithAlpha(light.Intensity));
    }
}
