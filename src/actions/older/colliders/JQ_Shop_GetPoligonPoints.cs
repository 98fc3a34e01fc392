using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>In spite of its name, it stores nothing. It never finishes either, so its state waits for an event.</summary>
public sealed class JQ_Shop_GetPoligonPoints : MachineAction
{
    public Var<SceneObject?> go = new();
    public Var<Vector3> gg = new();
}
