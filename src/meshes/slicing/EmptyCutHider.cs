/*
 * Recomputes the flags at each late update, 1 with a texture and 0 without, so textures may change
 * at any time.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Switches off each cut in the pizza's material that has no texture.</summary>
[AlsoNamed("EmptyCutHider")]
public sealed class Tovan_Picca_dognail : Script
{
    private static readonly (int TextureId, int ActiveId)[] Cuts =
    [
        (Shader.PropertyId("_MaskedTex"), Shader.PropertyId("_Angle1Active")),
        (Shader.PropertyId("_MaskedTex2"), Shader.PropertyId("_Angle2Active")),
    ];

    public Material? mat;

    protected override void OnLateUpdate()
    {
        // A material set beforehand is kept; otherwise the search repeats until one is found.
        if (!mat) mat = GetComponent<Renderer>()?.Material;
        // Without the texture property, the flag stays untouched.
        foreach (var (textureId, activeId) in Cuts)
            if (mat && mat.Has(textureId)) mat.SetFloat(activeId, mat.GetTexture(textureId) ? 1 : 0);
    }
}
