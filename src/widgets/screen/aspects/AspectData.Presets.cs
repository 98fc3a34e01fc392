using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Presets;

/// <summary>Tells the aspect ratio of one shape of screen.</summary>
public sealed class AspectData
{
    public AspectRatioType AspectType;
    public float Width = 1, Height = 1;

    public float Aspect => Width / Height;
}
