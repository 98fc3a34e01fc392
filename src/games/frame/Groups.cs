using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Replaces the children of a group by slots with one character each. The window layouts expect such slots. The characters giggle when they
/// are touched.
/// </summary>
public sealed class CastGroup : InstantAction
{
    public OwnerVar group = new();
    public Var<string> id = "";
    public Var<int> count = 0;

    protected override void Work()
    {
        if (group.Value?.Transform is not { } holder) return;
        holder.DiscardChildren();
        for (var i = 0; i < count.Value; i++)
        {
            var character = Characters.Create(id.Value, holder.AddChild("Slot"));
            if (character) character.AddComponent<Ticklish>();
            else Log.Error($"there is no character \"{id.Value}\"");
        }
    }
}

/// <summary>
/// Counts the characters below an object aloud. Each character moves when its number is said. With <see cref="seats"/> it also jumps to a
/// seat of its own.
/// </summary>
public sealed class CountOff : MachineAction
{
    private const float LongestIntroduction = 7, LongestNumber = 1.1f, FlightSeconds = 0.45f;

    /// <summary>A flying character is this far in front of its seat, so that nothing hides it.</summary>
    private const float FlyingDepth = -250;

    /// <summary>A seated character is this far in front of its seat.</summary>
    private const float SeatedDepth = -2;

    public OwnerVar target = new();

    /// <summary>Each child of this object is the seat of one character, and gets the event "Seated" when the character lands.</summary>
    public Var<SceneObject?> seats = new();

    /// <summary>The scale of a character on its seat.</summary>
    public Var<float> scale = 1f;

    /// <summary>The least time from one number to the next.</summary>
    public Var<float> seconds = 0.55f;

    /// <summary>Plays a sound for each character instead of saying its number.</summary>
    public bool silent;

    /// <summary>The movement that each character does when it is counted, or when it has landed on its seat.</summary>
    public string movement = "PERS_RADOST";

    private Character[] members = [];
    private int counted;

    /// <summary>The seconds since the last number, or since the state began.</summary>
    private float waited;

    public override void Enter()
    {
        members = target.Value?.GetComponentsInChildren<Character>() ?? [];
        counted = 0;
        waited = 0;
    }

    public override void Update()
    {
        waited += Time.Delta;
        if (!silent && IsVoiceBusy()) return;
        if (counted > 0 && waited < Pause()) return;
        if (counted == members.Length)
        {
            Finish();
            return;
        }
        counted++;
        Count(members[counted - 1]);
    }

    /// <summary>Before each number the count waits until the narrator is silent, but only up to a longest time.</summary>
    private bool IsVoiceBusy()
    {
        var longest = counted == 0 ? LongestIntroduction : LongestNumber;
        return Narrator.IsSpeaking && waited < longest;
    }

    /// <summary>The last character has to land before the action finishes.</summary>
    private float Pause() => counted < members.Length ? seconds.Value : MathF.Max(seconds.Value, FlightSeconds);

    private void Count(Character member)
    {
        waited = 0;
        if (!member) return;
        if (silent) Audio.PlaySound("JUMP");
        else Narrator.Say($"{counted}");

        // When there are more characters than seats, the last characters stay in their places.
        if (seats.Value?.Transform is { } row && counted <= row.ChildCount) Seat(member, row.GetChild(counted - 1));
        else member.Puppet?.Play(movement);
    }

    private void Seat(Character member, Transform seat)
    {
        var body = member.Transform;
        body.SetParent(seat);
        body.LocalPosition = body.LocalPosition with { z = FlyingDepth };
        body.LocalRotation = Quaternion.Identity;
        body.ScaleTo(new Vector3(scale.Value, scale.Value, 1), FlightSeconds);
        body.JumpLocalTo(new(0, 0, FlyingDepth), height: 160, count: 1, FlightSeconds).Then(() =>
        {
            body.LocalPosition = new(0, 0, SeatedDepth);
            member.Puppet?.Play(movement);
            StateMachine.Send(seat.SceneObject, "Seated");
        });
    }
}
