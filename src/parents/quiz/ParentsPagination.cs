/*
 * Polls the swiper for its page every frame, and repaints the dots only when the index changes.
 */
using Kelvo.Engine;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>A dot for each page.</summary>
public sealed class ParentsPagination : Script
{
    public ParentQuizSwiper Swiper = null!;
    public Mesh regularCircle = null!, activeCircle = null!;
    public List<MeshFilter> circles = [];

    /// <summary>
    /// No clamped index is -1, so the first assignment of 0 passes the equality check and paints
    /// the dots.
    /// </summary>
    private int activeCircleIndex = -1;

    public int ActiveCircle
    {
        get => activeCircleIndex;
        set
        {
            // Without dots the upper bound is -1, and the outer Math.Max still gives 0, where
            // Math.Clamp would throw.
            value = Math.Max(0, Math.Min(value, circles.Count - 1));
            if (value == activeCircleIndex) return;
            activeCircleIndex = value;
            for (var i = 0; i < circles.Count; i++) circles[i].SharedMesh = i == value ? activeCircle : regularCircle;
        }
    }

    /// <summary>Removes the last dot.</summary>
    public void RemoveOneCircle()
    {
        if (circles is not [.., var last]) return;
        circles.Remove(last);
        Destroy(last.SceneObject);
    }

    protected override void OnWake() => ActiveCircle = 0;
    protected override void OnUpdate() => ActiveCircle = Swiper.CurrentPageIndex;
}
