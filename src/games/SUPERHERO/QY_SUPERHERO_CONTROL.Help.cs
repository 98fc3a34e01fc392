using Kelvo.Engine;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

// While nobody pulls the hero, it rests, and now and then it demonstrates a shot.
public sealed partial class QY_SUPERHERO_CONTROL
{
    /// <summary>The seconds until the hero demonstrates a shot. In the first game, the first demonstration comes earlier.</summary>
    private const float Patience = 15, FirstPatience = 3;

    /// <summary>If the hint hand is busy, the hero waits this many seconds longer.</summary>
    private const float HandSeconds = 5;

    /// <summary>The seconds after which a hero that was let go turns back.</summary>
    private const float RestAfter = 0.4f;

    /// <summary>
    /// <see cref="BeginShowing"/> sets <see cref="idleFor"/> back to 0. After that, the hero starts to move when <see cref="idleFor"/>
    /// reaches <see cref="ShowFrom"/>, and the demonstration ends at <see cref="ShowUntil"/>.
    /// </summary>
    private const float ShowFrom = 0.9f, ShowUntil = 2.5f;

    /// <summary>How fast the angle, the speed of the shot and the cloak grow in a demonstration.</summary>
    private const float DegreesPerSecond = 15, SpeedPerSecond = 75, StretchPerSecond = 0.9f;

    /// <summary>After this many demonstrations, the next is shown in slow motion.</summary>
    private const int ShownInVain = 10;
    private const float Slow = 0.5f;

    private float idleFor, shownFor;
    private int timesShown;
    private bool showsShot, slowed;

    /// <summary>
    /// Whether the hero demonstrates a shot. While the graph has set <see cref="helpHandEnable"/> to false, the hero only rests, even if
    /// <see cref="showsShot"/> is true.
    /// </summary>
    private bool IsDemonstrating => showsShot && helpHandEnable.Or(true);

    /// <summary>Whether the graph has set <see cref="helpHandEnable"/> to false in the middle of a demonstration.</summary>
    private bool IsBrokenOff => showsShot && shownFor > 0 && !IsDemonstrating;

    /// <summary>When the path meets the board of a letter, <see cref="ShotRay"/> stores this letter in <see cref="letter"/>.</summary>
    private bool PathReachesLetter => letter is { Alive: true };

    private void AwaitPull()
    {
        if (idleFor > RestAfter && !IsDemonstrating) TurnTowards(0);
        if (idleFor > Patience) BeginShowing();
        idleFor += Time.Delta;
        if (aiming) EndAim();
    }

    private void EndAim()
    {
        // An aim that has not turned the hero leaves the flag set, for old scenes.
        var hasTurned = hero.Rotation != Quaternion.Identity;
        if (hasTurned) Globals.Set(AimingFlag, false);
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
        shownFor = 0;
        idleFor = 0;
        timesShown++;
        StateMachine.Broadcast(handForce);
    }

    /// <summary>Demonstrates a shot. The pull grows until the path of the shot reaches the right letter.</summary>
    private void ShowShot()
    {
        if (idleFor <= ShowFrom) return;
        if (!PathReachesLetter) shownFor = idleFor;
        Slingshot.Face(hero, DegreesPerSecond * shownFor);
        StretchCloak(StretchPerSecond * shownFor);
        SetTrajectoryPoints(hero.Position, hero.Right * (SpeedPerSecond * shownFor));
        // The time scale is 0 while the game is paused. A paused game must not go on.
        if (timesShown > ShownInVain && Time.Scale > 0)
        {
            Time.Scale = Slow;
            slowed = true;
            // The next demonstration counts as number 0, for old scenes.
            timesShown = -1;
        }
        if (idleFor > ShowUntil) EndShowing();
    }

    private void EndShowing()
    {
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
