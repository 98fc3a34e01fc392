using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Shows a weight by its number, by the same number of dots for children who cannot read yet, and by its size.</summary>
public sealed class LiftWeight : Component
{
    public RichText? number;

    /// <summary>A drawing with the parts DOTS_1 to DOTS_10.</summary>
    public Picture? dots;
    public float smallest = 0.74f, growth = 0.035f;

    public void Show(int weight)
    {
        number!.Text = $"{weight}";
        dots!.Show(dots.File, $"DOTS_{weight}");
        var size = smallest + growth * weight;
        Transform.LocalScale = new(size, size, 1);
    }
}
