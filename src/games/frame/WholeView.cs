using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>The view of a camera without any zoom. Created before a zoom begins.</summary>
public sealed class WholeView(Camera camera)
{
    private readonly GameCamera? fitted = camera.GetComponent<GameCamera>();
    private readonly float firstSize = camera.Size;

    /// <summary>The size changes with the window if the camera is a <see cref="GameCamera"/>, so it is read in each frame of a zoom.</summary>
    public float Size => fitted ? fitted.WholeSize : firstSize;
}
