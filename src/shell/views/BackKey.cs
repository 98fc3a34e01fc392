using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>On a view: tells when the back key is let go while that view lies on top of everything.</summary>
public sealed class BackKey : Script
{
    [Inject] private IViewState? state;

    public Notice Pressed { get; set; } = new();

    protected override void OnUpdate()
    {
        if (!Input.KeyReleased(Keys.Escape) || MenuListener.IsOtherMenuOpened || state?.CurrentView?.Owner != SceneObject) return;
        Input.Swallow();
        Pressed.Raise();
    }
}
