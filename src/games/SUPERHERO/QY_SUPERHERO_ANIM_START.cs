using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>The hero comes to its place in one of four ways, never in the same one twice running.</summary>
public sealed class QY_SUPERHERO_ANIM_START : MachineAction
{
    private const int Mirrored = 1;
    private const float Z = -12;

    /// <summary>The hero's feet come to stand <see cref="standartSize"/> below it.</summary>
    public Var<Vector3> positionPlayer = new();
    public Var<float> standartSize = 300f;
    public Var<SceneObject?> flashTrail = new(), blackHole = new(), starsInHead = new();

    private int oldAnim;
    private Vector3 posEnd;
    private Tween? entrance;

    public override void Enter()
    {
        posEnd = positionPlayer.Value;
        Fit();
        var hasWriting = Owner.FirstChild()?.Name is { } name && (name.Contains("LETTER") || name.Contains("MILK"));
        oldAnim = Rng.Pick([.. Enumerable.Range(1, 4).Where(way => way != oldAnim && !(hasWriting && way == Mirrored))]);
        Audio.PlaySound($"GAMES/SUPERHERO/pers_in_{oldAnim}");
        entrance = Come(Owner.Transform).For(Owner.Transform).Then(Arrive);
    }

    public override void Exit() => entrance?.Stop();

    private void Fit()
    {
        if (Owner.GetComponentInChildren<PolygonCollider2D>() is not { } outline || starsInHead.Value?.Transform is not { } stars)
        {
            Log.Info("Нет полигонколайдера на еде");
            return;
        }
        var half = outline.Bounds.Size.y / 2;
        stars.LocalPosition = stars.LocalPosition with { y = half + 45 };
        posEnd.y += half - standartSize.Value;
    }

    private Tween Come(Transform hero)
    {
        (hero.Position, hero.LocalScale) = oldAnim switch
        {
            Mirrored => (new(2500, -110, Z), new(-1, 1, 1)),
            2 => (new(-1600, -1300, Z), Vector3.One),
            3 => (new(-2400, -320, Z), Vector3.One),
            _ => (posEnd, new Vector3(0, 0, 1)),
        };
        if (oldAnim == Mirrored) flashTrail.Value?.SetActive(true);
        if (oldAnim == 4) blackHole.Value?.SetActive(true);
        return oldAnim switch
        {
            Mirrored => new Sequence().Append(hero.MoveTo(new(-700, -350, Z), 0.75f)).Append(hero.JumpTo(posEnd, 100, 1, 0.75f)),
            2 => hero.JumpTo(posEnd, 300, 1, 1),
            3 => hero.JumpTo(posEnd, 50, 5, 1),
            _ => hero.ScaleTo(Vector3.One, 0.5f).After(1),
        };
    }

    private void Arrive()
    {
        Owner.Transform.LocalScale = Vector3.One;
        Owner.Transform.Position = posEnd;
        flashTrail.Value?.SetActive(false);
        Finish();
    }
}
