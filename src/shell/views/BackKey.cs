using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Shell;

/// <summary>On a view: tells when the back key was pressed and let go while that view lay on top of everything.</summary>
public sealed class BackKey : Script
{
    [Inject] private IViewState? state;
    private bool held;

    public Notice Pressed { get; set; } = new();

    protected override void OnUpdate()
    {
        var covered = MenuListener.IsOtherMenuOpened || AppState.instance is { Alive: true, isShowDummyView: true };
        var onTop = !covered && state?.CurrentView?.Owner == SceneObject;
        // The key press that opened the view may be released only now, and must not close it.
        held = onTop && (held || Input.KeyPressed(Keys.Escape));
        if (!held || !Input.KeyReleased(Keys.Escape)) return;
        held = false;
        Input.Swallow();
        Pressed.Raise();
    }
}
