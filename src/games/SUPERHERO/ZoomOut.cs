using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Takes the game's camera from a close-up back to the whole scene.</summary>
public sealed class ZoomOut : TweenAction
{
    public Var<Vector3> to = new();
    public Var<float> seconds = 1f;

    protected override IEnumerable<Tween> Begin(Transform thing)
    {
        var view = thing.GetComponent<Camera>()!;
        var whole = thing.GetComponent<GameCamera>()!;
        var closeUp = view.Size;
        yield return thing.MoveTo(to.Value, seconds.Value).With(Ease.InOutSine);
        yield return Tweens.Run(0, 1, seconds.Value, Widen).For(view).With(Ease.InOutSine);

        // The window may change during the zoom, so its end is not fixed at the beginning.
        void Widen(float share) => view.Size = Mathf.Lerp(closeUp, whole.WholeSize, share);
    }
}
