using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Meshes;

/// <summary>A hand that fades in at the outer end of a dotted line, slides to the centre and fades out.</summary>
[AlsoNamed("CuttingHand")]
public sealed class ZQ_PIC_Hand : Script
{
    public SceneObject? DotLine;
    public float speed = 400, appearTime = 0.5f;

    /// <summary>The depth at which the hand moves. Without it the hand keeps its own.</summary>
    public float? zPos;

    /// <summary>The line runs from p1, at the pizza's centre, to p2, at the pizza's edge.</summary>
    public Vector2 p1, p2;

    private float SlideTime => speed > 0 ? Vector2.Distance(p1, p2) / speed : 0;

    /// <summary>Measures the line, and returns how many seconds the hand needs to show it.</summary>
    public float math()
    {
        if (DotLine) (p1, p2) = DottedCuts.Ends(DotLine);
        return 2 * appearTime + SlideTime;
    }

    public void go()
    {
        StopAllRoutines();
        StartRoutine(Move());
    }

    public IEnumerator Move()
    {
        // The hand may still be growing. If that only stopped, the hand would stay small.
        Tweens.Complete(Transform);
        var depth = zPos ?? Transform.Position.z;
        Transform.Position = new(p2.x, p2.y, depth);
        Appear();
        yield return Wait.Seconds(appearTime);
        yield return Transform.MoveTo(new(p1.x, p1.y, depth), SlideTime);
        DisAppear();
        // A caller that waits for Move also waits until the hand is gone.
        yield return Wait.Seconds(appearTime);
    }

    public void Stop()
    {
        StopAllRoutines();
        Tweens.Complete(Transform);
        ZQ_CAK_Appear_Disappear.HideAll(SceneObject);
    }

    public void Appear() => ZQ_CAK_Appear_Disappear.FadeAll(SceneObject, appear: true, appearTime);
    public void DisAppear() => ZQ_CAK_Appear_Disappear.FadeAll(SceneObject, appear: false, appearTime);
}

/// <summary>Makes the hand show the first dotted line below <see cref="DotLineParent"/>. Without a line, the hand does not move.</summary>
[AlsoNamed("StartCuttingHand")]
public sealed class ZQ_PIC_HandGo : InstantAction
{
    public OwnerVar Hand = new();

    /// <summary>Without a value the hand keeps its own.</summary>
    public Var<float> appearTime = new(), speed = new(), zPos = new();
    public Var<float> storeTime = new();
    public Var<SceneObject?> DotLineParent = new();

    protected override void Work()
    {
        if (Hand.Get<ZQ_PIC_Hand>() is not { } hand) return;
        hand.appearTime = appearTime.Or(hand.appearTime);
        hand.speed = speed.Or(hand.speed);
        if (zPos.Bound) hand.zPos = zPos.Value;
        if (DotLineParent.Value?.Transform is not { ChildCount: > 0 } lines) return;
        hand.DotLine = lines.GetChild(0).SceneObject;
        storeTime.Value = hand.math();
        hand.go();
    }
}
