using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Moves the repeating picture on a belt. The action never finishes.</summary>
[AlsoNamed("RunBelt")]
public sealed class QZ_MoveKonveerUV : MachineAction
{
    public enum MoveDirection { Left, Right }

    public OwnerVar konveer = new();

    /// <summary>
    /// In each frame, the picture moves by this many ten-thousandths of its width. The sign of the number does not count.
    /// </summary>
    public Var<float> speed = 113f;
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
/// Stores a speed at which a clip lasts a whole number of beats, from one to nine. Of all such speeds, the one nearest to 1 is stored.
/// </summary>
public sealed class SpeedForTakt : InstantAction
{
    private const int MostBeats = 9;

    public OwnerVar owner = new();

    /// <summary>Without a name, the object's default clip is measured.</summary>
    public Var<string> animName = new();
    public Var<float> taktLength = 0f, speedMult = new();

    public static float Fit(float length, float beat)
    {
        if (beat <= 0) return 1;
        var speeds = Enumerable.Range(1, MostBeats).Select(beats => length / beat / beats);
        return speeds.MinBy(speed => MathF.Abs(speed - 1));
    }

    protected override void Work()
    {
        if (owner.Get<Animation>() is not { } player) return;
        var name = animName.Or(player.Clip?.Name ?? "");
        if (player[name] is { } clip) speedMult.Value = Fit(clip.Length, taktLength.Value);
    }
}
