using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Presets;

/// <summary>What a screen of one shape measures.</summary>
public sealed class AspectData
{
    public AspectRatioType AspectType;
    public float Width = 1, Height = 1;

    public float Aspect => Width / Height;
}
