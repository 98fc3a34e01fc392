using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Draws attention to its object: every few seconds the object swells and settles, first in width and then in height.</summary>
public sealed class PeriodicalBounce : Script
{
    private static readonly Curve Swell = new(new Key(0, 1), new Key(0.33f, 1.1f), new Key(0.67f, 0.95f), new Key(1, 1));

    public float Period = 4;
    public TouchEffectParameters TouchBounce = new();

    private double nextTimeStart;

    private bool IsTouched => GetComponent<TouchButton>() is { IsTouched: true };

    protected override void OnStart() => nextTimeStart = Time.Now + RandomPause();

    protected override void OnUpdate()
    {
        if (Time.Now < nextTimeStart) return;
        // A touch changes the same scale, so the bounce would not end with the scale at rest.
        if (IsTouched) return;
        nextTimeStart = Time.Now + TouchBounce.duration + RandomPause();
        StartRoutine(Bounce());
    }

    private float RandomPause() => Period * Rng.Range(0.8f, 1.1f);

    private IEnumerator Bounce()
    {
        var size = Transform.LocalScale;
        var shown = size;
        try
        {
            var duration = TouchBounce.duration;
            var passed = 0f;
            while (passed < duration)
            {
                passed += Time.Delta;
                var share = passed / duration;
                // The object gets another size meanwhile when the window changes or its button grows in. A touch only stretches it.
                if (Transform.LocalScale != shown && !IsTouched) size = Transform.LocalScale;
                // The height follows the same curve backwards.
                shown = Vector3.Scale(size, new(Swell.Evaluate(share), Swell.Evaluate(1 - share), 1));
                Transform.LocalScale = shown;
                yield return Wait.FrameEnd;
            }
        }
        finally
        {
            // When the object is hidden in the middle of a bounce, it gets its size back too.
            if (Transform.LocalScale == shown || IsTouched) Transform.LocalScale = size;
        }
    }
}
