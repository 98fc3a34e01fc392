using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Puts an object, by default the machine's own, into a variable.</summary>
[AlsoNamed("ZJ_SetSceneObject")]
public sealed class QY_Set_Game_Object : RepeatableAction
{
    public Var<SceneObject?> variable = new();
    public OwnerVar sceneObject = new();

    protected override void Work() => variable.Value = sceneObject.Value;
}

/// <summary>Copies several object variables. Entries with <c>everyFrame</c> are copied again in every frame.</summary>
public sealed class QX_SetSceneObjects : MachineAction
{
    /// <summary>A new action has one empty entry for the author to fill in.</summary>
    public List<SetOneSceneObject> setSceneObjects = [new()];

    public override void Enter()
    {
        // The message asks the author to check the action.
        if (setSceneObjects.Count == 0) EngineConsole.Log("Проверь экшен");
        foreach (var entry in setSceneObjects) entry.Copy();
        if (!setSceneObjects.Exists(entry => entry.everyFrame)) Finish();
    }

    public override void Update()
    {
        foreach (var entry in setSceneObjects)
            if (entry.everyFrame) entry.Copy();
    }
}

public sealed class SetOneSceneObject
{
    public Var<SceneObject?> variable = new(), sceneObject = new();
    public bool everyFrame;

    public void Copy() => variable.Value = sceneObject.Value;
}

/// <summary>
/// In spite of its name, this action does not look at the object: it finishes one frame after the entry.
/// </summary>
public sealed class QV_CheckNullGO : MachineAction
{
    /// <summary>Only code can set this field to null. The action then never finishes.</summary>
    public Var<SceneObject?>? go = new();

    public override void Update()
    {
        if (go != null) Finish();
    }
}
