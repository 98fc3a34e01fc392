using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A tractor with a wagon for each kind of food that the child has to find. A wagon has a sign with a sample of its kind, and a seat for
/// each food of this kind.
/// </summary>
public sealed class Cart : Script
{
    private const float LongestTrain = 1960, TractorLength = 340, Coupling = 22, SampleScale = 0.36f;

    // The length of a wagon without its seats. The first length is for a wagon with its sign at the rear, and the second length is for a
    // wagon with its sign on a post.
    private const float SignRoom = 200, BareRoom = 56;

    // The sizes of a wagon's body and of a seat in the drawings.
    private const float BodyLength = 500, SeatWidth = 96, SeatHeight = 70;
    private const float WidestSeat = 140, NarrowestSeat = 115;

    // At this height and scale, the sign is above the passengers and below the foods that look out of their hideouts.
    private const float PostHeight = 290, PostedScale = 0.9f;

    private const string Question = "AMBAR_SC/WHO";

    /// <summary>The parent of the foods that the child has to find.</summary>
    public SceneObject right = null!;
    public SceneObject samples = null!, wagons = null!, tractor = null!;
    public SceneObject wagon = null!, seat = null!;

    /// <summary>Whether the last food that was booked was caught before the narrator had asked for all that are missing.</summary>
    private bool isQuestionOpen;

    /// <summary>
    /// Builds new wagons for the foods that have just been made. If the seats would become too narrow, the signs are put on posts, which
    /// leaves more room for the seats.
    /// </summary>
    public void Couple()
    {
        wagons.Transform.DiscardChildren();
        var kinds = Children.Of(samples);
        var counts = Array.ConvertAll(kinds, CountFoodsLike);
        var seats = counts.Sum();
        var roomForSeats = LongestTrain - LengthWithoutSeats(kinds.Length, posted: false);
        var posted = seats * NarrowestSeat > roomForSeats;
        var lengthWithoutSeats = LengthWithoutSeats(kinds.Length, posted);
        var step = MathF.Min(WidestSeat, (LongestTrain - lengthWithoutSeats) / Math.Max(1, seats));
        var x = -(lengthWithoutSeats + seats * step) / 2;
        foreach (var (sample, count) in kinds.Zip(counts))
        {
            var length = AddWagon(sample, x, count, step, posted);
            x += length + Coupling;
        }
        var front = x - Coupling;
        tractor.Transform.LocalPosition = tractor.Transform.LocalPosition with { x = front + TractorLength / 2 };
    }

    /// <summary>
    /// Puts a food onto the next free seat of its wagon, and returns the seat. Returns null if there is no free seat for the food.
    /// </summary>
    public SceneObject? Book(SceneObject food)
    {
        var free = wagons.Transform.Find(food.Name) is { } home ? FreeSeat(home) : null;
        if (!free) return null;
        food.Transform.SetParent(free);
        // The food must no longer catch taps on the things behind it.
        Destroy(food.GetComponent<CircleCollider2D>());
        isQuestionOpen = Narrator.HasMoreToSay;
        WishForMissing();
        return free.SceneObject;
    }

    /// <summary>The name of a food that was caught early cuts the question short. Then the question is asked again.</summary>
    public void FinishQuestion()
    {
        if (isQuestionOpen) AskForMissing();
    }

    /// <summary>
    /// Asks for the foods that are still missing. After an early catch the question may already wait to be said, and is not asked twice.
    /// </summary>
    public void AskForMissing()
    {
        var question = WishForMissing();
        if (!Narrator.HasYetToSay(Question)) Narrator.SayNext(question);
    }

    private static Transform? FreeSeat(Transform wagon) =>
        wagon.Find("Seats")!.Children.FirstOrDefault(seat => !seat.GetComponentInChildren<Character>());

    /// <summary>Makes the names of the foods that are still missing the new wish, and returns its lines.</summary>
    private string[] WishForMissing()
    {
        Wish.Forget();
        string[] missing = [.. wagons.Transform.Children.Where(each => FreeSeat(each)).Select(each => each.Name)];
        if (missing.Length == 0) return [];
        string[] lines = [Question, .. missing];
        Wish.Add(lines);
        return lines;
    }

    private int CountFoodsLike(SceneObject sample) => Children.Of(right).Count(food => food.Name == sample.Name);

    private static float Room(bool posted) => posted ? BareRoom : SignRoom;

    /// <summary>There is a coupling between two wagons, but none between the front wagon and the tractor.</summary>
    private static float LengthWithoutSeats(int wagons, bool posted) =>
        wagons * Room(posted) + (wagons - 1) * Coupling + TractorLength;

    /// <summary>Builds a wagon and returns its length.</summary>
    private float AddWagon(SceneObject sample, float rear, int seats, float step, bool posted)
    {
        var newWagon = Clone(wagon, wagons).Transform;
        var length = Room(posted) + seats * step;
        var size = step / SeatWidth;
        newWagon.Name = sample.Name;
        newWagon.LocalPosition = new(rear, 0, 0);
        newWagon.Find("Body")!.LocalScale = new(length / BodyLength, 1, 1);
        newWagon.Find("Front")!.LocalPosition = new(length, 0, 0);
        sample.Transform.SetParent(newWagon.Find("Sign"));
        sample.Transform.LocalPosition = new(0, 0, -2);
        sample.Transform.LocalScale = new(SampleScale, SampleScale, 1);
        sample.AddComponent<Asks>();
        sample.SetActive(true);
        // Each seat is a little in front of the seat to its left.
        for (var i = 0; i < seats; i++)
        {
            var place = Clone(seat, newWagon.Find("Seats")).Transform;
            place.Name = $"{i + 1}";
            place.LocalScale = new(size, size, 1);
            place.LocalPosition = new((i + 0.5f) * step, SeatHeight * size, -2 * i);
        }
        if (posted) RaiseSign(newWagon, length);
        return length;
    }

    /// <summary>Puts the sign on a post in the middle of the wagon. The seats then begin where the sign was.</summary>
    private static void RaiseSign(Transform wagon, float length)
    {
        var sign = wagon.Find("Sign")!;
        var seats = wagon.Find("Seats")!;
        sign.LocalPosition = sign.LocalPosition with { x = length / 2, y = PostHeight };
        sign.LocalScale = new(PostedScale, PostedScale, 1);
        sign.Find("Post")!.SceneObject.SetActive(true);
        seats.LocalPosition = seats.LocalPosition with { x = BareRoom / 2 };
    }
}
