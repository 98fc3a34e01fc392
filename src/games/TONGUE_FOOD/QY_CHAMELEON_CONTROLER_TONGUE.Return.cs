using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>The tongue comes back, with the letter that it has caught.</summary>
public sealed partial class QY_CHAMELEON_CONTROLER_TONGUE
{
    private const float MissSeconds = 0.2f;

    /// <summary>The seconds for which a struck letter still has to stay on the tongue.</summary>
    private float CheckWait() => MathF.Max(0, trueWaitTime.Value - timeContinueShot);

    private IEnumerator TongueWait()
    {
        // Until this is set again, the tongue is not ready for the next shot.
        animationActiv = false;
        var hasLetter = victim && !StruckDecoy;
        if (hasLetter)
        {
            waitTimeLetter.Value = CheckWait();
            // The field hit tells whether the letter on the tongue is the right one.
            StateMachine.Send(victim, hit ? HitTrue : HitFalse, LetterMachine);
            yield return Wait.Seconds(waitTimeLetter.Value);
            anim?.ResetAnimation();
        }
        else yield return Wait.Seconds(MissSeconds);

        var hasRightLetter = hasLetter && hit;
        // Without a right letter, the tongue comes back as fast as it shot out.
        var seconds = hasRightLetter ? waitTime.Value : wTime;
        var back = tongue.ScaleYTo(RestLength, seconds).Then(StartParam);
        // The graph can choose the easing with which a right letter comes back.
        if (hasRightLetter && setFinal != null) back.With(setFinal);
        stretching = back;
    }

    private void StartParam()
    {
        Send(pers, CloseMoth);
        waiting = StartRoutine(ShotWait());
        // The shot has switched off the colliders of the letters on its way.
        foreach (var crossed in rayHits2d)
            if (crossed.Collider) crossed.Collider.Enabled = true;
    }

    private IEnumerator ShotWait()
    {
        TellCarrier(GetParamsFly);
        tongue.SceneObject.SetActive(false);
        yield return Wait.Seconds(secondsBetweenShots);
        // A wrong letter still exists, and flies on. BackEvent is sent if the letter has been eaten, or if the tongue struck nothing.
        if (!victim) Send(pers, BackEvent);
        victim = null;
        animationActiv = true;
    }
}
