using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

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
