using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Gives a letter to each empty key. Keys that already have a letter keep it.</summary>
[AlsoNamed("FillEmptyKeys")]
public sealed class QY_PHONE_LATTERRANDOM() : LetterDealer(keepsLetters: true);

/// <summary>Colours a key and sets its glow.</summary>
public class QY_PHONE_COLOR_SET : MachineAction
{
    private static readonly int Touch = Shader.PropertyId("_Touch");

    public Var<SceneObject?> go = new();

    /// <summary>Without it, the key keeps its colour.</summary>
    public Var<Color> color = new();
    public Var<float> intensiv = new();

    protected Material? material;

    public override void Enter()
    {
        Colour();
        if (intensiv.Bound) Glow(intensiv.Value);
        Finish();
    }

    protected void Colour()
    {
        material = go.Value?.GetComponent<Renderer>()?.Material;
        material?.Color = color.Or(material.Color);
    }

    protected void Glow(float strength) => material?.SetFloat(Touch, strength);
}

/// <summary>
/// Lets a key glow up for <see cref="time"/> seconds, and down again for as long. Without an intensity, the key glows up to 1.
/// </summary>
[AlsoNamed("LightUpKey")]
public sealed class QY_PHONE_COLOR : QY_PHONE_COLOR_SET
{
    public Var<float> time = 0.4f;

    private float elapsed, seconds;

    public override void Enter()
    {
        elapsed = 0;
        seconds = time.Value;
        Colour();
    }

    public override void Update()
    {
        elapsed += Time.Delta;
        if (elapsed >= 2 * seconds)
        {
            Glow(0);
            // From now on, another action may set the glow, which Exit must not switch off.
            material = null;
            Finish();
            return;
        }
        var fromPeak = MathF.Abs(elapsed / seconds - 1);
        Glow(intensiv.Or(1) * (1 - fromPeak));
    }

    public override void Exit() => Glow(0);
}
