using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Lets the drawn stroke pulse towards white while the finger strays.</summary>
public sealed class BlinkBehaviour : Script
{
    private readonly Color blinkColor = Color.White;
    private DrawingCurve drawingCurve = null!;
    private Color startColor;

    /// <summary>How white the stroke is now, from 0 to 1.</summary>
    private float currentLerpValue;
    private bool isBlinkIncrease;

    /// <summary>How white the stroke becomes at the peak of a pulse, from 0 to 1. At 0 or less the stroke does not pulse.</summary>
    public float BlinkMaxValue;

    public Material? Material;

    /// <summary>How much the whiteness changes in a second.</summary>
    public float BlinkLerpArgSpeed => 1 + MathF.Max(currentLerpValue, BlinkMaxValue);

    public static BlinkBehaviour Init(DrawingCurve drawingCurve, SceneObject holder, Color color)
    {
        var blink = holder.AddComponent<BlinkBehaviour>();
        blink.drawingCurve = drawingCurve;
        blink.startColor = color;
        return blink;
    }

    public void SetStartColor(Color color) => startColor = color;

    public void BlinkMeshedSceneObject()
    {
        if (BlinkMaxValue <= 0 && currentLerpValue <= 0) EndBlink();
        else StepBlink();
    }

    public void StepBlink() => Material!.Color = StepEntityBlink();

    public void EndBlink() => Material!.Color = startColor;

    public Color StepEntityBlink()
    {
        if (currentLerpValue >= BlinkMaxValue) isBlinkIncrease = false;
        else if (currentLerpValue <= 0) isBlinkIncrease = true;
        var target = isBlinkIncrease ? BlinkMaxValue : 0;
        currentLerpValue = Mathf.MoveTowards(currentLerpValue, target, Time.Delta * BlinkLerpArgSpeed);
        return Color.Lerp(startColor, blinkColor, currentLerpValue);
    }

    // A copy of a traced letter has the picture, but no stroke to follow.
    protected override void OnStart()
    {
        if (drawingCurve == null) Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (drawingCurve.DrawingEnded) BlinkMaxValue = 0;
        if (Material) BlinkMeshedSceneObject();
    }
}
