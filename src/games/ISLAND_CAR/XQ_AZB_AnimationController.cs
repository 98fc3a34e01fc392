using System.Runtime.CompilerServices;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Animates a thing by the road. The thing's name chooses its <see cref="Habit"/>.</summary>
[AlsoNamed("AnimateRoadside")]
public sealed class XQ_AZB_AnimationController : MachineAction
{
    /// <summary>Several states may animate the same thing, each with an action of its own.</summary>
    private static readonly ConditionalWeakTable<SceneObject, RoadsideThing> Things = [];

    public OwnerVar sceneObject = new();

    private RoadsideThing? thing;

    public override void Enter() =>
        thing = sceneObject.Value is { } go && Habit.Of(go.Name) is { } habit ? Things.GetValue(go, _ => new(go, habit)) : null;

    public override void Update()
    {
        if (thing == null || !sceneObject.Value) return;
        thing.Update();
        // A missing sound ends the action, for old scenes.
        if (thing.LacksSound) Finish();
    }
}
