using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>The tongue shoots out and strikes.</summary>
public sealed partial class QY_CHAMELEON_CONTROLER_TONGUE
{
    private const char DecoyMark = '_';
    private const float RayLength = 1000, HalfWidth = 50, Punch = 150, SmallestHead = 0.1f;

    private List<RayHit2D> rayHits2d = [];
    private SceneObject? victim;

    /// <summary>The point at which the tongue is aimed, and the way from the tip of the tongue to this point.</summary>
    private Vector3 positionShot, direction;

    /// <summary>The distance from the tongue to <see cref="positionShot"/>.</summary>
    private float distance;

    /// <summary>The y scale with which the tongue is long enough for <see cref="distance"/>.</summary>
    private float scale;

    /// <summary>The seconds that the tongue takes to shoot out to its present length, and to come back.</summary>
    private float wTime;

    /// <summary>The seconds for which the tongue has followed the finger since the shot.</summary>
    private float timeContinueShot;

    /// <summary>
    /// Whether the tongue has struck a decoy, such as a butterfly, and not a letter. The name of a decoy begins with "_".
    /// </summary>
    private bool StruckDecoy => victim && victim.Name.StartsWith(DecoyMark);

    /// <summary>
    /// The scale of the head along its forward axis, on which the tongue lies. Until the first shot this axis points into the picture, so
    /// the scale of the parent is measured across the picture.
    /// </summary>
    private float HeadSize => MathF.Abs(goTransform.LocalScale.z * (goTransform.Parent?.WorldScale.x ?? 1));

    /// <summary>The tongue of a small head is as fast as that of a large one.</summary>
    private float SecondsFor(float tongueScale) => tongueScale * HeadSize / coefficientScaleToMove.Value;

    private void Shot()
    {
        var touched = Touched();
        // The object with the character's tag lies three levels above the touched part, and Touched already goes up one level.
        var isOnCharacter = touched?.Parent?.Parent?.SceneObject.Tag == PlayerTag;
        if (isOnCharacter || IsOnTheApp()) return;
        if (!Aim()) return;
        goTransform.LookAt(positionShot, Vector3.Forward);
        rayHits2d = [.. PathHits(HalfWidth), .. PathHits(-HalfWidth)];
        // The tongue must not strike through a button of the game.
        if (rayHits2d.Exists(crossed => crossed.SceneObject.Name.Contains("Button"))) return;

        victim = LetterOrDecoy(touched)?.SceneObject;
        TellCarrier(Stop);
        ClearPath();
        animationActiv = false;
        mouseDown = true;
        timeContinueShot = 0;
        wTime = SecondsFor(scale);
        tongue.SceneObject.SetActive(true);
        Send(pers, ShotEvent);
        Send(cloudGo, cloudEventOff);
        anim?.Play();
        playSound.DoPlaySound("GAMES/TONGUE_FOOD/", "shot");
        stretching = tongue.ScaleYTo(scale, wTime).Then(TongueBack);
    }

    /// <summary>The parent of the touched collider's object. If a letter is touched, this is the letter object.</summary>
    private Transform? Touched() =>
        Physics.Raycast3D(cam.ScreenRay(InputMT.mousePosition), out var rayHit, RayLength) ? rayHit.SceneObject.Transform.Parent : null;

    private Transform? LetterOrDecoy(Transform? touched)
    {
        if (touched == null || touched.Name.StartsWith(DecoyMark)) return touched;
        var isLetter = parentOther.Value is not { } letters || touched.IsChildOf(letters.Transform);
        return isLetter ? touched : null;
    }

    /// <summary>
    /// Whether a press is meant for the app and not for the game: it hits a button of the app, or a view of the app is open.
    /// </summary>
    private bool IsOnTheApp()
    {
        if (AppState.IfRunning is { IsShowUIView: true }) return true;
        return InputMT.Raycast(InputMT.mousePosition) is { } pressed && pressed.Scene != Owner.Scene;
    }

    /// <summary>Measures the way from the tongue to the finger. Returns false when no shot is possible.</summary>
    private bool Aim()
    {
        positionShot = cam.ScreenToWorld(InputMT.mousePosition) with { z = goTransform.Position.z };
        distance = Vector3.Distance(tongue.Position, positionShot);
        direction = positionShot - targetTongue.Position;
        var size = HeadSize;
        // A character that has just shrunk to nothing would need an endless tongue.
        if (size < SmallestHead) return false;
        // A larger head needs a smaller scale of the tongue.
        scale = distance / (coefScale * size) + RestLength;
        // In spite of its name, distEat is a scale of the tongue too.
        return scale >= distEat;
    }

    /// <summary>Returns what lies on the way of the tongue, along one of its edges.</summary>
    private List<RayHit2D> PathHits(float side)
    {
        var besideTip = targetTongue.TransformPoint(new(side, 0, 0));
        return Physics.RaycastAll(besideTip, direction, distance);
    }

    private void ClearPath()
    {
        // The character does not have to get out of the way of its own tongue.
        rayHits2d.RemoveAll(crossed => crossed.SceneObject.Tag == PlayerTag);
        foreach (var crossed in rayHits2d)
        {
            if (crossed.Collider is not CircleCollider2D { Enabled: true } circle) continue;
            if (circle.SceneObject == victim) continue;
            // Without its collider, a dodging letter does not stop the tongue.
            circle.Enabled = false;
            StateMachine.Send(circle.SceneObject, Dodge, LetterMachine);
        }
    }

    /// <summary>
    /// The tongue has shot out to its full length. It now follows the finger, or comes back if the finger is no longer down.
    /// </summary>
    private void TongueBack()
    {
        if (victim) Strike(victim);
        if (mouseDown) finishShot = true;
        else waiting = StartRoutine(TongueWait());
    }

    private void Strike(SceneObject struck)
    {
        var push = direction.Normalized * Punch;
        // Who taps a letter quickly strikes it while it still shakes. It must not be pushed further each time.
        var shaking = (struck, nameof(Punch));
        Tweens.Complete(shaking);
        struck.Transform.PunchPosition(push with { z = 0 }, 0.5f, vibrations: 3).As(shaking);
        hit = nameFood.Value is [var firstLetter, ..] && struck.Name.StartsWith(firstLetter);
        if (hit) waitTime.Value = coefficientMoveCatch.Value * wTime;
        // After striking a decoy the tongue comes back at once, as if the finger had been lifted.
        if (StruckDecoy) mouseDown = false;
        Send(pers, hit ? PersTrue : PersFalse);
        // A decoy is told at once that it is wrong. A letter is now told that it was hit, and later whether it was the right one.
        StateMachine.Send(struck, StruckDecoy ? HitFalse : Hit, LetterMachine);
        if (!hit) return;
        // From now on, the character's eyes follow only the object that its graph has chosen, and no longer the finger.
        var character = pers.Object.IsOwner ? Owner : pers.Object.Value;
        SetLooker(Lookers.Below(character));
    }

    private static void SetLooker(Looker[] lookers)
    {
        foreach (var looker in lookers) looker.lookMode = LookerBase.LookModes.Object;
    }

    private void TongueMove()
    {
        timeContinueShot += Time.Delta;
        wTime = SecondsFor(tongue.LocalScale.y);
        if (!Aim())
        {
            mouseDown = false;
            return;
        }
        goTransform.LookAt(positionShot, Vector3.Forward);
        tongue.LocalScale = new(1, scale, 1);
        // While the finger moves a right letter, the cloud gets this event again in every frame, for old scenes.
        if (hit) Send(cloudGo, cloudEventOff);
    }

    /// <summary>Sends an event to the parent of the struck letter, which carries the letter through the air.</summary>
    private void TellCarrier(string? sentEvent)
    {
        if (victim) StateMachine.Send(victim.Transform.Parent?.SceneObject, sentEvent);
    }
}
