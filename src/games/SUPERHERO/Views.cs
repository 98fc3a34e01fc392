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

/// <summary>After a wait, fades a mesh out, or in if <see cref="alphaMoveBack"/> is set. The mesh gets a given colour.</summary>
public sealed class QY_SUP_setAlpha : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> timeWait = new(), timeForMoveAlfa = new();
    public Var<bool> alphaMoveBack = new();
    public Var<Color> colorFade = new();

    private Material? mat;
    private float time;

    public override void Enter()
    {
        mat = sceneObject.Get<MeshRenderer>()?.Material;
        time = -timeWait.Value;
        if (!mat) Finish();
    }

    public override void Update()
    {
        time += Time.Delta;
        if (time < 0) return;
        var share = Mathf.Progress(time, timeForMoveAlfa.Value);
        var alpha = alphaMoveBack.Value ? share : 1 - share;
        if (mat) mat.Color = colorFade.Value with { a = alpha };
        if (share == 1) Finish();
    }
}
