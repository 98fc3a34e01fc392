using Kelvo.Engine;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

// While nobody pulls, the hero comes to rest, and now and then shows how it is done.
public sealed partial class QY_SUPERHERO_CONTROL
{
    private const float Patience = 15, Slow = 0.5f;

    private float timeHandHelp;
    private int countBadTuoch;
    private bool handHelp, slowed;

    private void ChackHelp()
    {
        if (timeHandHelp > 0.4f && !(handHelp && helpHandEnable.Value)) TurnTowards(0);
        if (timeHandHelp > Patience) BeginHelp();
        timeHandHelp += Time.Delta;
        if (!first) return;
        if (hero.Rotation != Quaternion.Identity) Globals.Set(CloudOff, false);
        first = false;
        Flutter?.Play();
        Rest();
    }

    private void BeginHelp()
    {
        if (XJ_HelpHandControl.instanc?.GetProces() == true)
        {
            timeHandHelp -= 5;
            return;
        }
        handHelp = true;
        timeHandHelp = 0;
        countBadTuoch++;
        StateMachine.Broadcast(handForce);
    }

    private void HelpHandler()
    {
        var t = timeHandHelp;
        if (t <= 0.9f) return;
        Slingshot.Face(hero, 15 * t);
        StretchCloak(t * 0.9f);
        SetTrajectoryPoints(hero.LocalPosition, hero.Right * (75 * t));
        if (countBadTuoch > 10 && Time.Scale > 0)
        {
            Time.Scale = Slow;
            slowed = true;
            countBadTuoch = -1;
        }
        if (t <= 2.5f) return;
        handHelp = false;
        EndSlowMotion();
        Slingshot.Face(hero, 0);
        Rest();
    }

    private void Rest()
    {
        RelaxCloak();
        OffHand();
        DotOff();
    }

    /// <summary>A pause that came meanwhile stays.</summary>
    private void EndSlowMotion()
    {
        if (slowed && Time.Scale == Slow) Time.Scale = 1;
        slowed = false;
    }
}
