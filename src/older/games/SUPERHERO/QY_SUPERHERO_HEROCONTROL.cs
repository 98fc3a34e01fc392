using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A slingshot that works without a graph. It aims while a finger is held on any collider. When the finger lifts, the object flies off, and
/// five seconds later it is hidden.
/// </summary>
public sealed class QY_SUPERHERO_HEROCONTROL : Script
{
    private const int DotCount = 100;
    private const float SecondsApart = 0.5f, HighestAngle = 85;

    /// <summary>The real flight is about ten times as fast as the drawn path.</summary>
    private const float FlightSpeedPerPull = 20.3f;

    public SceneObject? dotPref, cloak;

    /// <summary>This object is shown when the flight is over.</summary>
    public SceneObject? activator;
    public Color colorUnder = Color.White;

    private readonly SpriteRenderer[] dots = new SpriteRenderer[DotCount];
    private RichText? lit;
    private Material? oldMaterial;

    /// <summary>
    /// The strength of the shot. It is a third of the distance between the finger and the object, but stays within limits.
    /// </summary>
    private float length;

    protected override void OnStart()
    {
        SceneObject.GetOrAddComponent<SlingshotGravity>();
        Physics.BallisticGravity *= 100;
        for (var i = 0; i < DotCount; i++)
        {
            dots[i] = Clone(dotPref!, dotPref!.Transform.Parent!).GetComponent<SpriteRenderer>()!;
            dots[i].Transform.LocalScale *= (float)(DotCount - i) / DotCount;
        }
    }

    protected override void OnUpdate()
    {
        if (Camera.Main && Physics.Raycast3D(Camera.Main.ScreenRay(InputMT.mousePosition), out var hit, 2000)) FollowFinger(hit.Point);
        Slingshot.FaceFlight(GetComponent<BallisticBody>());
    }

    /// <summary>Called while the finger is over a collider. A finger that lifts anywhere else does not shoot.</summary>
    private void FollowFinger(Vector3 finger)
    {
        // Only a shot hides the path, so a path that is drawn during the flight would stay on the screen.
        if (GetComponent<BallisticBody>()) return;
        // The aim begins one frame after the press.
        var aims = InputMT.GetMouseButton(0) && !InputMT.GetMouseButtonDown(0);
        if (InputMT.GetMouseButtonUp(0)) Shoot();
        else if (aims) Aim(Transform.Position - finger);
    }

    private void Aim(Vector2 way)
    {
        Slingshot.Face(Transform, Math.Clamp(Vector2.Heading(way), Slingshot.LowestAngle, HighestAngle));
        length = Math.Clamp(way.Magnitude / Slingshot.DistancePerPull, 20, 100);
        // A short pull leaves the cloak as it is.
        if (length > 25) cloak?.Transform.LocalScale = new(1, (length + 75) / 100, 1);
        SetTrajectoryPoints(Transform.Position, Transform.Right * (Slingshot.SpeedPerPull * length));
    }

    private void SetTrajectoryPoints(Vector3 start, Vector3 velocity)
    {
        var met = false;
        for (var i = 0; i < DotCount; i++)
        {
            // The path begins where it is after one second, and not at the hero.
            var time = 1 + i * SecondsApart;
            dots[i].Transform.Position = Slingshot.PointAt(start, velocity, time);
            // The dots are turned by the strong gravity of the flight, although PointAt uses the usual one.
            Slingshot.Face(dots[i].Transform, Vector2.Heading(new(velocity.x, velocity.y - time * Physics.BallisticGravity.Magnitude)));
            // The first dot only marks the start of the path, and is never shown.
            dots[i].Enabled = i > 0 && !met;
            if (dots[i].Enabled) met = ShotRay(dots[i - 1].Transform.Position, dots[i].Transform.Position);
        }
        if (!met) Light(null);
    }

    private bool ShotRay(Vector3 start, Vector3 end)
    {
        if (!Slingshot.Cast(start, end, out var hit)) return false;
        Light(hit.SceneObject.GetComponent<RichText>());
        // Evaluations of the log may depend on this line.
        EngineConsole.Log("LATTER");
        return true;
    }

    private void Light(RichText? text)
    {
        if (text == lit) return;
        if (lit) lit.SharedFontMaterial = oldMaterial!;
        lit = text;
        if (!text) return;
        oldMaterial = text.SharedFontMaterial;
        text.FontMaterial.EnableKeyword("OUTLINE_ON");
        text.FontMaterial.EnableKeyword("UNDERLAY_ON");
        text.FontMaterial.SetColor("_OutlineColor", colorUnder);
        text.FontMaterial.SetFloat("_OutlineWidth", 0.55f);
    }

    private void Shoot()
    {
        foreach (var dot in dots) dot.Enabled = false;
        Slingshot.Launch(SceneObject, Transform.Right * (length * FlightSpeedPerPull));
        CallLater(BackToStart, 5);
    }

    /// <summary>Ends the flight. In spite of its name, the method does not move the object back, but hides it.</summary>
    private void BackToStart()
    {
        Destroy(GetComponent<BallisticBody>());
        cloak?.Transform.LocalScale = Vector3.One;
        Slingshot.Face(Transform, 0);
        activator?.SetActive(true);
        SceneObject.SetActive(false);
    }
}

/// <summary>Only marks an object.</summary>
public sealed class QY_SUPERHERO_PERS_CONTROL : Script;
