using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Moves the fill level of a glass and of its first child to a value over some seconds.</summary>
[AlsoNamed("ChangeGlassLevel")]
public sealed class JW_COO_GlassControl : MachineAction
{
    private static readonly int Level = Shader.PropertyId("_OffsetY");

    public OwnerVar owner = new();
    public Var<float> nextValue = 0f, time = 0f;

    private Material? glass, fill;
    private float seconds, startValue;

    public override void Enter()
    {
        glass = owner.Get<Renderer>()?.Material;
        fill = owner.Value.Descend(0)?.GetComponent<Renderer>()?.Material;
        seconds = 0;
        startValue = glass?.GetFloat(Level) ?? 0;
        // The fill may have had another level than the glass. Now it gets the level of the glass.
        Show(0);
    }

    public override void Update()
    {
        seconds += Time.Delta;
        var share = Mathf.Progress(seconds, time.Value);
        Show(share);
        if (share >= 1) Finish();
    }

    private void Show(float share)
    {
        var level = Mathf.Lerp(startValue, nextValue.Value, share);
        glass?.SetFloat(Level, level);
        fill?.SetFloat(Level, level);
    }
}
