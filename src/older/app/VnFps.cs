using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Settings of a frame counter. They have no effect.</summary>
public sealed class VnFps : Script
{
    public bool isShowFps = true;
    public float updateInterval = 0.25f;
    public int fontSize = 32;
    public Color fontColor = Color.Red;
}
