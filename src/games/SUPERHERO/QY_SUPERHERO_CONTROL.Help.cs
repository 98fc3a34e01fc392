using Kelvo.Engine;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

// While nobody pulls the hero, it rests, and now and then it demonstrates a shot.
public sealed partial class QY_SUPERHERO_CONTROL
{
    private const float Patience = 15, FirstPatience = 3, HandSeconds = 5, Slow = 0.5f;
    private const int ShownInVain = 10;

    private float idleFor, shownFor;
    private int timesShown;
    private bool showsShot, slowed;

    private void AwaitPull()
    {
        var isDemonstrating = showsShot && helpHandEnable.Value;
        if (idleFor > 0.4f && !isDemonstrating) TurnTowards(0);
        if (idleFor > Patience) BeginShowing();
        idleFor += Time.Delta;
        if (!aiming) return;
        if (hero.Rotation != Quaternion.Identity) Globals.Set(CloudOff, false);
        aiming = false;
        Flutter?.Play();
        Rest();
    }

    private void BeginShowing()
    {
        if (XJ_HelpHandControl.instanc?.GetProces() == true)
        {
            idleFor -= HandSeconds;
            return;
        }
        showsShot = true;
        idleFor = 0;
        timesShown++;
        StateMachine.Broadcast(handForce);
    }

    /// <summary>Demonstrates a shot. The pull grows until the path reaches the right letter, and then stays the same.</summary>
    private void ShowShot()
    {
        if (idleFor <= 0.9f) return;
        if (!letter) shownFor = idleFor;
        Slingshot.Face(hero, 15 * shownFor);
        StretchCloak(shownFor * 0.9f);
        SetTrajectoryPoints(hero.LocalPosition, hero.Right * (75 * shownFor));
        if (timesShown > ShownInVain && Time.Scale > 0)
        {
            Time.Scale = Slow;
            slowed = true;
            // With -1, the next demonstration is not counted.
            timesShown = -1;
        }
        if (idleFor <= 2.5f) return;
        showsShot = false;
        EndSlowMotion();
        Slingshot.Face(hero, 0);
        Rest();
    }

    private void Rest()
    {
        RelaxCloak();
        OffHand();
        DropAim();
    }

    /// <summary>Ends the slow motion. If the game has been paused in the meantime, it stays paused.</summary>
    private void EndSlowMotion()
    {
        if (slowed && Time.Scale == Slow) Time.Scale = 1;
        slowed = false;
    }
}
