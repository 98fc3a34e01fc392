using Kelvo.Engine;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Draws attention to its object: every few seconds the object swells and settles, first in width and then in height.</summary>
public sealed class PeriodicalBounce : Script
{
    private static readonly Curve Swell = new(new Key(0, 1), new Key(0.33f, 1.1f), new Key(0.67f, 0.95f), new Key(1, 1));

    public float Period = 4;
    public TouchEffectParameters TouchBounce = new();

    private StretchedObject stretched = null!;
    private double nextTimeStart;

    /// <summary>A wiggle, because whoever takes hold of an object first ends its wiggles, and then finds it at its size at rest.</summary>
    private Tween? bounce;

    private bool IsTouched => GetComponent<TouchButton>() is { IsTouched: true };

    protected override void OnStart()
    {
        stretched = StretchedObject.Of(SceneObject);
        nextTimeStart = Time.Now + RandomPause();
    }

    protected override void OnUpdate()
    {
        if (Time.Now < nextTimeStart) return;
        // A touched button already moves.
        if (IsTouched) return;
        nextTimeStart = Time.Now + TouchBounce.duration + RandomPause();
        bounce = Tweens.Run(0, 1, TouchBounce.duration, Stretch).With(Ease.Linear).For(Transform).As(nameof(Wiggles));
    }

    protected override void OnDisable()
    {
        // An object that is hidden in the middle of a bounce gets its size back at once.
        if (!SceneObject.ActiveInHierarchy) bounce?.Complete();
    }

    private float RandomPause() => Period * Rng.Range(0.8f, 1.1f);

    /// <summary>The height follows the same curve backwards.</summary>
    private void Stretch(float share) => stretched.Stretch(new(Swell.Evaluate(share), Swell.Evaluate(1 - share), 1));
}
