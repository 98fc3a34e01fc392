using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>The tongue comes back, with what it has caught.</summary>
public sealed partial class QY_CHAMELEON_CONTROLER_TONGUE
{
    private const float MissSeconds = 0.2f;

    /// <summary>Seconds for which a struck letter has to stay on the tongue, less those in which the finger has led it about.</summary>
    private float CheckWait() => MathF.Max(0, trueWaitTime.Value - timeContinueShot);

    private IEnumerator TongueWait()
    {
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
        var seconds = caught ? waitTime.Value : wTime;
        var back = tongue.ScaleYTo(RestLength, seconds).Then(StartParam);
        if (caught && setFinal != null) back.With(setFinal);
    }

    private void StartParam()
    {
        Send(pers, CloseMoth);
        StartRoutine(ShotWait());
        // The shot has switched off the letters in its way.
        foreach (var crossed in rayHits2d)
            if (crossed.Collider && crossed.SceneObject.Tag != PlayerTag) crossed.Collider.Enabled = true;
    }

    private IEnumerator ShotWait()
    {
        TellCarrier(GetParamsFly);
        tongue.SceneObject.SetActive(false);
        yield return Wait.Seconds(secondsBetweenShots);
        // Nothing was struck, or the catch has been eaten.
        if (!victim) Send(pers, BackEvent);
        victim = null;
        animationActiv = true;
    }
}
