using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

internal readonly record struct CameraPlace(Vector3 Position, float Size)
{
    public static CameraPlace Now => Camera.Main is { } camera ? new(camera.Transform.Position, camera.Size) : default;
}

/// <summary>Takes the main camera from where it is to a place. Its depth stays as it is.</summary>
internal sealed class CameraFlight(CameraPlace target)
{
    private readonly CameraPlace start = CameraPlace.Now;
    private readonly double began = Time.Now;
    private bool arrived;

    /// <summary>
    /// Returns true from the arrival on. The camera is then left alone, so that it can still be fitted to a resized window.
    /// </summary>
    public bool Step(float seconds)
    {
        if (arrived || Camera.Main is not { } camera) return true;
        var t = Mathf.Progress(Time.Now - began, seconds);

        // The flight begins at half the average speed and ends at the full one.
        var share = 0.5f * t + t * t - 0.5f * t * t * t;
        camera.Transform.Position = Vector3.Lerp(start.Position, target.Position, share) with { z = camera.Transform.Position.z };
        camera.Size = Mathf.Lerp(start.Size, target.Size, share);
        arrived = t >= 1;
        return arrived;
    }
}
