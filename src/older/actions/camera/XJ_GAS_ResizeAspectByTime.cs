using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Zooms the main camera evenly, in real time. The zoom goes on when the state is left.</summary>
[AlsoNamed("XJ_CON_ResizeAspectByTime")]
public sealed class XJ_GAS_ResizeAspectByTime : MachineAction
{
    public Var<float> TargetOrthographicSize = new(), _Time = 0f;

    public override void Enter()
    {
        if (Camera.Main is { } view) StartRoutineFor(view, Zoom(view));
        else Finish();
    }

    private IEnumerator Zoom(Camera view)
    {
        var from = view.Size;
        var began = Time.Real;
        var share = 0f;
        while (share < 1 && view)
        {
            share = Mathf.Progress(Time.Real - began, _Time.Value);
            view.Size = Mathf.Lerp(from, TargetOrthographicSize.Or(from), share);
            yield return null;
        }
        Finish();
    }
}
