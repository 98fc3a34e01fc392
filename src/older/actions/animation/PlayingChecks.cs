using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of checks on an object's animation. A missing object counts as not playing, and then the check ends at once.</summary>
public abstract class PlayingCheck : ObjectRepeatAction
{
    public OwnerVar animObj = new();

    protected override OwnerVar Named => animObj;

    public override void Enter()
    {
        base.Enter();
        if (!Target) Finish();
    }
}

/// <summary>Branches on whether an object plays any clip.</summary>
[AlsoNamed("JD1_WJ_IsAnimationPlaying", "JD2_WJ_IsAnimationPlaying", "JD3_WJ_IsAnimationPlaying")]
public sealed class WJ_IsAnimationPlaying : PlayingCheck
{
    public string? isTrue, isFalse;
    public Var<bool> isRecursive = false, storeResult = new();

    protected override void Work()
    {
        var playing = Target.IsAnimationPlaying(isRecursive: isRecursive.Value);
        storeResult.Value = playing;
        Send(playing ? isTrue : isFalse);
    }
}

/// <summary>Stores whether an object plays the named clip. Without a name, any clip counts.</summary>
[AlsoNamed("QZ_IsAnimationPlaying")]
public sealed class AnimationIsPlayingWithName : PlayingCheck
{
    public Var<string> AnimName = "";
    public Var<bool> isPlaying = new();

    protected override void Work() => isPlaying.Value = Target.IsAnimationPlay(AnimName.Value);
}

/// <summary>Branches on whether an object plays the named clip. Without a name or an animation no event is sent.</summary>
public sealed class WJ_AnimationIsPlayingWithName : InstantAction
{
    public OwnerVar animObj = new();
    public Var<string> AnimName = "";
    public string? isPlaying, isNotPlaying;

    protected override void Work()
    {
        if (AnimName.Value != "" && animObj.Get<Animation>())
            Send(animObj.Value.IsAnimationPlay(AnimName.Value) ? isPlaying : isNotPlaying);
    }
}
