using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Keeps a part of the interface at its place and size on the screen while the camera zooms.</summary>
public sealed class XQ_CAR_UIPosKeeper : Script
{
    private const float Scale = 0.7f, ReferenceSize = 550, Depth = 300;

    public Camera? cam;

    private Vector2 pos;

    /// <summary>
    /// While the camera has this size, the part stays as it is. At the start, this is the camera's first size, because the scene has placed
    /// the part for that size. After the first zoom, it is <see cref="ReferenceSize"/>, from which the place of the part is then
    /// calculated.
    /// </summary>
    private float restingSize;

    /// <summary>True if the part was last fitted to another size than <see cref="ReferenceSize"/>, and must be fitted again.</summary>
    private bool zoomed;

    protected override void OnWake()
    {
        pos = Transform.LocalPosition;
        restingSize = cam?.Size ?? ReferenceSize;
    }

    protected override void OnEnable() => Transform.LocalScale = new(Scale, Scale, 1);

    protected override void OnLateUpdate()
    {
        if (!cam) return;
        if (!zoomed && !Differ(cam.Size, restingSize)) return;
        var zoom = cam.Size / ReferenceSize;
        Transform.LocalPosition = new(pos.x * zoom, pos.y * zoom, Depth);
        Transform.LocalScale = new(Scale * zoom, Scale * zoom, 1);
        restingSize = ReferenceSize;
        zoomed = Differ(cam.Size, ReferenceSize);
    }

    private static bool Differ(float size, float other) => MathF.Abs(size - other) > 0.1f;
}
