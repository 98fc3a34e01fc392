using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Settings of a restart after a long pause. Old scenes hold them, and nothing reads them.</summary>
public sealed class PausedGameRestarter : Script
{
    public float RestartTimeWhenPaused = 30;
    public int sceneToLoad;
}
