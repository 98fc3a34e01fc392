using Kelvo.Engine;
using JollyDishes;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>Tells the hint hand the way from the front of the fuel to the end of the stroke that is being filled.</summary>
[AlsoNamed("ShowFuelHint")]
public sealed class QY_GAS_LetterHelpHand : MachineAction
{
    private const string FirstPlay = "QY/GSS/FirstPlay";
    private const float Interval = 0.1f;

    public Var<Vector3> OriginPos = new();
    public Var<SceneObject?> sceneObject = new();
    public Var<float> step = 20f;

    /// <summary>The corners of the play area. Without a corner, the area has no end on that side.</summary>
    public Var<Vector2> max = Vector2.One * float.PositiveInfinity, min = Vector2.One * float.NegativeInfinity;

    /// <summary>Set to true whenever a new stroke begins.</summary>
    public Var<bool> Success = new();

    /// <summary>False from a press between <see cref="min"/> and <see cref="max"/> until the finger lifts or the state is left.</summary>
    public Var<bool> ActiveSwitch = new();

    /// <summary>Has no effect, but old scenes set it.</summary>
    public Var<bool> SkillManagerSwitch = new();
    public ArrayVar<Vector3> ArrayTargetPos = new();

    private JD4_PipeSystem[] chains = [];

    /// <summary>The index of the latest stroke that has begun, or -1 before the first stroke.</summary>
    private int stroke;
    private float time;

    /// <summary>True in the first play ever, until the hand has been told to show itself.</summary>
    private bool forced;

    public override void Enter()
    {
        chains = JD4_PipeSystem.OnChildrenOf(sceneObject.Value);
        stroke = -1;
        time = 0;
        forced = !PlayerPrefs.HasKey(FirstPlay);
        ArrayTargetPos.Clear();
        Poll();
    }

    public override void Update()
    {
        // Both messages are kept from older builds. They report that the hint hand is switched off or on.
        if (InputMT.GetMouseButtonDown() && IsPointerInside()) Switch(on: false, "Hand off send need event");
        if (InputMT.GetMouseButtonUp()) Switch(on: true, "Hand ON send need event");
        time += Time.Delta;
        if (time < Interval) return;
        time = 0;
        Poll();
        if (!forced) return;
        forced = false;
        Globals.Set("Omnix/Hand/ForceHand", true);
        PlayerPrefs.SetString(FirstPlay, "true");
    }

    public override void Exit()
    {
        // The hint hand keeps its path until it gets another one, but hints after this state must not trace the letter.
        QY_Set_Help_Array.SetArray(null);
        // The finger that has filled the last stroke is still down, and this action will not see its release.
        ActiveSwitch.Value = true;
    }

    private void Switch(bool on, string note)
    {
        ActiveSwitch.Value = on;
        Log.Info(note);
    }

    private bool IsPointerInside() => Camera.Main?.ScreenToWorld(InputMT.mousePosition) is { } at
        && at.x > min.Value.x && at.x < max.Value.x && at.y > min.Value.y && at.y < max.Value.y;

    private void Poll()
    {
        var latest = Array.FindLastIndex(chains, static chain => chain.activated);
        // The child may have to tap the beginning of the next stroke. The hand shows it as soon as the stroke before is full.
        if (latest >= 0 && latest < chains.Length - 1 && chains[latest].IsFull) latest++;
        if (latest > stroke)
        {
            Success.Value = true;
            stroke = latest;
        }
        else if (stroke >= 0) Trace(chains[stroke]);
    }

    private void Trace(JD4_PipeSystem chain)
    {
        var front = chain.PointAtProgress(chain.PipeProgress);
        // While the stroke waits for a tap, or the graph has stopped its flow, the hand only points at the front of the fuel.
        if (!chain.activated)
        {
            SendPath(front, [front]);
            return;
        }
        var spacing = MathF.Max(step.Value, 1);
        var pointsThatFit = (int)((chain.TotalLength - chain.PipeProgress) / spacing);
        // The hand gets one point less than would fit, for old scenes.
        var count = pointsThatFit - 1;
        // Near the end of the stroke, the hand keeps its last path.
        if (count < 1) return;
        var path = new Vector3[count];
        for (var i = 0; i < count; i++) path[i] = chain.PointAtProgress(chain.PipeProgress + i * spacing);
        // The last point moves on to the end of the stroke.
        path[^1] = chain.PointAtProgress(chain.TotalLength);
        SendPath(front, path);
    }

    private void SendPath(Vector3 front, Vector3[] path)
    {
        OriginPos.Value = front;
        ArrayTargetPos.Set(path);
        // The hint hand takes no new path while it is showing a hint, so the path is sent again at every poll.
        QY_Set_Help_Array.SetArray(new ArrayVar<Vector3>(path));
    }
}
