using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves a place with its three slots sideways. The slots go round: a slot that leaves the row at one end shrinks away, and grows again at
/// the other end.
/// </summary>
public abstract class CarouselAction : MachineAction
{
    private const float SideScale = 0.7f;

    /// <summary>The distance from slot to slot.</summary>
    public Var<float> pitch = 700f;

    /// <summary>
    /// The wanted shift to the right, in slots. If it is 0, 3 or another multiple of 3, the first slot is in the middle. This slot holds
    /// the portrait's own band.
    /// </summary>
    public Var<int> stop = 0;
    public string? finishEvent;

    /// <summary>Where the place is, in slots.</summary>
    protected float Turn => Owner.Transform.LocalPosition.x / pitch.Value;

    protected void End()
    {
        Send(finishEvent);
        Finish();
    }

    protected void Show(float turn)
    {
        var place = Owner.Transform;
        place.LocalPosition = place.LocalPosition with { x = turn * pitch.Value };
        // The portrait's own band already lies at the right height in its slot, so the other bands get the same height.
        var firstSlot = place.FirstBelow();
        var ownBand = firstSlot.FirstBelow();
        var bandY = ownBand?.LocalPosition.y ?? 0;
        for (var i = 0; i < place.ChildCount; i++)
        {
            // The three slots go round in a ring, so no slot is more than 1.5 slots away from the middle.
            var aside = Mathf.Repeat(turn - i + 1.5f, 3) - 1.5f;
            var distance = MathF.Abs(aside);
            // A slot that is more than one slot away from the middle shrinks to nothing within the last half slot.
            var scale = distance <= 1 ? Mathf.Lerp(1, SideScale, distance) : Mathf.Lerp(SideScale, 0, (distance - 1) * 2);
            var slot = place.GetChild(i);
            slot.LocalScale = new(scale, scale, 1);
            // The position of a slot counts from the place, which has moved itself. The farther a slot is from the middle, the further back
            // it lies.
            slot.LocalPosition = new((aside - turn) * pitch.Value, 0, z: distance);
            if (slot.FirstBelow() is { } band) band.LocalPosition = band.LocalPosition with { y = bandY };
        }
    }
}

/// <summary>Rolls the place to its stop.</summary>
public sealed class RollBands : CarouselAction
{
    public Var<float> seconds = 0.3f;

    private float from, time;

    public override void Enter()
    {
        from = Turn;
        time = 0;
        Show(from);
    }

    public override void Update()
    {
        time += Time.Delta;
        var left = 1 - Mathf.Progress(time, seconds.Value);
        Show(Mathf.Lerp(stop.Value, from, left * left));
        if (left == 0) End();
    }
}

/// <summary>
/// Lets the place follow the finger, and stores its next stop when the finger lifts. Even a short swipe moves the place by a whole slot. A
/// tap on a side band moves this band to the middle.
/// </summary>
public sealed class SwipeBands : CarouselAction
{
    /// <summary>A shorter movement of the finger is a tap. The length is in slots.</summary>
    private const float LeastSwipe = 0.1f;

    /// <summary>
    /// Where the finger came down, where the place was at that moment, and how far the finger has moved since. All three are in slots.
    /// </summary>
    private float pressed, from, pulled;

    /// <summary>Stays true when the finger comes back to where it began.</summary>
    private bool isSwipe;
    private bool wasRolling;

    public override void Enter()
    {
        pressed = Finger.Point.x / pitch.Value;
        from = Turn;
        pulled = 0;
        isSwipe = false;
        wasRolling = MathF.Abs(from - stop.Value) > 0.01f;
    }

    public override void Update()
    {
        if (Finger.IsDown)
        {
            Finger.Keep();
            pulled = Finger.Point.x / pitch.Value - pressed;
            if (!IsShort(pulled)) isSwipe = true;
            Show(from + pulled);
            return;
        }
        // When a press is broken off, for example because the window loses the focus, the place goes back to its stop.
        if (!Finger.IsBrokenOff) ChooseStop();
        End();
    }

    private void ChooseStop()
    {
        if (isSwipe) stop.Value = (int)MathF.Round(from) + SwipedSlots();
        // Small children often tap twice. The second tap must not send away the band that the first tap has fetched.
        else if (!wasRolling) stop.Value -= TappedSlot();
    }

    private static bool IsShort(float way) => MathF.Abs(way) < LeastSwipe;

    /// <summary>A child who pulls a band to the middle and back again has only compared it.</summary>
    private int SwipedSlots() => IsShort(pulled) ? 0 : MathF.Sign(pulled) * (int)MathF.Max(1, MathF.Round(MathF.Abs(pulled)));

    private int TappedSlot() => (int)Math.Clamp(MathF.Round(pressed), -1, 1);
}

/// <summary>Lets the hint hand push the portrait's own bands back to the middle, until none of them stands aside.</summary>
public sealed class ShowBandHint : InstantAction
{
    /// <summary>The places that turn, and the objects that mark their middles. Place "2" is the centre, which does not turn.</summary>
    private static readonly (string place, string middle)[] Rows = [("1", "Top"), ("3", "Bottom")];

    public OwnerVar portrait = new();

    protected override void Work() => Hints.Next(NextMove);

    private Hint? NextMove()
    {
        var moves =
            from row in Rows
            let band = portrait.Value.GetChildByName(row.place)?.Transform.FirstBelow(2)
            let middle = portrait.Value.GetChildByName(row.middle)
            where band && middle && MathF.Abs(band.Position.x - middle.Transform.Position.x) > 1
            select Hint.Drag(band!.SceneObject, middle!);
        return moves.FirstOrDefault();
    }
}
