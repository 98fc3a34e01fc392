using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>A star for each round at the top of the view; those of won rounds shine. Its object is a child of the camera.</summary>
public sealed class ProgressStars : Script
{
    private const float Spacing = 104, BelowTop = 84, FullView = 768, BoardMargin = 44;

    /// <summary>A pale star whose first child is the shining one.</summary>
    public SceneObject? star;

    /// <summary>Hangs behind the stars, so that they can be seen on every sky and nothing passes right behind them.</summary>
    public RoundRectMesh? board;

    private readonly List<Transform> stars = [];
    private Camera? view;

    public void Lay(int rounds)
    {
        for (var i = 0; i < rounds; i++)
        {
            var place = Clone(star!, Transform).Transform;
            place.LocalPosition = new((i - (rounds - 1) / 2f) * Spacing, 0, 0);
            stars.Add(place);
        }
        board?.size = board.size with { x = rounds * Spacing + BoardMargin };
    }

    /// <summary>Rounds count from 1.</summary>
    public void Light(int round)
    {
        if (round > stars.Count) return;
        var shining = stars[round - 1].GetChild(0);
        shining.SceneObject.SetActive(true);
        shining.ScaleTo(1, 0.5f).With(Ease.OutBack);
        Sparkles.At(shining.SceneObject);
        Audio.PlaySound("STAR");
    }

    protected override void OnWake() => view = GetComponentInParents<Camera>();

    // The stars are fitted to the view every frame, since games zoom and windows change.
    protected override void OnLateUpdate()
    {
        if (!view) return;
        var scale = view.Size / FullView;
        Transform.LocalScale = new(scale, scale, 1);
        Transform.LocalPosition = Transform.LocalPosition with { y = view.Size - BelowTop * scale };
    }
}
