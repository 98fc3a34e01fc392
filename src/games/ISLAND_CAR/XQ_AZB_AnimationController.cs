using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Animates a thing by the road. The thing's name chooses its <see cref="Habit"/>.</summary>
[AlsoNamed("AnimateRoadside")]
public sealed class XQ_AZB_AnimationController : MachineAction
{
    public OwnerVar sceneObject = new();

    private RoadsideThing? thing;

    public override void Enter() =>
        thing = sceneObject.Value is { } go && Habit.Of(go.Name) is { } habit ? go.Remembered(() => new RoadsideThing(go, habit)) : null;

    public override void Update()
    {
        if (thing == null || !sceneObject.Value) return;
        thing.Update();
        // A missing sound ends the action, for old scenes.
        if (thing.LacksSound) Finish();
    }
}
