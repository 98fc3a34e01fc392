using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Tells a masking shader the rectangle between two objects, which presets may move.</summary>
public sealed class AspectRatioShaderMaskAligner : Script
{
    /// <summary>It is stored, but has no effect.</summary>
    public bool DrawDebugBorders;

    /// <summary>Tells the shader in every frame.</summary>
    public bool AutoSetup;
    public SceneObject? MaterialContainer;
    public Transform? BottomLeftMaskAnchor, TopRightMaskAnchor;

    /// <summary>The shader's property holds a corner and a size in the world.</summary>
    public string PropertyName = "";

    public Vector2 BottomLeftMaskPoint => PointOf(BottomLeftMaskAnchor);
    public Vector2 TopRightMaskPoint => PointOf(TopRightMaskAnchor);
    public Vector2 BottomRightMaskPoint => new(TopRightMaskPoint.x, BottomLeftMaskPoint.y);
    public Vector2 TopLeftMaskPoint => new(BottomLeftMaskPoint.x, TopRightMaskPoint.y);

    public void Setup()
    {
        if (!BottomLeftMaskAnchor || !TopRightMaskAnchor || !MaterialContainer || PropertyName.Length == 0) return;
        MaterialContainer.GetComponent<Renderer>()?.SharedMaterial?.SetVector(PropertyName, GetMaskBorders());
    }

    public Vector4 GetMaskBorders()
    {
        var corner = BottomLeftMaskPoint;
        var size = TopRightMaskPoint - BottomLeftMaskPoint;
        return new(corner.x, corner.y, size.x, size.y);
    }

    protected override void OnUpdate()
    {
        if (AutoSetup) Setup();
    }

    private static Vector2 PointOf(Transform? anchor) => anchor ? anchor.Position : Vector2.Zero;
}
