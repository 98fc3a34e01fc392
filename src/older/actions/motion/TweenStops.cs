using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stops only the oldest tween of an object's transform. The other tweens go on. Wiggles don't count, because an object that is stopped in
/// the middle of one would stay askew or too large.
/// </summary>
public sealed class ZJ_TweenStopBySceneObject : InstantAction
{
    public OwnerVar sceneObject = new();

    protected override void Work()
    {
        if (sceneObject.Value is not { } o) return;
        var oldest = Array.Find(Tweens.Of(o.Transform), tween => !tween.IsWiggle());
        oldest?.Stop();
    }
}

/// <summary>
/// Stops tween components of one object or of the whole scene. If the object itself has no tween component, the action does nothing.
/// </summary>
public sealed class XJ_RC_TweenMoveStop : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<string> id = new();

    /// <summary>The value <c>all</c> stops every tween component of the scene.</summary>
    public TweenKind tweenType;
    public Var<bool> includeChildren = false, inScene = false;

    protected override void Work()
    {
        if (sceneObject.Value is { } target && target.GetComponent<TweenComponent>()) Stop(target);
    }

    private void Stop(SceneObject o)
    {
        if (id.Bound) TweenComponent.StopNamed(id.Value);
        else if (tweenType == TweenKind.All || inScene.Value) TweenComponent.StopAll(tweenType);
        else TweenComponent.StopOn(o, tweenType, includeChildren.Value);
    }
}
