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
        var struckLetter = victim && !StruckDecoy;
        if (struckLetter)
        {
            waitTimeLetter.Value = CheckWait();
            StateMachine.Send(victim, hit ? HitTrue : HitFalse, LetterMachine);
            yield return Wait.Seconds(waitTimeLetter.Value);
            anim?.ResetAnimation();
        }
        else yield return Wait.Seconds(MissSeconds);

        var caught = struckLetter && hit;
        // A tongue without a letter comes back as fast as it shot out.
        var seconds = caught ? waitTime.Value : wTime;
        var back = tongue.ScaleYTo(RestLength, seconds).Then(StartParam);
        // The graph can choose the easing with which a caught letter comes back.
        if (caught && setFinal != null) back.With(setFinal);
    }

    private void StartParam()
    {
        Send(pers, CloseMoth);
        StartRoutine(ShotWait());
        // The shot crossed letters and the character itself, but it switched off only the colliders of the letters.
        foreach (var crossed in rayHits2d)
            if (crossed.Collider && crossed.SceneObject.Tag != PlayerTag) crossed.Collider.Enabled = true;
    }

    private IEnumerator ShotWait()
    {
        TellCarrier(GetParamsFly);
        tongue.SceneObject.SetActive(false);
        yield return Wait.Seconds(secondsBetweenShots);
        // The tongue has struck nothing, or the letter has been eaten by now.
        var isTongueEmpty = !victim;
        if (isTongueEmpty) Send(pers, BackEvent);
        victim = null;
        animationActiv = true;
    }
}
