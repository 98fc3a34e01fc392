using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Keeps up to date whether the pointer is near the path of the object.</summary>
public sealed class PathRangeLook : Script
{
    private const int Subdivisions = 10;

    public float Distatnce = 100;
    public bool RangeLessThat;

    /// <summary>The pointer in the world.</summary>
    public Vector3 P;

    private Vector3[] samples = [];

    /// <summary>
    /// The distance from the line through the two nearest samples of the path. When one of these samples is farther away than
    /// <see cref="Distatnce"/>, the result is twice <see cref="Distatnce"/>, so that the point does not count as near.
    /// </summary>
    public float Range(Vector3 point)
    {
        var nearest = default(Vector3);
        var second = default(Vector3);
        var toNearest = float.MaxValue;
        var toSecond = float.MaxValue;
        foreach (var sample in samples)
        {
            var distance = Vector3.Distance(sample, point);
            if (distance < toNearest)
            {
                second = nearest;
                toSecond = toNearest;
                nearest = sample;
                toNearest = distance;
            }
            else if (distance < toSecond)
            {
                second = sample;
                toSecond = distance;
            }
        }
        if (toSecond > Distatnce) return 2 * Distatnce;
        var along = second - nearest;
        return along == Vector3.Zero ? toNearest : Vector3.Cross(along, point - nearest).Magnitude / along.Magnitude;
    }

    protected override void OnStart()
    {
        if (GetComponent<WayPointPath>() is not { } path) return;
        var drawn = path.Draw(Subdivisions);
        samples = path.Kind == PathKind.Linear ? Divide(drawn) : drawn;
    }

    protected override void OnUpdate()
    {
        if (Camera.Main is not { } camera) return;
        P = camera.ScreenToWorld(Input.MousePosition) with { z = 0 };
        RangeLessThat = Range(P) < Distatnce;
    }

    /// <summary>A linear path is drawn without points between its corners, however far apart these are.</summary>
    private static Vector3[] Divide(Vector3[] corners)
    {
        List<Vector3> points = [.. corners.Take(1)];
        for (var i = 1; i < corners.Length; i++)
            for (var step = 1; step <= Subdivisions; step++)
                points.Add(Vector3.Lerp(corners[i - 1], corners[i], step / (float)Subdivisions));
        return [.. points];
    }
}
