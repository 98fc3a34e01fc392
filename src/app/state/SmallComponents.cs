using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>A text id that no other object has.</summary>
public sealed class VnSceneObjectUid : Script
{
    public string uid = Guid.NewGuid().ToString();
}

/// <summary>Settings of a frame counter.</summary>
public sealed class VnFps : Script
{
    public bool isShowFps = true;
    public float updateInterval = 0.25f;
    public int fontSize = 32;
    public Color fontColor = Color.Red;
}

/// <summary>Settings of a restart after a long pause.</summary>
public sealed class PausedGameRestarter : Script
{
    public float RestartTimeWhenPaused = 30;
    public int sceneToLoad;
}
