using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Tells whether a stroke, given in shares of the window, runs along the expected line.</summary>
public class JD1_Tovan_MeshSliser_VerifyInOutPoints : InstantAction
{
    public OwnerVar owner = new();
    public Var<Vector2> point1 = new(), point2 = new();
    public Var<float> inX = 0f, inY = 0f, outX = 0f, outY = 0f;

    /// <summary>How far each end of the stroke may lie from the end of the line, as a share of the shape's size.</summary>
    public Var<float> maxNormalizzedDistance = 0.2f;
    public Var<Vector2> storeIn = new(), storeOut = new(), storeCenter = new();
    public string? goodResult, badResult;

    protected Vector2 In => new(inX.Value, inY.Value);
    protected Vector2 Out => new(outX.Value, outY.Value);

    /// <summary>
    /// Whether a stroke that falls from the upper to the lower edge is turned upside down. The stroke from (0.2, 1) to (0.8, 0), for
    /// example, becomes the stroke from (0.2, 0) to (0.8, 1).
    /// </summary>
    protected virtual bool FlipsFalling => true;

    protected override void Work() => Send(Follows(new(point1.Value, point2.Value)) ? goodResult : badResult);

    protected virtual bool Follows(Chord expected)
    {
        if (owner.Get<MeshFilter>()?.SharedMesh?.Bounds is not { } box || Camera.Main is not { } camera) return false;
        var cut = Chord.OfStroke(OnShape(In), OnShape(Out), FlipsFalling);
        storeIn.Value = cut.From;
        storeOut.Value = cut.To;
        storeCenter.Value = (cut.From + cut.To) / 2;
        return cut.Matches(expected, maxNormalizzedDistance.Value);

        // The line is part of the picture, so it is turned and mirrored with the picture.
        Vector2 OnShape(Vector2 share)
        {
            Vector2 place = owner.Value!.Transform.InverseTransformPoint(InWorld(camera, share));
            return (place - box.Min.To2D()).Div(box.Size.To2D());
        }
    }

    /// <summary>Expects the camera at the world's origin.</summary>
    protected virtual Vector2 InWorld(Camera camera, Vector2 share) =>
        new Vector2(camera.Aspect * (2 * share.x - 1), 2 * share.y - 1) * camera.Size;
}

/// <summary>Tells whether a stroke runs along line 0, 1 or 2. A stroke that never entered the shape sends <see cref="noResult"/>.</summary>
public class JD2_Tovan_MeshSliser_VerifyInOutPoints : JD1_Tovan_MeshSliser_VerifyInOutPoints
{
    public Var<int> Iteration = 0;
    public Var<Vector2> point3 = new(), point4 = new(), point5 = new(), point6 = new();
    public Var<bool> MouseEnter = false;
    public string? noResult;

    /// <summary>The line that the stroke should follow. An unknown line number keeps the line of the run before.</summary>
    private Chord expected;

    /// <summary>This edition reads a falling line where it is drawn, so the stroke must not be turned upside down.</summary>
    protected override bool FlipsFalling => false;

    protected override void Work()
    {
        expected = Iteration.Value switch
        {
            0 => new(point1.Value, point2.Value),
            1 => new(point3.Value, point4.Value),
            2 => new(point5.Value, point6.Value),
            _ => expected,
        };
        // Follows also stores the ends of the stroke, so it must run for every stroke.
        var verdict = Follows(expected) ? goodResult : badResult;
        Send(MouseEnter.Value ? verdict : noResult);
    }
}

/// <summary>
/// Tells whether a stroke runs along line 0, 1 or 2, wherever the camera stands. A very short stroke is bad, and its ends are not stored.
/// </summary>
public sealed class JD3_Tovan_MeshSliser_VerifyInOutPoints : JD2_Tovan_MeshSliser_VerifyInOutPoints
{
    protected override bool Follows(Chord expected) =>
        Vector2.Distance(In, Out) > maxNormalizzedDistance.Value * 0.25f && base.Follows(expected);

    protected override Vector2 InWorld(Camera camera, Vector2 share) => camera.ScreenToWorld(share.Mul(Screen.Size));
}
