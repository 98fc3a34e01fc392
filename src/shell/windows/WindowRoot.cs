using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Keeps the windows in front of the main camera, and scales the windows with the camera's size. On a narrow screen they are smaller, and
/// stand at its lower edge.
/// </summary>
public sealed class WindowRoot : Script
{
    /// <summary>The size of the camera that the windows were laid out for.</summary>
    public float CameraSize = 768;

    /// <summary>The width of the widest window.</summary>
    public float Width = 1740;

    /// <summary>The distance from the camera: the windows lie behind the views and in front of the scene.</summary>
    public float Distance = 300;

    protected override void OnWake() => Follow();

    protected override void OnLateUpdate() => Follow();

    private void Follow()
    {
        if (Camera.Main is not { } camera) return;
        var scale = Math.Min(camera.Size / CameraSize, 2 * camera.HalfWidth / Width);
        var free = camera.Size - CameraSize * scale;
        Transform.Position = camera.Transform.Position + new Vector3(0, -free, Distance);
        Transform.LocalScale = new(scale, scale, 1);
    }
}
