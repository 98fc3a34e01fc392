using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Branches on whether a variable is empty. A variable with a destroyed object counts as empty.</summary>
[AlsoNamed("CheckIfEmpty")]
public sealed class WJ_ObjectIsNull : RepeatableAction
{
    public Variable Object = Variable.Nothing;
    public string? isNull, isNotNull;
    public Var<bool> storeResult = new();

    public override string? Check() => Object.FaultAs(typeof(SceneObject));

    protected override void Work()
    {
        var missing = Object.Boxed == null;
        storeResult.Value = missing;
        Send(missing ? isNull : isNotNull);
    }
}
