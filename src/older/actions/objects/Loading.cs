using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Loads a template from the folder "Prefabs" into a variable, without copying it.</summary>
public sealed class CreateObjectFromTemplate : InstantAction
{
    public Var<string> templateName = "";
    public Var<SceneObject?> storeSceneObject = new();

    protected override void Work() => storeSceneObject.Value = Assets.Load<SceneObject>("Prefabs/" + templateName.Value);
}

/// <summary>Loads the template of the promotion banner into a variable.</summary>
public sealed class CreateBannerFromTemplate : InstantAction
{
    public Var<SceneObject?> banner = new();

    protected override void Work() => banner.Value = Assets.Load<SceneObject>("Prefabs/CPAppBanner");
}

/// <summary>
/// Loads a template by path and stores the template, or a copy that has the template's name. If the template is missing, nothing changes.
/// </summary>
[AlsoNamed("JD3_WJ_LoadTemplateByName")]
public sealed class WJ_LoadTemplateByName : InstantAction
{
    public Var<string> templateName = "";
    public Var<SceneObject?> storeResult = new();
    public Var<bool> isInstantiate = false;

    protected override void Work()
    {
        if (Assets.Load<SceneObject>(templateName.Value) is { } template)
            storeResult.Value = isInstantiate.Value ? Characters.Copy(template) : template;
    }
}

/// <summary>Loads an asset by path into a variable. The asset must be of the variable's kind.</summary>
public sealed class ZJ_LoadObjectBuName : InstantAction
{
    public Variable objectVariable = Variable.Nothing;
    public Var<string> Path = "";

    protected override void Work()
    {
        // A variable without a kind of its own takes any asset.
        var kind = objectVariable.Kind == typeof(object) ? typeof(EngineObject) : objectVariable.Kind;
        var asset = Assets.Load(Path.Value, kind);
        objectVariable.Boxed = asset;
        if (asset == null) Log.Error("The object was not found by the specified path");
    }
}
