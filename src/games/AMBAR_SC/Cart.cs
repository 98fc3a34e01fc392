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
    private const float WidestSeat = 140, NarrowestSeat = 115;

    // From a seat to one of the back row, in the units of a seat.
    private static readonly Vector3 BackRow = new(0, 84, 24);

    public SceneObject samples = null!, right = null!, wagons = null!, tractor = null!;
    public SceneObject wagon = null!, seat = null!;

    /// <summary>
    /// Couples new wagons for the foods that have just been made. Where their seats would get small, they sit in two rows.
    /// </summary>
    public void Couple()
    {
        wagons.Transform.DiscardChildren();
        var kinds = Children.Of(samples);
        var counts = kinds.Select(sample => Children.Of(right).Count(food => food.Name == sample.Name)).ToArray();
        var unseated = TractorLength + kinds.Length * (SignRoom + Coupling);
        var rows = counts.Sum() * NarrowestSeat > LongestTrain - unseated ? 2 : 1;
        var across = counts.Sum(count => Across(count, rows));
        var step = MathF.Min(WidestSeat, (LongestTrain - unseated) / MathF.Max(1, across));
        var x = -(unseated + across * step) / 2;
        foreach (var (sample, count) in kinds.Zip(counts)) x += AddWagon(sample, x, count, rows, step) + Coupling;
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

    /// <summary>How many seats wide so many are: those of the back row stand in the gaps of the front row.</summary>
    private static float Across(int seats, int rows) => 1 + (seats - 1f) / rows;

    /// <summary>Gives the wagon's length.</summary>
    private float AddWagon(SceneObject sample, float rear, int seats, int rows, float step)
    {
        var (made, length, size) = (Clone(wagon, wagons).Transform, SignRoom + Across(seats, rows) * step, step / SeatWidth);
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
            place.LocalPosition = new((Across(i + 1, rows) - 0.5f) * step, SeatHeight * size, -2 * i);
            if (i % rows == 1) Raise(place);
        }
        return length;
    }

    /// <summary>Puts a seat on a high chair in the back row. Its tick stays on the wagon's side.</summary>
    private static void Raise(Transform place)
    {
        place.LocalPosition += Vector3.Scale(BackRow, place.LocalScale);
        place.Find("Tick")!.LocalPosition -= BackRow;
        place.Find("Chair")!.SceneObject.SetActive(true);
    }
}
