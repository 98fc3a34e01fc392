using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>The usual drag, but the released thing shrinks as softly as it has grown.</summary>
public sealed class Drag : WJ_FollowMouse
{
    public override void Exit()
    {
        var heldSize = Dragged ? Dragged.WorldScale.x : 0;
        base.Exit();
        if (Dragged && ScaleTime.Value > 0) Dragged.SceneObject.AddComponent<SoftShrinking>().Begin(heldSize, ScaleTime.Value);
    }
}

/// <summary>
/// Shows a thing larger than it is, until it has shrunk to its own size. The thing is larger only while the frame is drawn, so that all
/// other code can measure and resize it as usual.
/// </summary>
public sealed class SoftShrinking : Script
{
    private float firstSize, seconds, secondsLeft;

    /// <summary>How many times larger than its own size the thing is shown at first.</summary>
    private float? growth;

    /// <param name="size">The scale in the world with which the thing was shown until now.</param>
    /// <param name="duration">The seconds that the shrinking takes.</param>
    public void Begin(float size, float duration)
    {
        firstSize = size;
        seconds = duration;
        secondsLeft = duration;
    }

    protected override void OnLateUpdate()
    {
        secondsLeft -= Time.Delta;
        if (secondsLeft <= 0)
        {
            Destroy(this);
            return;
        }
        // The thing may have been given a new size or parent in the frame in which it was released.
        growth ??= firstSize / Transform.WorldScale.x;
        if (float.IsFinite(growth.Value) && growth > 0) StartRoutine(EnlargeWhileDrawn(Mathf.Lerp(1, growth.Value, secondsLeft / seconds)));
    }

    private IEnumerator EnlargeWhileDrawn(float factor)
    {
        var own = Transform.LocalScale;
        Transform.LocalScale = new(own.x * factor, own.y * factor, own.z);
        yield return Wait.FrameEnd;
        Transform.LocalScale = own;
    }
}
