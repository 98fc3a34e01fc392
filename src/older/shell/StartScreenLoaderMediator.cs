using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Touches on this object act like touches on the play button.</summary>
public sealed class StartScreenLoaderMediator : Script
{
    public SceneObject? LoaderParent;
    public StartScreenLoader? StartScreenLoader;
    public BounceTouch BounceTouch = new() { touchBounce = { initialScale = Vector3.One } };

    protected override void OnStart()
    {
        if (!StartScreenLoader) StartScreenLoader = LoaderParent?.GetComponentInChildren<StartScreenLoader>(includeInactive: true);
    }

    private void OnMouseDownMT() => StartScreenLoader?.BeginTouch();

    private void OnMouseUpAsButtonMT()
    {
        StartRoutine(BounceTouch.ClickEffect(callback: null));
        StartScreenLoader?.EndTouch();
    }
}
