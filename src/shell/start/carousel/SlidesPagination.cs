/*
 * Gives the active mesh to one dot and the regular mesh to the others, and repeats this only when
 * the clamped index changes.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>A row of dots, one for each page.</summary>
public sealed class SlidesPagination : Script
{
    public List<MeshFilter> circles = [];
    public Mesh? regularCircle, activeCircle;
    private int activeCircleIndex;

    public int ActiveCircle
    {
        get => activeCircleIndex;
        set
        {
            // Without dots the upper bound would be -1, and Clamp throws when the maximum is below
            // the minimum.
            value = Math.Clamp(value, 0, Math.Max(0, circles.Count - 1));
            if (value == activeCircleIndex) return;
            activeCircleIndex = value;
            Show();
        }
    }

    protected override void OnWake() => Show();

    private void Show()
    {
        for (var i = 0; i < circles.Count; i++) circles[i].SharedMesh = i == activeCircleIndex ? activeCircle : regularCircle;
    }
}
