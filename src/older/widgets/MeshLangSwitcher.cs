using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Gives its object the mesh and the texture of the interface's language. If the mesh is found only for another language, the texture of
/// that other language is preferred too. If no mesh is found, the old mesh stays. If no texture is found, the old texture is removed.
/// </summary>
public sealed class MeshLangSwitcher : BaseLangSwitcher
{
    /// <summary>The folders of the textures and of the meshes. If a folder is empty, the texture or the mesh never changes.</summary>
    public string rootTextureLocation = "UI/Textures", rootMeshLocation = "UI/Meshes";

    /// <summary>The path of the textures, without the language's tag at its end.</summary>
    public string suffixTextureUri { get; set; } = "";

    /// <summary>The path of the meshes, without the language's tag at its end.</summary>
    public string suffixMeshUri { get; set; } = "";

    public override void OnChangeLangUI(VornAppUILang newLang)
    {
        var tag = LanguageLook.TagOf(newLang);
        if (rootMeshLocation != "")
        {
            // If there is no mesh for the tag, Load tries other languages and changes the tag. The search for the texture begins with the
            // new tag.
            var mesh = LanguageLook.Load<Mesh>(suffixMeshUri, ref tag, AppConfig.MeshAssetSuffix);
            if (mesh != null) SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = mesh;
        }
        if (rootTextureLocation == "" || GetComponent<Renderer>() is not { } renderer) return;
        var texture = LanguageLook.Load<Texture>(suffixTextureUri, ref tag);
        LanguageLook.Show(renderer, texture, suffixTextureUri + tag);
    }

    protected override void DoInitAwake()
    {
        suffixTextureUri = LanguageLook.StartOf(rootTextureLocation, SceneObject);
        suffixMeshUri = LanguageLook.StartOf(rootMeshLocation, SceneObject);
    }
}
