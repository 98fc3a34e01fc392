using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Gives the rectangle between two anchor objects to a shader, which shows a picture only within this rectangle.</summary>
public sealed class AspectRatioShaderMaskAligner : Script
{
    /// <summary>The value is stored and has no effect.</summary>
    public bool DrawDebugBorders;

    /// <summary>If true, the shader gets the rectangle anew in every frame, in case the anchors have moved.</summary>
    public bool AutoSetup;
    public SceneObject? MaterialContainer;
    public Transform? BottomLeftMaskAnchor, TopRightMaskAnchor;

    /// <summary>
    /// The shader's property for the rectangle: the x and y of the lower left corner, and then width and height, in the world.
    /// </summary>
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
