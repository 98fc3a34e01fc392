using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Lets a developer try the default banner in a scene of its own.</summary>
public sealed class DefaultBannerTestTouchEvents : Script
{
    protected override void OnStart() => AppState.Run();
}
