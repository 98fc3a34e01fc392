using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;

namespace Kelvo.ToolKit.Games;

/// <summary>New guests take the places behind the counter. One of them may sleep, and a sleeping guest wants nothing.</summary>
public sealed class SeatGuests : KitchenStep
{
    private const float RowWidth = 1280, WidestGap = 380, Largest = 0.72f, Shoulders = 375;

    public CharacterLoader loader = null!;
    public SceneObject snore = null!;

    /// <summary>The machine of the guest who sleeps.</summary>
    public Graph sleeper = null!;
    public Var<bool> oneSleeps = false;

    protected override IEnumerator Steps()
    {
        Rng.Shuffle(loader.aliensTemplates);
        loader.CreateAliens();
        Transform[] guests = [.. loader.parent!.Transform.Children];
        var gap = MathF.Min(WidestGap, RowWidth / Math.Max(1, guests.Length - 1));
        var sleeping = oneSleeps.Value ? Rng.Range(0, guests.Length) : -1;
        foreach (var (i, guest) in guests.Index())
        {
            // Each guest stands a little behind the guest to the left, so that neighbours who overlap never have the same depth.
            guest.LocalPosition = new((i - (guests.Length - 1) / 2f) * gap, 0, 2 * i);
            // Many guests are drawn smaller, so that their shoulders fit side by side.
            GrowIn(guest, MathF.Min(Largest, gap / Shoulders));
            var puppet = guest.GetComponent<Character>()!.Puppet!;
            if (i == sleeping)
            {
                puppet.Play("PERS_SLEEP");
                puppet.mood = Mood.Asleep;
                Bubble(snore, guest);
                guest.SceneObject.AddComponent<StateMachine>().Graph = sleeper;
                continue;
            }
            puppet.Play("PERS_HELLO");
            puppet.mood = Mood.Smile;
            guest.SceneObject.AddComponent<Asks>();
        }
        // The next stage begins at once, while the guests are still growing in.
        yield break;
    }
}

/// <summary>All guests do a movement, the sleeper too.</summary>
public sealed class GuestsPerform : InstantAction
{
    public SceneObject guests = null!;
    public string movement = "";

    protected override void Work()
    {
        foreach (var puppet in guests.GetComponentsInChildren<Puppet>()) puppet.Play(movement);
    }
}
