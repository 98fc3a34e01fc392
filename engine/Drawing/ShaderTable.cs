namespace Kelvo.Engine;

/// <summary>One shader: a source file, the switches that are on in it, and the properties that it declares.</summary>
internal sealed record ShaderRow(string Name, string Source, string Switches, string Properties)
{
    public int Queue { get; init; } = 2500;
    public int Passes { get; init; } = 1;
    public Blend Blend { get; init; }
    public bool WritesDepth { get; init; }

    /// <summary>Switches that a material may turn on.</summary>
    public string[] Keywords { get; init; } = [];
}

/// <summary>Every shader by its exact name. A property is "name=default", a texture just its name, "name=_other" a second name.</summary>
internal static class ShaderTable
{
    private const string White = "1,1,1,1";

    public static Dictionary<string, ShaderRow> Rows { get; } = Build();

    private static Dictionary<string, ShaderRow> Build()
    {
        var rows = new Dictionary<string, ShaderRow>();
        void Add(ShaderRow row) => rows.Add(row.Name, row);

        foreach (var alpha in (ReadOnlySpan<string>)["RGBA", "RGB+A"])
            foreach (var colors in (ReadOnlySpan<string>)["T", "TC", "TV", "TVC"])
            {
                var properties = "_MainTex";
                if (alpha == "RGB+A") properties += " _MainTex_Alpha";
                if (colors.Contains('C')) properties += $" _Color={White}";
                if (alpha == "RGBA" && colors == "TC") properties += " _AlphaMap";
                Add(new($"KelvoUber/{alpha}/{colors}/Blend: Alpha", "picture", colors.Contains('C') ? "COLOR" : "", properties));
            }
        Add(new("SVG/Color", "vector", "FLAT", $"_MainTex _Alpha=1 _Color={White}"));
        Add(new("Painter/CanvasSolidShader", "picture", "COLOR", $"_MainTex _Color={White}") { Blend = Blend.Opaque });
        return rows;
    }
}
