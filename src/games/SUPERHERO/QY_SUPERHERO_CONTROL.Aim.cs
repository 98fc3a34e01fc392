using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

// Aiming: the child pulls the hero back, and the first target on the path lights up.
public sealed partial class QY_SUPERHERO_CONTROL
{
    /// <summary>A global variable that tells the graphs that the child aims.</summary>
    private const string AimingFlag = "QY/SUPERHERO/cloudoff";
    private const string LetterTag = "QY/SUP/Letter", ObstacleTag = "QY/SUP/Inter";
    private const float Smoothing = 10;

    /// <summary>With this pull, the cloak is as long as in the flight.</summary>
    private const float PullOfFlyingCloak = 70;

    /// <summary>A finger that moves less than this far on the screen counts as still.</summary>
    private const float LeastFingerMove = 3;

    /// <summary>A path that comes this close to the middle of a board leads to its letter.</summary>
    private const float NearLetter = 90;

    /// <summary>The method <see cref="ShotRay"/>. It is kept here, so that no new delegate is made in every frame.</summary>
    private Func<Vector3, Vector3, bool>? shotRay;

    /// <summary>The first target on the path. It is the board of a letter, or an obstacle.</summary>
    private SceneObject? lit;

    /// <summary>The letter on the lit board. It is null if the target is an obstacle.</summary>
    private RichText? letter;
    private Vector3 lastPointer, shot;
    private float pull, angle;
    private bool aiming, onHero;

    private Animation? Flutter => worn.GetChild(0).GetComponent<Animation>();

    private void Hold()
    {
        onHero = Physics.Raycast3D(cam.ScreenRay(InputMT.mousePosition), out var hit, 1000) && hit.SceneObject.Tag == "Player";
        if (onHero) Aim(hit.Point);
        // The hero may turn away from under the finger. The aim only ends if the finger has moved too.
        else if (Vector3.Distance(InputMT.mousePosition, lastPointer) >= LeastFingerMove) AwaitPull();
    }

    private void Aim(Vector3 finger)
    {
        Finger.Keep();
        lastPointer = InputMT.mousePosition;
        if (InputMT.GetMouseButtonDown(0)) Play("cloak", loop: true);
        if (!aiming) BeginAim();
        Vector2 way = hero.Position - finger;
        // The pull and the angle limit each other. So the pull is limited by the angle of the last frame, and the angle by the new pull.
        pull = Mathf.Lerp(pull, Slingshot.Pull(way.Magnitude, angle), Smoothing * Time.Delta);
        angle = Slingshot.Aim(way, pull);
        TurnTowards(angle);
        StretchCloak(pull / PullOfFlyingCloak);
        shot = hero.Right * (Slingshot.SpeedPerPull * pull);
        SetTrajectoryPoints(hero.Position, shot);
    }

    private void BeginAim()
    {
        aiming = true;
        showsShot = false;
        idleFor = 0;
        EndSlowMotion();
        // Tweens of the cloak's animation pause when an aim begins, for old scenes.
        if (Flutter is { } flutter) Array.ForEach(Tweens.Of(flutter), tween => tween.Pause());
        OffHand();
        Globals.Set(AimingFlag, true);
    }

    private void TurnTowards(float degrees) => Slingshot.Face(hero, Mathf.LerpAngle(hero.EulerAngles.z, degrees, Smoothing * Time.Delta));

    private void SetTrajectoryPoints(Vector3 start, Vector3 velocity)
    {
        shotRay ??= ShotRay;
        if (path!.Draw(start, velocity, shotRay) || lit is null) return;
        // The path has left the lit target. The other targets could not be met until now, so the path is drawn again. Otherwise it would
        // flash up in its full length for one frame.
        PutOutTarget();
        path.Draw(start, velocity, shotRay);
    }

    /// <summary>
    /// Returns whether the path meets a target at one of its dots. The target then becomes <see cref="lit"/>. While the hero demonstrates a
    /// shot, only the right letter counts as a target.
    /// </summary>
    private bool ShotRay(Vector3 start, Vector3 end)
    {
        if (IsOutside(start)) return false;
        if (!Slingshot.Cast(start, end, out var hit)) return false;
        if (hit.SceneObject.Tag is not (LetterTag or ObstacleTag)) return false;
        if (hit.SceneObject == lit) return true;
        if (showsShot && !IsWorthShowing(hit.SceneObject, (start + end) / 2)) return false;
        PutOutTarget();
        lit = hit.SceneObject;
        ClearWayTo(hit.Collider!);
        if (lit.Tag != LetterTag) return true;
        letter = lit.GetComponentInChildren<RichText>()!;
        Light(letter);
        return true;
    }

    /// <summary>From now on, only the target can stop the hero.</summary>
    private void ClearWayTo(Collider target)
    {
        SwitchColliders(on: false);
        target.Enabled = true;
    }

    /// <summary>When the hero demonstrates a shot, the path must lead to the right letter, and not only to the edge of its board.</summary>
    private bool IsWorthShowing(SceneObject board, Vector3 pointOfPath) =>
        board.GetComponentInChildren<RichText>()?.SceneObject.Name == trueLetter.Value
        && Vector2.Distance(board.Transform.Position, pointOfPath) < NearLetter;

    private void Light(RichText text)
    {
        var isBad = useBadColor.Value && text.SceneObject.Name != trueLetter.Value;
        text.FontMaterial.EnableKeyword("OUTLINE_ON");
        text.FontMaterial.SetColor("_OutlineColor", isBad ? colorBadUnder.Value : colorUnder.Value);
        text.FontMaterial.SetFloat("_OutlineWidth", outlineSize.Value);
    }

    private void PutOutLetter()
    {
        if (letter) letter.FontMaterial.SetFloat("_OutlineWidth", 0);
    }

    private void PutOutTarget()
    {
        // The other colliders are still off if the target was destroyed, so this also goes on for a destroyed target.
        if (lit is null) return;
        PutOutLetter();
        lit = null;
        letter = null;
        LookAt(null);
        SwitchColliders(on: true);
    }

    private void DropAim()
    {
        path?.Hide();
        PutOutTarget();
    }

    private void LookAt(Transform? target)
    {
        foreach (var looker in lookers) looker.lookObject = target;
    }

    /// <summary>The field positionMaxFinish holds the right and the lower edge of the flight area.</summary>
    private bool IsOutside(Vector3 point) => point.x > positionMaxFinish.Value.x || point.y < positionMaxFinish.Value.y;
}
