using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>What a camera shows, narrowed by margins.</summary>
public sealed class PromoCameraBounds : PromoBounds
{
    /// <summary>An icon that is nearer to the near plane than this does not count as seen.</summary>
    private const float NearGap = 1.5f;

    private readonly Camera? camera;
    private Margins margins;
    private (Vector3 position, float size, float aspect, float near, float far) known;

    public PromoCameraBounds(Camera? camera)
    {
        this.camera = camera;
        SetRenderCamera(camera);
        RefreshBounds(true);
    }

    protected override bool StopProcessing => !camera;

    public override bool Refresh(bool forceRefresh) => RefreshBounds(forceRefresh);

    public bool RefreshBounds(bool forceRefresh)
    {
        if (!camera) return false;
        var now = (camera.Transform.Position, camera.Size, camera.Aspect, camera.Near, camera.Far);
        if (!forceRefresh && now == known) return false;
        known = now;
        var at = known.position;
        var half = new Vector2(known.size * known.aspect, known.size);
        rect = Rect.MinMax(
            at.x - half.x + margins.Left, at.y - half.y + margins.Bottom,
            at.x + half.x - margins.Right, at.y + half.y - margins.Top);
        zMin = at.z + known.near + NearGap + margins.Near;
        zMax = at.z + known.far - margins.Far;
        return true;
    }

    public void SetMargins(float leftMargin, float rightMargin, float bottomMargin, float topMargin, float zMinMargin, float zMaxMargin)
    {
        margins = new(leftMargin, rightMargin, bottomMargin, topMargin, zMinMargin, zMaxMargin);
        RefreshBounds(true);
    }

    /// <summary>The icon counts as seen when some of its rectangle and all of its depth are in view.</summary>
    public bool Contains(PromoBounds iconBounds, out float intersectionArea)
    {
        if (!Intersects(iconBounds, out intersectionArea)) return false;
        return camera && zMax > iconBounds.zMax && zMin < iconBounds.zMin;
    }

    private readonly record struct Margins(float Left, float Right, float Bottom, float Top, float Near, float Far);
}
