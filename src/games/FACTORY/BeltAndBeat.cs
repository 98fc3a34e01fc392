using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Moves the repeating picture on a belt. The action never finishes.</summary>
public sealed class QZ_MoveKonveerUV : MachineAction
{
    public enum MoveDirection { Left, Right }

    public OwnerVar konveer = new();

    /// <summary>
    /// In each frame, the picture moves by this many ten-thousandths of its width. The sign of the number does not count.
    /// </summary>
    public Var<float> speed = 0f;
    public MoveDirection moveDirection;

    private Material? belt;
    private float step;

    public override void Enter()
    {
        belt = konveer.Get<Renderer>()?.Material;
        var distance = MathF.Abs(speed.Value) / 10000;
        // The picture moves against its offset: a smaller offset moves it to the right.
        step = moveDirection == MoveDirection.Right ? -distance : distance;
    }

    public override void Update() => belt?.MainTextureOffset += new Vector2(step, 0);
}

/// <summary>
/// Waits for the time that has passed since the last half beat. For example, 0.2 seconds after a beat, the action waits for 0.2 seconds. A
/// wait until the next half beat would seem more natural, but old graphs may depend on the wait as it is.
/// </summary>
public sealed class TaktChecker : MachineAction
{
    public Var<float> taktLength = 0f;

    /// <summary>The time at which the beat began, in seconds since the scene was loaded. If it is 0, the action does not wait.</summary>
    public Var<float> startTime = 0f;

    private float left;

    public override void Enter()
    {
        if (startTime.Value == 0 || taktLength.Value == 0)
        {
            Finish();
            return;
        }
        var halfBeat = taktLength.Value / 2;
        left = (Time.SinceSceneLoad - startTime.Value) % halfBeat;
    }

    public override void Update()
    {
        left -= Time.Delta;
        if (left <= 0) Finish();
    }
}

/// <summary>
/// Stores a speed at which a clip lasts a whole number of beats, from one to nine. Of all such speeds, the one nearest to 1 is stored.
/// </summary>
public sealed class SpeedForTakt : InstantAction
{
    private const int MostBeats = 9;

    public OwnerVar owner = new();
    public Var<string> animName = "";
    public Var<float> taktLength = 0f, speedMult = new();

    public static float Fit(float length, float beat)
    {
        if (beat <= 0) return 1;
        var speeds = Enumerable.Range(1, MostBeats).Select(beats => length / beat / beats);
        return speeds.MinBy(speed => MathF.Abs(speed - 1));
    }

    protected override void Work()
    {
        if (owner.Get<Animation>()?[animName.Value] is { } clip) speedMult.Value = Fit(clip.Length, taktLength.Value);
    }
}
