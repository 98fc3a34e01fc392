using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

/// <summary>
/// Reads a pipe's cross-sections, in this object's units, from its markers. These are the children whose names begin with "_". In a name
/// such as "_0.5!" the number is a weight, and "!" makes the section a bone.
/// The water in a pipe is a row of round drops. Each section tells how wide the drops are there, and in which direction they move. The
/// marker's y scale sets the width of the drops.
/// </summary>
public abstract class KeypointGatherer : Script
{
    /// <summary>Keeps each section wider than 0, because CrossSection divides by the width.</summary>
    private const float LeastInflation = 0.01f;
    private const float NoWeight = -1;

    public float Thickness = 10;

    /// <summary>Each side of a section becomes wider by this much, times the marker's z scale.</summary>
    public float Inflation;
    public bool isBallon;

    /// <summary>Has no effect.</summary>
    public bool isLinear;

    public List<Keypoint> GatherKeypoints()
    {
        var markers = Transform.Children.Where(child => child.Name.StartsWith('_')).ToArray();
        List<Keypoint> keypoints = [];
        var distance = 0f;
        for (var i = 0; i < markers.Length; i++)
        {
            var marker = markers[i];
            var point = CrossSection(marker);
            var toPrevious = markers[Math.Max(i - 1, 0)].LocalPosition - marker.LocalPosition;
            var toNext = markers[Math.Min(i + 1, markers.Length - 1)].LocalPosition - marker.LocalPosition;
            point.isFirst = i == 0;
            point.isLast = i == markers.Length - 1;
            distance += toPrevious.Magnitude;
            point.distance = distance;
            point.isBone = point.isFirst || point.isLast || marker.Name.EndsWith('!');
            if (markers.Length > 1) Aim(ref point, toPrevious, toNext);
            keypoints.Add(point);
        }
        return keypoints;
    }

    private Keypoint CrossSection(Transform marker)
    {
        var centre = marker.LocalPosition;
        var halfWidth = Transform.InverseTransformVector(marker.TransformVector(new(Thickness / 2, 0, 0)));
        var inflation = MathF.Max(Inflation * marker.LocalScale.z, LeastInflation);
        var reach = halfWidth.Magnitude + inflation;
        var toEdge = halfWidth.Normalized * reach;
        var inflationShare = inflation / reach;
        var dropScale = Mathf.Clamp01(marker.LocalScale.y);
        var dropSize = 2 * halfWidth.Magnitude * dropScale;
        return new()
        {
            child = marker,
            pL = centre - toEdge,
            pR = centre + toEdge,
            kL = inflationShare,
            kR = inflationShare,
            weight = WeightOf(marker.Name),
            dropScale = dropScale,
            dropScaleK = dropSize / (2 * reach),
            dropSize = dropSize,
        };
    }

    /// <summary>
    /// In a balloon, the section becomes square to the line, and the drops move along the line.
    /// In a tube, only the two end sections get a direction for the drops, and the direction points out of the tube.
    /// </summary>
    private void Aim(ref Keypoint point, Vector3 toPrevious, Vector3 toNext)
    {
        var centre = (point.pL + point.pR) / 2;
        var right = (point.pR - point.pL) / 2;
        if (isBallon)
        {
            point.dropDir = toNext - toPrevious;
            var side = Vector3.Cross(point.dropDir, Vector3.Forward).Normalized * right.Magnitude;
            // In spite of its name, pL lies on the right when one looks along the line.
            point.pL = centre + side;
            point.pR = centre - side;
        }
        else if (point.isFirst || point.isLast)
        {
            var inwards = point.isFirst ? toNext : toPrevious;
            // This product is square to the opening and points away from the tube.
            point.dropDir = Vector3.Cross(Vector3.Cross(inwards, right), right).Normalized;
        }
    }

    private static float WeightOf(string name)
    {
        if (!PipeMark.ParseNumber(name.Replace("_", "").Replace("!", "").Replace(" ", ""), out var weight)) return NoWeight;
        // A negative weight counts from the end.
        return Mathf.Clamp01(weight < 0 ? weight + 1 : weight);
    }

    public struct Keypoint
    {
        public Transform child;
        public bool isFirst, isLast, isBone;

        /// <summary>The edges, inflation included.</summary>
        public Vector3 pL, pR;

        /// <summary>How much of each half is inflation, from 0 to 1.</summary>
        public float kL, kR;

        /// <summary>The width of the drops, as a share of the section's width without the inflation.</summary>
        public float dropScale;

        /// <summary>The width of the drops, as a share of the section's whole width.</summary>
        public float dropScaleK;
        public float dropSize;

        /// <summary>The direction in which the drops move. Its length has no meaning.</summary>
        public Vector3 dropDir;
        public float distance;

        /// <summary>The number in the marker's name, 0 to 1. Without a number the weight is −1.</summary>
        public float weight;
    }
}
