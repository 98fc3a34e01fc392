using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Prepares a row of stars, of which the child has won the first ones. The stars that are still missing are hidden. The graph shows the won
/// ones, except after the fifth star, when this action shows the whole row.
/// </summary>
[AlsoNamed("HideMissingStars")]
public sealed class XQ_AZB_StarController : InstantAction
{
    public ArrayVar<SceneObject?> stars = new();

    /// <summary>The number of stars that the child has won.</summary>
    public Var<int> activeStars = new();

    /// <summary>Gets the star before the first missing one. If no star is missing, the value stays.</summary>
    public Var<SceneObject?> lastStar = new();

    protected override void Work()
    {
        var firstMissing = activeStars.Value;
        if (firstMissing > 0 && firstMissing < stars.Length) lastStar.Value = stars[firstMissing - 1];
        if (activeStars.Value >= 5) ShowAll();
        else HideFrom(firstMissing);
    }

    private void ShowAll()
    {
        foreach (var star in stars.Items) star?.SetActive(true);
    }

    private void HideFrom(int firstMissing)
    {
        foreach (var star in stars.Items.Skip(firstMissing)) star?.SetActive(false);
    }
}
