using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Keeps a part of the interface at its place and size on the screen while the camera zooms.</summary>
public sealed class XQ_CAR_UIPosKeeper : Script
{
    private const float Scale = 0.7f, ReferenceSize = 550, Depth = 300;

    public Camera? cam;

    private Vector2 pos;

    /// <summary>
    /// At this camera size, the part needs no fitting. At first this is the camera's size at the start, because the scene has placed the
    /// part for that size. After the first zoom it is <see cref="ReferenceSize"/>, because this script places the part for that size.
    /// </summary>
    private float restingSize;

    /// <summary>
    /// True while the camera's size differs from <see cref="ReferenceSize"/>. The part is then fitted in every frame, and once more when
    /// the camera has this size again.
    /// </summary>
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
