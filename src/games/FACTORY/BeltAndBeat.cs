using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Scrolls the repeating picture of a belt. Does not finish.</summary>
public sealed class QZ_MoveKonveerUV : MachineAction
{
    public enum MoveDirection { Left, Right }

    public OwnerVar konveer = new();

    /// <summary>Ten-thousandths of the picture's width in a frame; its sign does not count.</summary>
    public Var<float> speed = 0f;
    public MoveDirection moveDirection;

    private Material? belt;
    private float step;

    public override void Enter()
    {
        belt = konveer.Get<Renderer>()?.Material;
        var distance = MathF.Abs(speed.Value) / 10000;
        step = moveDirection == MoveDirection.Right ? -distance : distance;
    }

    public override void Update() => belt?.MainTextureOffset += new Vector2(step, 0);
}

/// <summary>Waits as long again as the present half beat has lasted, and not for its end: graphs are timed by that.</summary>
public sealed class TaktChecker : MachineAction
{
    public Var<float> taktLength = 0f;

    /// <summary>When the beat began, in seconds since the scene was loaded; with 0 there is no wait.</summary>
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

/// <summary>Stores the speed nearest to 1 at which a clip lasts one to nine whole beats.</summary>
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
