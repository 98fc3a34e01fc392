namespace Kelvo.Engine;

/// <summary>Compiles shaders when the scene starts. A shader that first has to be compiled holds up its frame for 5 to 15 ms.</summary>
public sealed class ShadersAhead : Component
{
    public Variant[] Shaders = [];

    protected override void OnStart()
    {
        foreach (var variant in Shaders) Compile(variant);
    }

    /// <summary>Draws an empty quad with the shader, since many drivers compile only when they must.</summary>
    private void Compile(Variant variant)
    {
        if (Shader.Find(variant.Name) is not { } shader)
        {
            EngineConsole.Error($"There is no shader \"{variant.Name}\"", this);
            return;
        }
        var material = new Material(shader);
        foreach (var keyword in variant.Keywords) material.EnableKeyword(keyword);
        var textures = shader.TextureIds.Select(Shader.NameOf).Except(variant.Without);
        foreach (var texture in textures) material.SetTexture(texture, Texture.Clear);
        int[] passes = material.IsLayered ? [1, 2] : [0];
        foreach (var pass in passes) Graphics.DrawQuad(default, material, pass);
        Destroy(material);
    }

    /// <summary>Each set of keywords and of missing textures makes a program of its own.</summary>
    public sealed class Variant
    {
        public string Name = "";
        public string[] Keywords = [], Without = [];
    }
}
