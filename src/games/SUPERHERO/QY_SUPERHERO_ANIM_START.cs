using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Brings the hero to its place in one of four ways. The same way is never used twice in a row.</summary>
[AlsoNamed("BringInHero")]
public sealed class QY_SUPERHERO_ANIM_START : MachineAction
{
    private const int Mirrored = 1;
    private const float Z = -12, StarsAboveHead = 45;

    /// <summary>
    /// The hero's feet come to stand <see cref="standartSize"/> below this position. Without a value, it is the place where the hero was at
    /// first.
    /// </summary>
    public Var<Vector3> positionPlayer = new();
    public Var<float> standartSize = 300f;
    public Var<SceneObject?> flashTrail = new(), blackHole = new(), starsInHead = new();

    /// <summary>The way that was chosen last.</summary>
    private int oldAnim;
    private Vector3 posEnd;
    private Tween? entrance;

    public override void Enter()
    {
        // The last entrance has moved the hero, perhaps in another state of the graph.
        var first = Owner.Remembered(() => new FirstPlace(Owner.Transform.Position));
        posEnd = positionPlayer.Or(first.Position);
        // The hero arrives in this size, so it is also measured in this size.
        Owner.Transform.LocalScale = Vector3.One;
        Fit();
        var hasWriting = Owner.FirstChild()?.Name is { } name && (name.Contains("LETTER") || name.Contains("MILK"));
        var ways = Enumerable.Range(1, 4).Where(way => way != oldAnim);
        // Nobody can read mirrored writing.
        if (hasWriting) ways = ways.Where(way => way != Mirrored);
        oldAnim = Rng.Pick([.. ways]);
        Audio.PlaySound($"GAMES/SUPERHERO/pers_in_{oldAnim}");
        entrance = Come(Owner.Transform).For(Owner.Transform).Then(Arrive);
    }

    /// <summary>A hero whose entrance is cut short is at its place at once.</summary>
    public override void Exit() => entrance?.Complete();

    private void Fit()
    {
        if (Owner.GetComponentInChildren<PolygonCollider2D>() is not { } outline || starsInHead.Value?.Transform is not { } stars)
        {
            // "There is no polygon collider on the food". Missing stars are logged with the same text.
            Log.Info("Нет полигонколайдера на еде");
            return;
        }
        var half = outline.Bounds.Size.y / 2;
        stars.LocalPosition = stars.LocalPosition with { y = half + StarsAboveHead };
        posEnd.y += half - standartSize.Value;
    }

    private Tween Come(Transform hero) => oldAnim switch
    {
        Mirrored => FlyPast(hero),
        2 => Hop(hero, new(-1600, -1300, Z), height: 300, jumps: 1),
        3 => Hop(hero, new(-2400, -320, Z), height: 50, jumps: 5),
        _ => Grow(hero),
    };

    private Sequence FlyPast(Transform hero)
    {
        flashTrail.Value?.SetActive(true);
        hero.Position = new(2500, -110, Z);
        hero.LocalScale = new(-1, 1, 1);
        return new Sequence()
            .Append(hero.MoveTo(new(-700, -350, Z), seconds: 0.75f))
            .Append(hero.JumpTo(posEnd, height: 100, count: 1, seconds: 0.75f));
    }

    private Tween Hop(Transform hero, Vector3 from, float height, int jumps)
    {
        hero.Position = from;
        hero.LocalScale = Vector3.One;
        return hero.JumpTo(posEnd, height, jumps, seconds: 1);
    }

    private Tween Grow(Transform hero)
    {
        // The machine of the black hole closes it again.
        blackHole.Value?.SetActive(true);
        hero.Position = posEnd;
        hero.LocalScale = new(0, 0, 1);
        return hero.ScaleTo(Vector3.One, 0.5f).After(1);
    }

    private void Arrive()
    {
        Owner.Transform.LocalScale = Vector3.One;
        Owner.Transform.Position = posEnd;
        flashTrail.Value?.SetActive(false);
        Finish();
    }

    private sealed record FirstPlace(Vector3 Position);
}
