namespace Kelvo.ToolKit.Widgets;

public interface IAspectRatioCalculator
{
    AspectRatioType GetAspectRatio();
}

/// <summary>Finds the listed shape whose aspect ratio is closest to that of the main camera.</summary>
public sealed class CameraBasedAspectRatioCalculator(IAspectsRangesData aspectsRangesData) : IAspectRatioCalculator
{
    public AspectRatioType GetAspectRatio()
    {
        var aspect = TransformExtension.ScreenAspect;
        return aspectsRangesData.Aspects.MinBy(a => MathF.Abs(a.Aspect - aspect))?.AspectType ?? AspectRatioType.AspectDefault;
    }
}
