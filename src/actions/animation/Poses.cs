using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

internal static class Poses
{
    /// <summary>Shows that moment of the clip and stays there.</summary>
    public static void Hold(this Animation player, AnimationState state, float time)
    {
        state.Time = time;
        state.Enabled = true;
        player.Sample();
        state.Enabled = false;
    }
}

/// <summary>Stops what the objects play, at its first frame, and the sounds of those names.</summary>
public class ResetPlayingAnimation : InstantAction
{
    public List<OwnerVar> sceneObject = [];

    protected virtual bool AtEnd => false;

    protected override void Work()
    {
        foreach (var entry in sceneObject)
            if (entry.Get<Animation>() is { } player) Reset(player);
    }

    private void Reset(Animation player)
    {
        foreach (var state in player)
        {
            if (!state.Playing) continue;
            player.Hold(state, AtEnd ? state.Length : 0);
            PlayingSounds.Stop(state.Name);
        }
    }
}

public sealed class WJ_ResetPlayingAnimation : ResetPlayingAnimation
{
    /// <summary>The pose is taken from the last frame instead.</summary>
    public Var<bool> lastKey = false;

    protected override bool AtEnd => lastKey.Value;
}

/// <summary>Holds the owner's playing clips at a moment, or all clips of another object.</summary>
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

/// <summary>Holds a named clip at a moment; only the time is read anew in each frame.</summary>
public sealed class Tovan_SetAnimTime : MachineAction
{
    public OwnerVar owner = new();
    public Var<string> animName = "";
    public Var<float> animTime = 0f;
    public Var<bool> normallize = false, everyFrame = false;

    /// <summary>Counts from the clip's end.</summary>
    public Var<bool> revertTime = false;

    private Animation? player;
    private AnimationState? state;
    private bool isShare, fromEnd;

    public override void Enter()
    {
        player = owner.Get<Animation>();
        state = player?[animName.Value];
        isShare = normallize.Value;
        fromEnd = revertTime.Value;
        if (state == null) EngineConsole.Log($"{owner} {player}");
        else Update();
        if (state == null || !everyFrame.Value) Finish();
    }

    public override void Update()
    {
        if (!player) return;
        var time = isShare ? animTime.Value * state!.Length : animTime.Value;
        if (fromEnd) time = state!.Length - time;
        player.Hold(state!, time);
    }
}

/// <summary>Remembers where its object and all below it are, and puts them back there.</summary>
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
