using System.Collections;
using Kelvo.Engine;

namespace JollyDishes;

/// <summary>Makes a button pulse while the button can be used.</summary>
[AlsoNamed("ButtonPulse")]
public sealed class ZX_ToolkitButtonBouncer : Script, ZX_IPollInteractiveSharedControl
{
    /// <summary>The object that pulses. Null means the object of this component.</summary>
    public Transform? BounceTarget;
    public float StartDelay = 1;
    public int Cycles = 2;
    public float TweenInDuration = 0.1f, TweenOutDuration = 0.5f;
    public Ease TweenInEase = Ease.InQuad, TweenOutEase = Ease.OutQuad;
    public float OriginalScale = 1, TargetScale = 1.1f;
    public float IntervalInsideCycle = 0.1f, IntervalBetweenCyclesMin = 0.5f, IntervalBetweenCyclesMax = 1;

    private bool canExecute;
    private Routine? bounceRoutine;

    public bool CanExecute
    {
        get => canExecute;
        set
        {
            canExecute = value;
            if (canExecute) StartBouncing();
            else StopBouncing();
        }
    }

    /// <summary>A tween that has begun runs to its end, so the target can stay enlarged until the next pulse.</summary>
    public void StopBouncing()
    {
        bounceRoutine?.Stop();
        bounceRoutine = null;
    }

    // Hiding the object has ended the routine.
    protected override void OnEnable()
    {
        if (canExecute) StartBouncing();
    }

    private void StartBouncing()
    {
        // When the object is hidden, the routine ends, but bounceRoutine still holds it.
        var isBouncing = bounceRoutine is { Done: false };
        if (isBouncing || !IsActiveAndEnabled) return;
        bounceRoutine = StartRoutine(Pulse(BounceTarget ? BounceTarget : Transform));
    }

    private IEnumerator Pulse(Transform target)
    {
        yield return Wait.Seconds(StartDelay);
        while (true)
        {
            for (var i = 0; i < Cycles; i++)
            {
                yield return Scale(TargetScale, TweenInDuration, TweenInEase);
                yield return Scale(OriginalScale, TweenOutDuration, TweenOutEase);
                yield return Wait.Seconds(IntervalInsideCycle);
            }
            yield return Wait.Seconds(Rng.Range(IntervalBetweenCyclesMin, IntervalBetweenCyclesMax));
        }

        Tween Scale(float to, float seconds, Ease ease) => target.ScaleTo(new Vector3(to, to, target.LocalScale.z), seconds).With(ease);
    }
}
