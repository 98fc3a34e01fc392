using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Darkens the scene except for some points until the state is left.</summary>
public sealed class QY_HelpHand : MachineAction
{
    public ArrayVar<Vector2> positions = new();
    public Var<float> range = 200f;
    public MaskCreator.Mode mode;
    public MaskCreator? fadeControl;

    public override void Enter()
    {
        fadeControl = Search.First<MaskCreator>();
        if (fadeControl is not { IsActiveAndEnabled: true } light) return;
        light.mode = mode;
        light.range = range.Value;
        light.positions = [.. Hint.PointsOf(positions).Select(point => (Vector2)point)];
        light.Create();
        // The graph collects the points for the next visit in its own variable. Points written in the action stay.
        if (positions.IsNamed) positions.Clear();
    }

    public override void Exit()
    {
        // The spotlight may be hidden at the moment. It must not be dark when it is shown again.
        if (fadeControl) fadeControl.Done();
    }
}

/// <summary>
/// Describes a hint for <see cref="XJ_HelpHandControl_Legasy"/>, and chooses the points for the spotlight. The hand lights the spotlight
/// later.
/// </summary>
public sealed class QY_TotalHelpHand : InstantAction
{
    public enum FadePos { Yes, No }

    public Var<SceneObject?> OriginalGO = new();
    public Var<Vector2> OriginalPos = new();
    public Var<SceneObject?> TargetGO = new();
    public ArrayVar<Vector2> TargetPos = new();

    /// <summary>Yes lights the way of the hand, and No lights the points in <see cref="positionsFade"/>.</summary>
    public FadePos copyHandPosition;
    public ArrayVar<Vector2> positionsFade = new();
    public MaskCreator.Mode mode;
    public Var<float> range = 200f, positionFadeZ = -500f;
    public MaskCreator? fadeControl;

    protected override void Work()
    {
        HandHelpValues.OriginalGO = OriginalGO.Value;
        HandHelpValues.OriginalPos = OriginalPos.Value;
        HandHelpValues.TargetGO = TargetGO.Value;
        HandHelpValues.TargetPos = TargetPos;
        fadeControl = HandHelpValues.FindSpotlight();
        if (fadeControl is not { IsActiveAndEnabled: true } light) return;
        light.CoverCamera(positionFadeZ.Value);
        var points = copyHandPosition == FadePos.Yes ? WayOfHand() : Hint.PointsOf(positionsFade);
        light.mode = mode;
        light.range = range.Value;
        light.positions = [.. points.Select(point => (Vector2)point)];
    }

    private IEnumerable<Vector3> WayOfHand()
    {
        // A graph that sets no position leaves it at the origin.
        var hasPosition = OriginalPos.Value != Vector2.Zero;
        if (OriginalGO.Value is { } thing) yield return thing.Transform.Position;
        else if (hasPosition) yield return OriginalPos.Value;
        if (TargetGO.Value is { } target) yield return target.Transform.Position;
        foreach (var point in Hint.PointsOf(TargetPos)) yield return point;
    }
}
