using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

internal readonly record struct CameraPlace(Vector3 Position, float Size)
{
    public static CameraPlace Now => Camera.Main is { } camera ? new(camera.Transform.Position, camera.Size) : default;
}

/// <summary>Moves the main camera to a place. The camera's z stays as it is.</summary>
internal sealed class CameraFlight(CameraPlace target)
{
    private readonly CameraPlace start = CameraPlace.Now;
    private readonly double began = Time.Now;
    private bool arrived;

    /// <summary>
    /// Returns true once the camera has arrived. After that the camera is left alone, so that it can still be fitted to a resized window.
    /// </summary>
    public bool Step(float seconds)
    {
        if (arrived || Camera.Main is not { } camera) return true;
        var t = Mathf.Progress(Time.Now - began, seconds);
        arrived = t >= 1;
        // A flight that ends where it begins only waits. The camera may be fitted to a resized window meanwhile.
        if (start == target) return arrived;

        // The flight begins at half its average speed and ends at its average speed.
        var share = 0.5f * t + t * t - 0.5f * t * t * t;
        camera.Transform.Position = Vector3.Lerp(start.Position, target.Position, share) with { z = camera.Transform.Position.z };
        camera.Size = Mathf.Lerp(start.Size, target.Size, share);
        return arrived;
    }
}
