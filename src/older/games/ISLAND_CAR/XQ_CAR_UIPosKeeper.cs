using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Keeps a part of the interface at its place and size on the screen while the camera zooms.</summary>
public sealed class XQ_CAR_UIPosKeeper : Script
{
    private const float Scale = 0.7f, ReferenceSize = 550, Depth = 300;

    public Camera? cam;

    private Vector2 pos;

    /// <summary>The size of the camera at the start.</summary>
    private float firstSize;

    /// <summary>
    /// Until the camera zooms for the first time, the part stays where the scene has placed it. From then on, its place and size are
    /// calculated from <see cref="ReferenceSize"/>.
    /// </summary>
    private bool hasZoomed;

    protected override void OnWake()
    {
        pos = Transform.LocalPosition;
        firstSize = cam?.Size ?? ReferenceSize;
    }

    protected override void OnEnable() => Transform.LocalScale = new(Scale, Scale, 1);

    protected override void OnLateUpdate()
    {
        if (!cam) return;
        if (!hasZoomed && MathF.Abs(cam.Size - firstSize) < 0.1f) return;
        hasZoomed = true;
        var zoom = cam.Size / ReferenceSize;
        Transform.LocalPosition = new(pos.x * zoom, pos.y * zoom, Depth);
        Transform.LocalScale = new(Scale * zoom, Scale * zoom, 1);
    }
}
