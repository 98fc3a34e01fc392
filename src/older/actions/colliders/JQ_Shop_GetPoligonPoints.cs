using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Does nothing and never finishes.</summary>
public sealed class JQ_Shop_GetPoligonPoints : MachineAction
{
    public Var<SceneObject?> go = new();
    public Var<Vector3> gg = new();
}
