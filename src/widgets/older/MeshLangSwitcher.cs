using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Takes the language's mesh, and the texture of the variant that the mesh was found for. Without a mesh the old one stays, but without a
/// texture none is shown.
/// </summary>
public sealed class MeshLangSwitcher : BaseLangSwitcher
{
    /// <summary>An empty place leaves textures, or meshes, alone.</summary>
    public string rootTextureLocation = "UI/Textures", rootMeshLocation = "UI/Meshes";

    /// <summary>What the paths begin with, up to the language's tag.</summary>
    public string suffixTextureUri { get; set; } = "";
    public string suffixMeshUri { get; set; } = "";

    public override void OnChangeLangUI(VornAppUILang newLang)
    {
        var tag = LanguageLook.TagOf(newLang);
        if (rootMeshLocation != "" && LanguageLook.Load<Mesh>(suffixMeshUri, ref tag, AppConfig.MeshAssetSuffix) is { } mesh)
            SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = mesh;
        if (rootTextureLocation == "" || GetComponent<Renderer>() is not { } renderer) return;
        var texture = LanguageLook.Load<Texture>(suffixTextureUri, ref tag);
        LanguageLook.Show(renderer, texture, suffixTextureUri + tag);
    }

    protected override void DoInitAwake()
    {
        suffixTextureUri = $"{rootTextureLocation}/{Name}_";
        suffixMeshUri = $"{rootMeshLocation}/{Name}_";
    }
}
