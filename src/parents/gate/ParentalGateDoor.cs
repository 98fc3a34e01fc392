using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// For a scene in which developers try out the gate: shows the gate at the start and at every touch, and then tells the outcome.
/// </summary>
public sealed class ParentalGateDoor : Script
{
    protected override void OnStart()
    {
        // When the app begins with this scene, the gate is made after the scene has started.
        if (AppState.instance.parentalGateSvc != null) Open();
        else AppState.OnInited += Open;
    }

    protected override void OnDestroy() => AppState.OnInited -= Open;

    private void OnMouseUpAsButtonMT() => Open();

    private void Open() =>
        AppState.instance.parentalGateSvc?.CreateUIView(
            success: _ => Tell("Come in!"),
            reject: _ => Tell("That was not right"),
            close: _ => Tell("Another time"));

    private void Tell(string outcome)
    {
        if (GetComponent<IText>() is { } caption) caption.Text = outcome;
    }
}
