using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Zooms the main camera evenly, in real time.</summary>
[AlsoNamed("XJ_CON_ResizeAspectByTime")]
public sealed class XJ_GAS_ResizeAspectByTime : MachineAction
{
    public Var<float> TargetOrthographicSize = 0f, _Time = 0f;

    private float from;

    /// <summary>The share of the time that has passed. The action finishes one frame after this share has reached 1.</summary>
    private float share;

    private double began;

    public override void Enter()
    {
        from = Camera.Main?.Size ?? 0;
        began = Time.Real;
        share = 0;
        Update();
    }

    public override void Update()
    {
        if (share >= 1)
        {
            Finish();
            return;
        }
        share = Mathf.Progress(Time.Real - began, _Time.Value);
        Camera.Main?.Size = Mathf.Lerp(from, TargetOrthographicSize.Value, share);
    }
}
