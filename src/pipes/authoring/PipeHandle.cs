using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

/// <summary>
/// While the water waits for the finger, the handle sits at the water's front, and its x axis points to where the water will flow.
/// </summary>
public sealed class PipeHandle : Script
{
    private const float LookAhead = 30, GrowthPerSecond = 6, HeldSize = 0.75f;

    public PipeFigure? figure;

    private float size;

    protected override void OnLateUpdate()
    {
        var goal = 0f;
        if (figure && figure.Current is { activated: true, WaitsForFinger: true } chain)
        {
            var front = chain.Front;
            var way = (Vector2)chain.PointAtProgress(chain.PipeProgress + LookAhead) - front;
            Transform.Position = new(front.x, front.y, Transform.Position.z);
            Transform.EulerAngles = new(0, 0, Vector2.Heading(way));
            goal = chain.IsHeld ? HeldSize : 1;
        }
        size = Mathf.MoveTowards(size, goal, GrowthPerSecond * Time.Delta);
        Transform.LocalScale = new(size, size, 1);
    }
}
