using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Puts an object on place 0, 1 or 2. If there is no object, the action never finishes, and only an event leads out of its state.
/// </summary>
public sealed class SetPosForPicca : MachineAction
{
    private static readonly Vector3[] Places = [new(-33, -11), new(115, -130), new(70, -25)];

    public OwnerVar sceneObject = new();
    public Var<int> Iteration = 0;

    public override void Enter()
    {
        if (sceneObject.Value is not { } target) return;
        var place = Iteration.Value;
        if (place >= 0 && place < Places.Length) target.Transform.LocalPosition = Places[place];
        Finish();
    }
}
