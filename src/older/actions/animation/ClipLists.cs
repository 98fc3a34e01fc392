using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stores a clip's present time in seconds. With <see cref="normalized"/> it stores the time as a share of the clip's length.
/// </summary>
[AlsoNamed("JD2_GetAnimTime")]
public class JD1_GetAnimTime : RepeatableAction
{
    public OwnerVar sceneObject = new();
    public Var<string> animName = "";
    public Var<float> time = new();
    public bool normalized;

    protected virtual float Seconds(AnimationState state) => state.Time;

    protected override void Work()
    {
        if (sceneObject.Value is not { } target) return;
        if (target.GetComponent<Animation>() is not { } player) Log.Warning("Missing animation component: " + target.Name);
        else if (player[animName.Value] is not { } state) Log.Warning("Missing animation: " + animName.Value);
        else time.Value = normalized ? state.NormalizedTime : Seconds(state);
    }
}

/// <summary>
/// Works like <see cref="JD1_GetAnimTime"/>, but without <c>normalized</c> it stores the length of the whole clip in seconds.
/// </summary>
[AlsoNamed("JD3_GetAnimTime")]
public sealed class QV_GetAnimTime : JD1_GetAnimTime
{
    protected override float Seconds(AnimationState state) => state.Length;
}

/// <summary>Stores the name of an object's clip by index. An index without a clip gives the last clip.</summary>
public sealed class QV_GetAnimByIndex : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<int> index = 0;
    public Var<string> animName = new();

    protected override void Work()
    {
        if (sceneObject.Get<Animation>() is { ClipCount: > 0 } player)
            animName.Value = (player.ElementAtOrDefault(index.Value) ?? player.Last()).Name;
    }
}

/// <summary>Switches an animation on. A clip that is already playing goes on. The action never finishes.</summary>
public sealed class ZJ_ReEnableAnimationComponent : MachineAction
{
    public OwnerVar sceneObject = new();

    public override void Enter() => sceneObject.Get<Animation>()?.Enabled = true;
}

/// <summary>Gives an object clips, each under its own name. The action never finishes.</summary>
public sealed class AddAnimations : MachineAction
{
    public OwnerVar owner = new();
    public ArrayVar<Clip> Animations = new();

    public override void Enter()
    {
        var player = owner.Value?.GetOrAddComponent<Animation>();
        foreach (var clip in Animations.Items.Where(clip => clip)) player?.AddClip(clip);
    }
}

/// <summary>Copies a clip's name into a variable, whether the object has such a clip or not.</summary>
public sealed class GetAnimClipName : InstantAction
{
    /// <summary>Has no effect.</summary>
    public OwnerVar sceneObject = new();
    public Var<string> animName = "", Store = new();

    protected override void Work() => Store.Value = animName.Value;
}

/// <summary>Draws one of the names by weight. A name without a weight has the weight 1. If all weights are 0, nothing is stored.</summary>
public sealed class QX_GetRandomAnimationName : InstantAction
{
    /// <summary>Has no effect.</summary>
    public OwnerVar sceneObject = new();
    public List<Var<string>> animationNames = [];
    public List<Var<float>> weights = [];
    public Var<string> storeAnimationName = new();

    protected override void Work()
    {
        var index = Draws.Weighted(weights, animationNames.Count);
        if (index >= 0) storeAnimationName.Value = animationNames[index].Value;
    }
}

/// <summary>Draws one of the movements whose flags are on, and stores its name. If no flag is on, it stores nothing.</summary>
public sealed class WJ_RandFoodAnim : InstantAction
{
    public Var<bool> PERS_PodPalcem = false, PERS_RADOST = false, PERS_RADOSTx3 = false, PERS_SUPERradost = false, PERS_URA = false;
    public Var<bool> PERS_ISPUG = false, PERS_Love = false, PERS_MORGANIE = false, PERS_SMEH = false, PERS_VZRIV = false;
    public Var<bool> PERS_OGLYADIVANIE = false, PERS_OGLYADIVANIE_1 = false, PERS_UDIVLENIE = false, PERS_UDIVLENIE_1 = false;
    public Var<bool> PERS_NEDOVOLEN = false, PERS_NEDOVOLEN_1 = false, PERS_PRIG = false, PERS_PRIG_1 = false;
    public Var<bool> PERS_PLYUSHCHIT = false, PERS_PLYUSHCHIT_1 = false, PERS_DROZH = false, PERS_DROZH_1 = false;
    public Var<bool> PERS_VYPUCHIT = false, PERS_VYPUCHIT_1 = false;
    public Var<string> storeString = new();

    protected override void Work()
    {
        // Each flag is named like its movement.
        var flags = Array.FindAll(GetType().GetFields(), field => field.GetValue(this) is Var<bool> { Value: true });
        if (flags.Length > 0) storeString.Value = Rng.Pick(flags).Name;
    }
}
