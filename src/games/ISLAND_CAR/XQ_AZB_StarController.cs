using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Hides the stars beyond a count. The other stars stay as they are, because the graph shows them.</summary>
public sealed class XQ_AZB_StarController : InstantAction
{
    private const int FullCount = 5;

    public ArrayVar<SceneObject?> stars = new();
    public Var<int> activeStars = new();

    /// <summary>If there are stars beyond the count, gets the last star before them.</summary>
    public Var<SceneObject?> lastStar = new();

    protected override void Work()
    {
        var count = activeStars.Value;
        var hasStarsBeyond = count < stars.Length;
        if (count > 0 && hasStarsBeyond) lastStar.Value = stars[count - 1];
        // Old scenes expect that a full count shows all stars.
        if (count >= FullCount)
        {
            foreach (var star in stars.Items) star?.SetActive(true);
            return;
        }
        foreach (var star in stars.Items.Skip(count)) star?.SetActive(false);
    }
}
