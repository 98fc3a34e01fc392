using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.Legacy.ToolKit;

/// <summary>For the gallery: a touch, and the start, open the app's gate; the text beside it tells the outcome.</summary>
public sealed class ParentalGateDoor : Script
{
    protected override void OnStart()
    {
        // When the app begins with this scene, it has no gate yet.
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
