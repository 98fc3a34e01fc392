using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

// The pull, and the target that its path lights.
public sealed partial class QY_SUPERHERO_CONTROL
{
    private const string CloudOff = "QY/SUPERHERO/cloudoff", LetterTag = "QY/SUP/Letter", ObstacleTag = "QY/SUP/Inter";
    private const float Smoothing = 10;

    private Func<Vector3, Vector3, bool>? shotRay;
    private SceneObject? lit;
    private RichText? letter;
    private Vector3 mousPos, vecVelosity;
    private float lengthOld, angleZ;
    private bool first, onHero;

    private Animation? Flutter => cloakGO.GetChild(0).GetComponent<Animation>();

    private void Hold()
    {
        onHero = Physics.Raycast(cam.ScreenRay(InputMT.mousePosition), out var hit, 1000) && hit.SceneObject.Tag == "Player";
        if (onHero) Aim(hit.Point);
        else if (Vector3.Distance(InputMT.mousePosition, mousPos) >= 3) ChackHelp();
    }

    private void Aim(Vector3 finger)
    {
        mousPos = InputMT.mousePosition;
        if (InputMT.GetMouseButtonDown(0)) Play("cloak", loop: true);
        if (!first) BeginAim();
        Vector2 way = hero.Position - finger;
        var length = lengthOld = Mathf.Lerp(lengthOld, Slingshot.Pull(way.Magnitude, angleZ), Smoothing * Time.Delta);
        TurnTowards(angleZ = Slingshot.Aim(way, length));
        StretchCloak(length / 70);
        SetTrajectoryPoints(hero.LocalPosition, vecVelosity = hero.Right * (2 * length));
    }

    private void BeginAim()
    {
        first = true;
        handHelp = false;
        timeHandHelp = 0;
        EndSlowMotion();
        if (Flutter is { } flutter) Array.ForEach(Tweens.Of(flutter), tween => tween.Pause());
        OffHand();
        Globals.Set(CloudOff, true);
    }

    private void TurnTowards(float degrees) => Slingshot.Face(hero, Mathf.LerpAngle(hero.EulerAngles.z, degrees, Smoothing * Time.Delta));

    private void SetTrajectoryPoints(Vector3 start, Vector3 velocity)
    {
        if (!path!.Draw(start, velocity, shotRay ??= ShotRay)) SetLatterOldMaterial();
    }

    private bool ShotRay(Vector3 start, Vector3 end)
    {
        if (IsOutside(start) || !Slingshot.Cast(start, end, out var hit) && !Slingshot.Cast(end, start, out hit)) return false;
        if (hit.SceneObject.Tag is not (LetterTag or ObstacleTag)) return false;
        if (hit.SceneObject == lit) return true;
        SetLatterOldMaterial();
        lit = hit.SceneObject;
        SwitchColliders(false);
        hit.Collider!.Enabled = true;
        if (lit.Tag == LetterTag) Light(letter = lit.GetComponentInChildren<RichText>()!);
        return true;
    }

    private void Light(RichText text)
    {
        var isBad = useBadColor.Value && text.SceneObject.Name != trueLetter.Value;
        text.FontMaterial.EnableKeyword("OUTLINE_ON");
        text.FontMaterial.SetColor("_OutlineColor", (isBad ? colorBadUnder : colorUnder).Value);
        text.FontMaterial.SetFloat("_OutlineWidth", outlineSize.Value);
    }

    private void SetLatterOldMaterial()
    {
        if (!lit) return;
        if (letter) letter.FontMaterial.SetFloat("_OutlineWidth", 0);
        lit = null;
        letter = null;
        LookAt(null);
        SwitchColliders(true);
    }

    private void DotOff()
    {
        path?.Hide();
        SetLatterOldMaterial();
    }

    private void LookAt(Transform? target)
    {
        foreach (var looker in lookers) looker.lookObject = target;
    }

    private bool IsOutside(Vector3 point) => point.x > positionMaxFinish.Value.x || point.y < positionMaxFinish.Value.y;
}
