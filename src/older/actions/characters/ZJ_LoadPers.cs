using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Makes up to seven different animals, one in each frame. The animals get the box collider and the graphs of a reference object. An action
/// that makes animals never finishes, so only an event leads out of its state.
/// </summary>
public sealed class ZJ_LoadPers : MachineAction
{
    public OwnerVar sceneObjectsParent = new();
    public Var<int> count = 1;
    public Var<SceneObject?> templateObject = new();

    public override void Enter()
    {
        if (count.Value <= 0 || templateObject.Value is not { } model) Finish();
        else StartRoutine(Create(model, sceneObjectsParent.Value?.Transform));
    }

    private IEnumerator Create(SceneObject model, Transform? parent)
    {
        foreach (var name in Rng.Shuffled(Characters.Animals).Take(count.Value))
        {
            if (!model || parent is { Alive: false }) break;
            if (Characters.Create(name, parent) is { } animal) Equip(animal, model);
            yield return Wait.FrameEnd;
        }
    }

    private void Equip(SceneObject animal, SceneObject model)
    {
        var box = model.GetComponent<BoxCollider2D>() ?? (TouchArea?)model.GetComponent<BoxCollider>();
        if (box != null)
        {
            // The box replaces the animal's own outline.
            EngineObject.DestroyNow(animal.GetComponent<PolygonCollider2D>());

            // The new box is a copy of the reference object's box, which may be switched off.
            animal.AddComponent(box)?.Enabled = true;
        }
        if (model.GetComponent<StateMachine>() is { Graph: null }) EngineConsole.Log("Do not have FSM_TEMPLATE !!!");

        // The reference object, its child and its grandchild stand for the animal, the animal's first child and the animal's head.
        GiveGraph(model, animal);
        GiveGraph(model.FirstChild(), animal.FirstChild());
        GiveGraph(model.FirstChild().FirstChild(), animal.FindChild(Rig.Head));
    }

    private void GiveGraph(SceneObject? from, SceneObject? to)
    {
        var machine = StateMachine.On(from);
        // An animal with the graph of this action would make more animals.
        if (machine == Machine || machine?.Graph is not { } graph) return;
        to?.GetOrAddComponent<StateMachine>().RestartWith(graph);
    }
}
