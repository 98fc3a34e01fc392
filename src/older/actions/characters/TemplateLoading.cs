using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Loads a template from the resources or a bundle, and stores the template or a copy of it. If the template is missing, nothing changes.
/// </summary>
public abstract class BundledTemplateAction : InstantAction
{
    public Var<string> templateName = "", assetName = "";
    public Var<SceneObject?> storeResult = new();
    public Var<bool> isInstantiate = false;

    protected abstract SceneObject? Load();

    protected override void Work()
    {
        if (Load() is { } template) storeResult.Value = isInstantiate.Value ? Characters.Copy(template) : template;
    }
}

public sealed class JD1_WJ_LoadTemplateByName : BundledTemplateAction
{
    protected override SceneObject? Load() => JD1_LoadTemplateAsset.LoadTemplateFromBundle(templateName.Value, assetName.Value);
}

public sealed class JD2_WJ_LoadTemplateByName : BundledTemplateAction
{
    protected override SceneObject? Load() => JD2_LoadTemplateAsset.LoadTemplateFromBundle(templateName.Value, assetName.Value);
}

/// <summary>Loads the template of a letter from a bundle.</summary>
public sealed class QX_LoadTemplateFromAssetBundle : InstantAction
{
    public Var<string> assetBundleName = "", translitLetterNames = "";
    public Var<bool> instantiate = false;
    public Var<SceneObject?> go = new();

    public SceneObject? LoadFromAssetBundle()
    {
        // The loader takes a file whose path contains this text. Without the slash, "a.prefab" would also find "letters/ya.prefab".
        var partOfPath = $"/{translitLetterNames.Value}{TemplateLoader.Suffix}";
        return LoadTemplateAsset.LoadTemplateFromBundle(partOfPath, assetBundleName.Value, instantiate.Value);
    }

    protected override void Work() => go.Value = LoadFromAssetBundle();
}
