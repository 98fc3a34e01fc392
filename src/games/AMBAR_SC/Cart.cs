using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A tractor with a wagon for each wanted kind. A wagon shows its sample, and has a seat for each food that is to be found.
/// </summary>
public sealed class Cart : Script
{
    private const float LongestTrain = 1980, TractorLength = 340, SignRoom = 200, Coupling = 22, SampleScale = 0.36f;

    // The sizes at which a wagon's body and a seat are drawn.
    private const float BodyLength = 500, SeatWidth = 96, SeatHeight = 70;
    private const float WidestSeat = 140;

    public SceneObject samples = null!, right = null!, wagons = null!, tractor = null!;
    public SceneObject wagon = null!, seat = null!;

    /// <summary>Couples new wagons for the foods that have just been made. The fewer they are, the larger their seats.</summary>
    public void Couple()
    {
        wagons.Transform.DiscardChildren();
        var kinds = Children.Of(samples);
        var foods = Children.Of(right);
        var unseated = TractorLength + kinds.Length * (SignRoom + Coupling);
        var step = MathF.Min(WidestSeat, (LongestTrain - unseated) / Math.Max(1, foods.Length));
        var x = -(unseated + foods.Length * step) / 2;
        foreach (var sample in kinds) x += AddWagon(sample, x, foods.Count(food => food.Name == sample.Name), step) + Coupling;
        tractor.Transform.LocalPosition = tractor.Transform.LocalPosition with { x = x + TractorLength / 2 - Coupling };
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

    /// <summary>Gives the wagon's length.</summary>
    private float AddWagon(SceneObject sample, float rear, int seats, float step)
    {
        var (made, length, size) = (Clone(wagon, wagons).Transform, SignRoom + seats * step, step / SeatWidth);
        (made.Name, made.LocalPosition) = (sample.Name, new(rear, 0, 0));
        made.Find("Body")!.LocalScale = new(length / BodyLength, 1, 1);
        made.Find("Front")!.LocalPosition = new(length, 0, 0);
        sample.Transform.SetParent(made.Find("Sign"));
        (sample.Transform.LocalPosition, sample.Transform.LocalScale) = (new(0, 0, -2), new(SampleScale, SampleScale, 1));
        sample.AddComponent<Ticklish>();
        sample.SetActive(true);
        for (var i = 0; i < seats; i++)
        {
            var place = Clone(seat, made.Find("Seats")).Transform;
            (place.Name, place.LocalScale) = ($"{i + 1}", new(size, size, 1));
            place.LocalPosition = new((i + 0.5f) * step, SeatHeight * size, -2 * i);
        }
        return length;
    }
}
