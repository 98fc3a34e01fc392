using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>The view of a camera without any zoom. Without a <see cref="GameCamera"/>, create this before a zoom begins.</summary>
public sealed class WholeView(Camera camera)
{
    private readonly GameCamera? fitted = camera.GetComponent<GameCamera>();
    private readonly float firstSize = camera.Size;

    /// <summary>Read this in each frame of a zoom: a <see cref="GameCamera"/> fits its view to the window at any time.</summary>
    public float Size => fitted ? fitted.WholeSize : firstSize;
}
