using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Hides the stars beyond a count. The full count is five, and then all stars are shown.</summary>
public sealed class XQ_AZB_StarController : InstantAction
{
    private const int FullCount = 5;

    public ArrayVar<SceneObject?> stars = new();
    public Var<int> activeStars = new();

    /// <summary>Gets the last star within the count, but only if there are more stars than the count.</summary>
    public Var<SceneObject?> lastStar = new();

    protected override void Work()
    {
        var count = activeStars.Value;
        if (count > 0 && count < stars.Length) lastStar.Value = stars[count - 1];
        if (count >= FullCount)
        {
            foreach (var star in stars.Items) star?.SetActive(true);
            return;
        }
        foreach (var star in stars.Items.Skip(count)) star?.SetActive(false);
    }
}
