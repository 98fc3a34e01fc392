using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// A component for views. It raises Pressed when the back key is pressed and released while the view is on top of everything.
/// </summary>
public sealed class BackKey : Script
{
    [Inject] private IViewState? state;
    private readonly BackKeyPress key = new();

    public Notice Pressed { get; set; } = new();

    protected override void OnUpdate()
    {
        var covered = MenuListener.IsOtherMenuOpened || AppState.instance is { Alive: true, isShowDummyView: true };
        var onTop = !covered && state?.CurrentView?.Owner == SceneObject;
        if (key.Take(isCovered: !onTop)) Pressed.Raise();
    }
}
