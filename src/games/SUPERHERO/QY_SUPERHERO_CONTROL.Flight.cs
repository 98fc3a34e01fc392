using System.Collections;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

// From the launch to the hit.
public sealed partial class QY_SUPERHERO_CONTROL
{
    private const float Reach = 150, CloseUp = 450, ShortestFlight = 0.1f, FallBelowLetter = 50;

    /// <summary>While the hero flies to the right letter, the camera moves to this place. It is counted from the target.</summary>
    private static readonly Vector3 CloseUpPlace = new(150, 150, -500);

    private BallisticBody? body;
    private Routine? fly;
    private SceneObject? target;

    /// <summary>The goal of the flight, which is usually the target's letter. It is null after the hit.</summary>
    private Transform? mark;
    private Vector3 startPosition, startCamPosition, targetPosition;
    private WholeView wholeView = null!;

    /// <summary>The greatest height that the hero has reached in this shot. Enter resets it for the next shot.</summary>
    private float highest;
    private bool flying, flewByTap;

    /// <summary>
    /// True while the hero flies to the right letter. The graph reads this from <see cref="moveCamera"/>, but it may leave this variable
    /// unbound, so the value is kept here too.
    /// </summary>
    private bool AtRightLetter
    {
        get;
        set
        {
            field = value;
            moveCamera.Value = value;
        }
    }

    private void Release()
    {
        // The sound of the stretched cloak ends even if the finger has left the hero.
        StopSound();
        // While one hand rests on the hero, the other hand may tap a letter. That ends the pull, but must not shoot the hero.
        if (!onHero || Finger.IsBrokenOff) return;
        PlayerPrefs.SetString(HasPlayed, "true");
        var isRight = letter && letter.SceneObject.Name == trueLetter.Value;
        var aimsAtObstacle = lit && !letter;
        // The obstacle's collider is on while the child aims, but the hero must fly through the obstacle.
        if (aimsAtObstacle) SwitchColliders(on: false);
        TakeOff(lit, letter?.Transform, isRight, byTap: false);
        if (AtRightLetter) StateMachine.Broadcast(offInter);
        Shoot();
    }

    private void Shoot()
    {
        QX_Analytics.FlySRH();
        StretchCloak(1);
        Play("shot");
        body = Slingshot.Launch(Owner, Slingshot.Push(shot));
    }

    private void LaunchByTap()
    {
        tuchMove.Value = false;
        if (shotGoFsm.Value is not { } tapped) return;
        var text = tapped.GetComponentInChildren<RichText>();
        var isRight = text && text.Text == trueLetter.Value;
        // The child may have tapped while the hero demonstrated a shot with a stretched cloak.
        RelaxCloak();
        TakeOff(tapped, text?.Transform ?? tapped.Transform, isRight, byTap: true);
        fly = StartRoutine(ButtonShot());
    }

    private void TakeOff(SceneObject? aimedAt, Transform? itsLetter, bool isRight, bool byTap)
    {
        target = aimedAt;
        mark = itsLetter;
        AtRightLetter = isRight;
        flewByTap = byTap;
        flying = true;
        FlyTrigger.Value = true;
        showsShot = false;
        EndSlowMotion();
        if (byTap) DropAim();
        else HoldAim();
        StopSound();
        if (isRight) OffHand();
        if (target) targetPosition = target.Transform.Position;
        StateMachine.Send(target, attack, "FSM");
        StateMachine.Send(Owner, flyEvent, "FoodAnim");
    }

    /// <summary>
    /// Hides the path and the outline of the letter. <see cref="DropAim"/> would also switch on the colliders that could stop the hero on
    /// his way to the target.
    /// </summary>
    private void HoldAim()
    {
        path?.Hide();
        PutOutLetter();
    }

    private IEnumerator ButtonShot()
    {
        var start = hero.Position;
        var finish = new Vector3(mark!.Position.x - Reach, mark.Position.y, start.z);
        // The more room there is above the hero, the higher is the arc.
        var headroom = MathF.Abs(cam.Transform.Position.y + cam.Size - start.y);
        var control = new Vector3(start.x + (finish.x - start.x) / 3, headroom * 0.3f + finish.y, start.z);
        // timeButtonFly is the time for 1000 units.
        var seconds = MathF.Max(MathF.Abs(finish.x - start.x) / 1000 * timeButtonFly.Value, ShortestFlight);
        var t = 0f;
        while (t < 1)
        {
            yield return null;
            t = MathF.Min(t + Time.Delta / seconds, 1);
            var next = QY_QuadraticBizie.CalculationQuadraticBiziePosition(t, start, finish, control);
            if (next != hero.Position) Slingshot.Face(hero, Vector2.Heading(next - hero.Position));
            hero.Position = next;
        }
        // If FollowFlight had counted the hit already, it would have stopped this routine.
        CountHit();
    }

    private void FollowFlight()
    {
        if (AtRightLetter) FollowWithCamera();
        if (mark && HasArrived(mark.Position - hero.Position)) CountHit();
        if (IsOutside(hero.Position)) Finish();
    }

    private void FollowWithCamera()
    {
        var share = Mathf.InverseLerp(startPosition.x, targetPosition.x, hero.Position.x);
        cam.Transform.Position = Vector3.Lerp(startCamPosition, targetPosition + CloseUpPlace, share);
        cam.Size = Mathf.Lerp(wholeView.Size, CloseUp, share);
    }

    /// <summary>A shot at the right letter also counts if the hero flies past the letter, or falls down before it.</summary>
    private bool HasArrived(Vector2 toLetter)
    {
        // The hero is a food, and foods differ in size. A large hero hits a wrong letter from farther away than a small hero.
        if (!AtRightLetter) return toLetter.Magnitude < foodSizeY * 1.25f + Reach;
        var isClose = MathF.Abs(toLetter.x) < Reach && MathF.Abs(toLetter.y) < Reach;
        var isPastLetter = toLetter.x < -Reach;
        if (isClose || isPastLetter) return true;
        var isFalling = hero.Position.y < highest;
        var isBelowLetter = toLetter.y > FallBelowLetter;
        if (isFalling) return isBelowLetter;
        highest = hero.Position.y;
        return false;
    }

    private void CountHit()
    {
        if (flewByTap) QX_Analytics.SetLetterSHR();
        else QX_Analytics.HitSRH();
        var aboveTarget = targetPosition + new Vector3(0, 150, 0);
        vec3Move.Value = aboveTarget;
        Reaction();
    }

    private void Reaction()
    {
        fly?.Stop();
        PutOutTarget();
        LookAt(target?.Transform);
        var answer = AtRightLetter ? goodLetter : badReaction;
        mark = null;
        StateMachine.Send(target, answer, "FSM");
        Send(answer);
        AtRightLetter = false;
    }

    private void StopBody()
    {
        if (body)
        {
            body.Velocity = Vector3.Zero;
            body.IsKinematic = true;
        }
    }
}
