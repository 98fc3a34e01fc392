using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Games;

/// <summary>Sweeps a glint across a rounded panel, from its start to the opposite side. Then puts the glint back at its start.</summary>
[AlsoNamed("SweepGlint")]
public sealed class QY_GAS_BlickControl : MachineAction
{
    public Var<SceneObject?> go = new();
    public Var<float> timeBlick = 1f;

    /// <summary>The height of the glint above the panel's middle. Without a value, the glint starts where it lies.</summary>
    public Var<float> start = new();

    private RoundRectMesh? panel;
    private float time, from;

    public override void Enter()
    {
        panel = go.Value?.GetComponent<RoundRectMesh>();
        time = 0;
        from = start.Or(panel ? panel.roundRect.gradientPosition.y : 0);
        Show(from);
    }

    public override void Update()
    {
        if (time >= timeBlick.Value)
        {
            Finish();
            return;
        }
        time += Time.Delta;
        Show(from * (1 - 2 * time / timeBlick.Value));
    }

    public override void Exit() => Show(from);

    private void Show(float y)
    {
        if (panel) panel.roundRect.gradientPosition.y = y;
    }
}

/// <summary>
/// Looks up the time that belongs to a number. If the number is listed several times, the last entry counts. If the number is not listed,
/// the action does not finish. If there is no number to look up, the action finishes at once.
/// </summary>
[AlsoNamed("LookUpTime")]
public sealed class QY_GAS_CheckName : MachineAction
{
    public Var<int> stringVariable = new();
    public ArrayVar<int> compareTo = new();
    public ArrayVar<float> time = new();
    public Var<float> result = new();

    public override void Enter()
    {
        if (!stringVariable.Bound)
        {
            Finish();
            return;
        }
        // A number without a time counts as not listed.
        for (var i = Math.Min(compareTo.Length, time.Length) - 1; i >= 0; i--)
        {
            if (compareTo.Items[i] != stringVariable.Value) continue;
            result.Value = time.Items[i];
            Finish();
            return;
        }
    }
}
