using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

public sealed class WJ_ResetPlayingAnimation : ResetPlayingAnimation
{
    /// <summary>When true, the clips stop at their last frames instead of their first.</summary>
    public Var<bool> lastKey = false;

    protected override bool AtEnd => lastKey.Value;
}

/// <summary>Stops clips at a given time: on the owner only the clips that are playing, and on another object all clips.</summary>
[AlsoNamed("QZ_SetPlayingAnimationTime")]
public sealed class WJ_SetPlayingAnimationTime : VariableRepeatAction
{
    public OwnerVar sceneObject = new();
    public Var<float> animTime = 0f;
    public Var<bool> normalize = true;

    protected override void Work()
    {
        if (sceneObject.Get<Animation>() is not { } player) return;
        for (var i = 0; i < player.ClipCount; i++)
        {
            var state = player[i];
            if (sceneObject.IsOwner && !state.Playing) continue;
            var time = normalize.Value ? animTime.Value * state.Length : animTime.Value;
            player.Hold(state, Math.Clamp(time, 0, state.Length));
        }
    }
}

/// <summary>
/// Stops a clip at a given time. With <see cref="everyFrame"/>, the time is read again in each frame, but the other fields are only read on
/// entering the state.
/// </summary>
public sealed class Tovan_SetAnimTime : MachineAction
{
    public OwnerVar owner = new();
    public Var<string> animName = "";
    public Var<float> animTime = 0f;
    public Var<bool> normallize = false, everyFrame = false;

    /// <summary>When true, the time is counted backwards from the end of the clip.</summary>
    public Var<bool> revertTime = false;

    private Animation? player;
    private string clipName = "";
    private bool isShareOfLength, fromEnd;

    /// <summary>Looked up each time, because the clip may be added or replaced while the action runs.</summary>
    private AnimationState? State => player ? player[clipName] : null;

    public override void Enter()
    {
        player = owner.Get<Animation>();
        clipName = animName.Value;
        isShareOfLength = normallize.Value;
        fromEnd = revertTime.Value;
        // The text is the same as in older builds.
        if (State == null) EngineConsole.Log($"{owner} {player}");
        Update();
        if (!everyFrame.Value) Finish();
    }

    public override void Update()
    {
        if (State is not { } state) return;
        var time = isShareOfLength ? animTime.Value * state.Length : animTime.Value;
        if (fromEnd) time = state.Length - time;
        player!.Hold(state, time);
    }
}

/// <summary>Remembers the positions of its object and of all objects below it, and can put them back there.</summary>
public sealed class GetSetAnimationPosition : Script
{
    public List<Transform> transforms = [];
    public List<Vector3> positions = [];

    public void GetPosition()
    {
        transforms = [.. GetComponentsInChildren<Transform>(includeInactive: true)];
        positions = [.. transforms.Select(part => part.Position)];
    }

    public void SetPositionGo()
    {
        foreach (var (part, position) in transforms.Zip(positions))
            if (part) part.Position = position;
    }
}
