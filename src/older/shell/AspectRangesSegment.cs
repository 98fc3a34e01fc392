using Autofac;
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// The ranges of screen shapes as an asset that installs itself. It serves contexts without an <see cref="AspectRangesInstaller"/>.
/// </summary>
public sealed class AspectRangesSegment : AspectsRangesData, IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Instance<IAspectsRangesData>(this);
        bindings.Single<CameraBasedAspectRatioCalculator>();
    }
}
