using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Shows the things in <see cref="Layer"/> on top of all others. A touch goes to the last camera first, so they are also touched first.
/// Without this camera, the main camera shows them like all others.
/// </summary>
[Needs(typeof(Camera))]
public sealed class TopCamera : Script
{
    public const int Layer = 5;
    private const int Mask = 1 << Layer;

    private Camera? main;

    protected override void OnEnable()
    {
        main = Camera.Main;
        main?.CullingMask &= ~Mask;
    }

    protected override void OnDisable() => main?.CullingMask |= Mask;

    protected override void OnBeforeCull(Camera own)
    {
        if (!main) return;
        own.Transform.Position = main.Transform.Position;
        own.Size = main.Size;
        own.Viewport = main.Viewport;
    }
}
