/*
 * Enter copies the inputs into fields, and Update runs one timer twice, first for the wait and
 * then for the fade, so later changes to the inputs have no effect.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>After a wait, fades a mesh out, or in if <see cref="alphaMoveBack"/> is set. The mesh can get another colour.</summary>
public sealed class QY_SUP_setAlpha : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> timeWait = new(), timeForMoveAlfa = new();
    public Var<bool> alphaMoveBack = new();
    public Var<Color> colorFade = new();

    private Material? mat;
    private Color color;
    private float time, wait, length;
    private bool waits, fadesIn;

    public override void Enter()
    {
        mat = sceneObject.Get<MeshRenderer>()?.Material;
        // Only red, green and blue matter here, because Update replaces the alpha.
        color = colorFade.Or(mat?.Color ?? Color.White);
        time = 0;
        wait = timeWait.Value;
        length = timeForMoveAlfa.Value;
        waits = wait != 0;
        fadesIn = alphaMoveBack.Value;
        if (!mat) Finish();
    }

    public override void Update()
    {
        time += Time.Delta;
        if (waits)
        {
            waits = time <= wait;
            // The fade counts from 0 in the next frame. With a wait of 1 and frames of 0.4, the
            // wait ends at 1.2, and the extra 0.2 is dropped.
            if (!waits) time = 0;
            return;
        }
        var share = Mathf.Progress(time, length);
        if (mat) mat.Color = color with { a = fadesIn ? share : 1 - share };
        if (time > length) Finish();
    }
}
