using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Settings of a restart after a long pause. They have no effect.</summary>
public sealed class PausedGameRestarter : Script
{
    public float RestartTimeWhenPaused = 30;
    public int sceneToLoad;
}
