namespace Kelvo.Engine;

/// <summary>
/// Compiles shaders when the scene starts. Compiling a shader takes 5 to 15 ms, and otherwise holds up the frame that first needs it.
/// </summary>
public sealed class ShadersAhead : Component
{
    public Variant[] Shaders = [];

    protected override void OnStart()
    {
        foreach (var variant in Shaders) Compile(variant);
    }

    /// <summary>Draws an empty quad with the shader, because many drivers compile a shader only when it draws.</summary>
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
        // Any texture will do here except Texture.White, which counts as a texture that is not set.
        foreach (var texture in textures) material.SetTexture(texture, Texture.Clear);
        // These are the passes in which a camera draws the material.
        int[] passes = material.IsLayered ? [1, 2] : [0];
        foreach (var pass in passes) Graphics.DrawQuad(default, material, pass);
        Destroy(material);
    }

    /// <summary>A shader is compiled anew for each combination of keywords and unset textures.</summary>
    public sealed class Variant
    {
        public string Name = "";
        public string[] Keywords = [];

        /// <summary>The names of the textures that are not set.</summary>
        public string[] Without = [];
    }
}
