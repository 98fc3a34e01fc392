using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Shows a star for each round at the top of the view. The stars of won rounds shine. The object is a child of the camera.
/// </summary>
public sealed class ProgressStars : Script
{
    private const float Spacing = 104, BelowTop = 84, BoardMargin = 44;

    /// <summary>The size of the camera for which the stars have the scale 1.</summary>
    private const float FullView = 768;

    /// <summary>A pale star whose first child is the shining one.</summary>
    public SceneObject? star;

    /// <summary>The board hangs behind the stars, so that they stand out from any background.</summary>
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

    // The camera can zoom, and the window can get another size. So the stars are fitted to the view in every frame.
    protected override void OnLateUpdate()
    {
        if (!view) return;
        var scale = view.Size / FullView;
        Transform.LocalScale = new(scale, scale, 1);
        Transform.LocalPosition = Transform.LocalPosition with { y = view.Size - BelowTop * scale };
    }
}
