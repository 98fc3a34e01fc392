namespace Kelvo.ToolKit.Widgets;

public interface IAspectRatioCalculator
{
    AspectRatioType GetAspectRatio();
}

/// <summary>The shape that comes closest to the main camera's, the first among equals.</summary>
public sealed class CameraBasedAspectRatioCalculator(IAspectsRangesData aspectsRangesData) : IAspectRatioCalculator
{
    public AspectRatioType GetAspectRatio()
    {
        var aspect = TransformExtension.ScreenAspect;
        return aspectsRangesData.Aspects.MinBy(a => MathF.Abs(a.Aspect - aspect))?.AspectType ?? AspectRatioType.AspectDefault;
    }
}
