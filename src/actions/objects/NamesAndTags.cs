using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores an object's name. Without an object it stores an empty text.</summary>
[AlsoNamed("GetName")]
public sealed class WJ_GetName : RepeatableAction
{
    public OwnerVar sceneObject = new();
    public Var<string> storeName = new();

    protected override void Work() => storeName.Value = sceneObject.Value?.Name ?? "";
}

/// <summary>Stores an object's tag. Without an object, the stored text stays as it is.</summary>
[AlsoNamed("GetTag", "QZ_GetTag")]
public sealed class WJ_GetTag : RepeatableAction
{
    public OwnerVar sceneObject = new();
    public Var<string> storeResult = new();

    protected override void Work()
    {
        if (sceneObject.Value is { } target) storeResult.Value = target.Tag;
    }
}

/// <summary>Compares an object's name with another object's name. Without another object, the name is compared with a text.</summary>
[AlsoNamed("CompareNames")]
public sealed class ZJ_SceneObjectCompareName : InstantAction
{
    public OwnerVar object1 = new();
    public Var<SceneObject?> object2 = new();
    public Var<string> strCompare = "";
    public string? ifFalse, ifTrue;
    public Var<bool> storeResult = new();

    /// <summary>Has no effect.</summary>
    public bool everyFrame;

    protected override void Work()
    {
        if (object2.Value == null && string.IsNullOrEmpty(strCompare.Value)) return;
        var same = object1.Value?.Name == (object2.Value?.Name ?? strCompare.Value);
        storeResult.Value = same;
        Send(same ? ifTrue : ifFalse);
    }
}
