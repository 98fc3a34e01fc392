using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Turns an object into its one-coloured shadow. The shader depends on whether a material can have a separate alpha texture.
/// </summary>
public sealed class JD2_WJ_CreateShadowObject : SilhouetteMaker
{
    protected override Shader ShaderFor(Material old) => old.Has(AlphaTexture) ? Shaders.SilhouetteWithAlphaTexture : Shaders.Silhouette;
}
