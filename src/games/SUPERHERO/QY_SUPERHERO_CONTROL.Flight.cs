using System.Collections;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

// From the launch to the hit.
public sealed partial class QY_SUPERHERO_CONTROL
{
    private const float Reach = 150, CloseUp = 450, ShortestFlight = 0.1f;

    private BallisticBody? goRig;
    private Routine? fly;
    private SceneObject? shotGO;
    private Transform? letterTr;
    private Vector3 startPosition, startCamPosition, shotGOVec3;
    private float startCamSize, oldY;
    private bool triggerFly, tuchTriggerMove;

    /// <summary>Kept here too, since a graph need not bind the result.</summary>
    private bool AtRightLetter { get; set => moveCamera.Value = field = value; }

    private void Release()
    {
        Play(null);
        if (!onHero) return;
        PlayerPrefs.SetString(FirstPlay, "true");
        TakeOff(lit, letter?.Transform, letter && letter.SceneObject.Name == trueLetter.Value, byTap: false);
        if (AtRightLetter) StateMachine.Broadcast(offInter);
        Shoot();
    }

    private void Shoot()
    {
        QX_Analytics.FlySRH();
        StretchCloak(1);
        goRig = Slingshot.Launch(Owner, Slingshot.Push(vecVelosity));
    }

    private void LaunchByTap()
    {
        tuchMove.Value = false;
        if (shotGoFsm.Value is not { } target) return;
        var text = target.GetComponentInChildren<RichText>();
        TakeOff(target, text?.Transform ?? target.Transform, text && text.Text == trueLetter.Value, byTap: true);
        fly = StartRoutine(ButtonShot());
    }

    private void TakeOff(SceneObject? target, Transform? mark, bool isRight, bool byTap)
    {
        shotGO = target;
        letterTr = mark;
        AtRightLetter = isRight;
        tuchTriggerMove = byTap;
        triggerFly = true;
        FlyTrigger.Value = true;
        handHelp = false;
        EndSlowMotion();
        DotOff();
        Play("shot");
        if (isRight) OffHand();
        if (target) shotGOVec3 = target.Transform.Position + new Vector3(0, 150, -500);
        StateMachine.Send(target, attack, "FSM");
        StateMachine.Send(Owner, flyEvent, "FoodAnim");
    }

    private IEnumerator ButtonShot()
    {
        var start = hero.Position;
        var finish = new Vector3(letterTr!.Position.x - Reach, letterTr.Position.y, start.z);
        var headroom = MathF.Abs(cam.Transform.Position.y + cam.Size - start.y);
        var control = new Vector3(start.x + (finish.x - start.x) / 3, headroom * 0.3f + finish.y, start.z);
        var seconds = MathF.Max(MathF.Abs(finish.x - start.x) / 1000 * timeButtonFly.Value, ShortestFlight);
        for (var t = 0f; t < 1;)
        {
            yield return null;
            t = MathF.Min(t + Time.Delta / seconds, 1);
            var next = QY_QuadraticBizie.CalculationQuadraticBiziePosition(t, start, finish, control);
            if (next != hero.Position) Slingshot.Face(hero, Vector2.Heading(next - hero.Position));
            hero.Position = next;
        }
        CheckRact();
    }

    private void CheckFoodGot()
    {
        if (AtRightLetter) FollowWithCamera();
        if (letterTr && HasArrived(letterTr.Position - hero.Position)) CheckRact();
        if (IsOutside(hero.Position)) Finish();
    }

    private void FollowWithCamera()
    {
        var share = Mathf.InverseLerp(startPosition.x, shotGOVec3.x, hero.Position.x);
        cam.Transform.Position = Vector3.Lerp(startCamPosition, shotGOVec3 + new Vector3(150, 0, 0), share);
        cam.Size = Mathf.Lerp(startCamSize, CloseUp, share);
    }

    /// <summary>A shot at the right letter also counts when it flies past or falls short.</summary>
    private bool HasArrived(Vector2 way)
    {
        if (!AtRightLetter) return way.Magnitude < foodSizeY * 1.25f + Reach;
        if (MathF.Abs(way.x) < Reach && MathF.Abs(way.y) < Reach || way.x < -Reach) return true;
        if (hero.Position.y < oldY) return way.y > 50;
        oldY = hero.Position.y;
        return false;
    }

    private void CheckRact()
    {
        if (tuchTriggerMove) QX_Analytics.SetLetterSHR();
        else QX_Analytics.HitSRH();
        vec3Move.Value = shotGOVec3;
        Reaction();
    }

    private void Reaction()
    {
        fly?.Stop();
        LookAt(shotGO?.Transform);
        var answer = AtRightLetter ? goodLetter : badReaction;
        AtRightLetter = false;
        letterTr = null;
        StateMachine.Send(shotGO, answer, "FSM");
        Send(answer);
    }

    private void FinishMove()
    {
        if (goRig)
        {
            goRig.Velocity = Vector3.Zero;
            goRig.IsKinematic = true;
        }
    }
}
