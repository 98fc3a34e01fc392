using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A tractor with a wagon for each wanted kind. A wagon shows its sample, and has a seat for each food that is to be found.
/// </summary>
public sealed class Cart : Script
{
    private const float WagonLength = 555, TractorLength = 340, SeatRow = 232, WidestSeat = 96, SampleScale = 0.37f;

    public SceneObject samples = null!, right = null!, wagons = null!, tractor = null!;
    public SceneObject wagon = null!, seat = null!;

    /// <summary>Couples new wagons for the foods that have just been made.</summary>
    public void Couple()
    {
        wagons.Transform.DiscardChildren();
        var kinds = Children.Of(samples);
        var rear = -(kinds.Length * WagonLength + TractorLength) / 2;
        foreach (var (i, sample) in kinds.Index()) AddWagon(sample, rear + (i + 0.5f) * WagonLength);
        tractor.Transform.LocalPosition = tractor.Transform.LocalPosition with { x = -rear - TractorLength / 2 };
    }

    /// <summary>
    /// Makes a food the child of the next free seat of its wagon, and gives that seat; null for a food that is not wanted.
    /// </summary>
    public SceneObject? Book(SceneObject food)
    {
        var free = wagons.Transform.Find($"{food.Name}/Seats")?.Children.FirstOrDefault(each => !each.GetComponentInChildren<Character>());
        if (!free) return null;
        food.Transform.SetParent(free);
        // From here on it must not take taps from what lies behind it.
        Destroy(food.GetComponent<CircleCollider2D>());
        return free.SceneObject;
    }

    private void AddWagon(SceneObject sample, float x)
    {
        var made = Clone(wagon, wagons).Transform;
        (made.Name, made.LocalPosition) = (sample.Name, new(x, 0, 0));
        sample.Transform.SetParent(made.Find("Sign"));
        (sample.Transform.LocalPosition, sample.Transform.LocalScale) = (new(0, 0, -2), new(SampleScale, SampleScale, 1));
        sample.AddComponent<Ticklish>();
        sample.SetActive(true);
        var count = Children.Of(right).Count(food => food.Name == sample.Name);
        var step = MathF.Min(WidestSeat, SeatRow / Math.Max(1, count - 1));
        for (var i = 0; i < count; i++)
        {
            var place = Clone(seat, made.Find("Seats"));
            (place.Name, place.Transform.LocalPosition) = ($"{i + 1}", new((i - (count - 1) / 2f) * step, 0, -2 * i));
        }
    }
}
