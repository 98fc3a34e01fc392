using Autofac;
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>The shapes of screens as an asset that installs itself, for a context without <see cref="AspectRangesInstaller"/>.</summary>
public sealed class AspectRangesSegment : AspectsRangesData, IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Instance<IAspectsRangesData>(this);
        bindings.Single<CameraBasedAspectRatioCalculator>();
    }
}
