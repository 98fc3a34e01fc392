using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// One shot of the hero, who is the owner: aiming, the flight and the hit. The action finishes when the hero leaves the flight area.
/// </summary>
[AlsoNamed("LaunchHero")]
public sealed partial class QY_SUPERHERO_CONTROL : MachineAction
{
    private const string HasPlayed = "QY/SUP/FirstPlay", Sounds = "GAMES/SUPERHERO/";

    /// <summary>These values hold when the graph leaves <see cref="countDots"/> or <see cref="distanсBetweenDots"/> at 0.</summary>
    private const int UsualDots = 100;
    private const float UsualSecondsApart = 0.5f;

    /// <summary>Child 0 of <c>heroParent</c> is the food; child 0 of the cloak plays its flutter.</summary>
    public Var<SceneObject?> cloak = new(), heroParent = new(), trail = new();

    /// <summary>The size of the cloak in the flight. Without a value, the cloak keeps its own size.</summary>
    public Var<float> scaleCloak = new();

    /// <summary>Set by the graph when the hero must fly to <see cref="shotGoFsm"/> without aiming.</summary>
    public Var<bool> tuchMove = new();
    public Var<SceneObject?> shotGoFsm = new();

    /// <summary>The seconds that a flight without aiming takes for each 1000 units.</summary>
    public Var<float> timeButtonFly = 1f;

    /// <summary>The right and the lower edge of the flight area.</summary>
    public Var<Vector2> positionMaxFinish = new Vector2(1500, -900);
    public Var<string> trueLetter = new();

    /// <summary>Set to true when the hero has been launched.</summary>
    public Var<bool> FlyTrigger = new();

    /// <summary>True while the hero flies to the right letter.</summary>
    public Var<bool> moveCamera = new();

    /// <summary>Gets a point above the target when the hero hits the target.</summary>
    public Var<Vector2> vec3Move = new();

    /// <summary>While a target is lit, the colliders below this object are off.</summary>
    public Var<SceneObject?> parentOtherGO = new();

    /// <summary>When set, the colliders below <see cref="parentOtherGO"/> are left as they are.</summary>
    public Var<bool> offCollider = new();
    public Var<bool> useBadColor = new(), helpHandEnable = new();
    public Var<Color> colorUnder = Color.White, colorBadUnder = Color.White;
    public Var<float> outlineSize = 0.7f;

    public Var<SceneObject?> dotPref = new(), parentDots = new(), lineRender = new();
    public Var<int> countDots = new();

    /// <summary>The size of the first dot. Without a value, the dot is as large as its template.</summary>
    public Var<float> dosScale = new();

    /// <summary>The flight time from dot to dot. The "с" in the name of this field is a Cyrillic letter.</summary>
    public Var<float> distanсBetweenDots = new();

    /// <summary>Has no effect.</summary>
    public EventTarget? boardFSM;
    public string? attack = "QY/SUP/Board/letterAtack", goodLetter = "QY/SUP/Board/trueLetter", badReaction = "QY/SUP/Board/falseLetter";
    public string? flyEvent = "QY/SUP/PersC/FoodAnim/Fly", offInter = "QY/SUP/Inter/Leave", handForce = "QY/SUP/HandC/ShowCloak";

    private Transform hero = null!, worn = null!;
    private Camera cam = null!;
    private DottedPath? path;
    private Looker[] lookers = [];

    /// <summary>The colliders below <see cref="parentOtherGO"/>. The list is empty if <see cref="offCollider"/> is set.</summary>
    private Collider[] colliders = [];
    private AudioController.Sound? latestSound;
    private Vector2 startScaleCloak;

    /// <summary>Half the height of the food.</summary>
    private float foodSizeY;

    /// <summary>The length of a physics step before the action began.</summary>
    private float stepBefore;

    public override void Enter()
    {
        Owner.GetOrAddComponent<SlingshotGravity>();
        Physics.BallisticGravity = new(0, -Slingshot.Gravity, 0);
        // The usual physics step is longer than a frame, so the hero would stand still in some frames of his fast flight. Until Exit, a
        // step is as long as a frame.
        stepBefore = Time.PhysicsStep;
        Time.PhysicsStep = Time.FrameLength;
        hero = Owner.Transform;
        worn = cloak.Value!.Transform;
        cam = Camera.Main!;
        startScaleCloak = worn.LocalScale;
        startPosition = hero.Position;
        startCamPosition = cam.Transform.Position;
        wholeView = new(cam);
        // The hero demonstrates a shot when idleFor reaches Patience. In the first game, only FirstPatience is left until then.
        idleFor = PlayerPrefs.HasKey(HasPlayed) ? 0 : Patience - FirstPatience;
        timesShown = 0;
        pull = Slingshot.ShortestPull;
        highest = float.MinValue;
        AtRightLetter = false;
        FlyTrigger.Value = false;
        flying = false;
        aiming = false;
        showsShot = false;
        onHero = false;
        trail.Value?.SetActive(false);
        lookers = Lookers.Below(Owner);
        var others = offCollider.Value ? null : parentOtherGO.Value;
        colliders = others?.GetComponentsInChildren<Collider>(includeInactive: true) ?? [];
        // An earlier state may have switched them off.
        SwitchColliders(on: true);

        var foodHeight = heroParent.Value!.Transform.GetChild(0).GetComponent<PolygonCollider2D>()!.Bounds.Size.y;
        foodSizeY = foodHeight / 2;
        var band = lineRender.Value!.GetComponent<LineRenderer>()!;
        var dots = countDots.Value == 0 ? UsualDots : countDots.Value;
        var secondsApart = distanсBetweenDots.Value == 0 ? UsualSecondsApart : distanсBetweenDots.Value;
        var dot = dotPref.Value!;
        var dotScale = dosScale.Or(dot.Transform.LocalScale.x);
        path = new(dot, parentDots.Value!.Transform, band, dots, secondsApart, dotScale, width: foodHeight);
    }

    public override void Update()
    {
        if (flying)
        {
            Slingshot.FaceFlight(body);
            FollowFlight();
            return;
        }
        if (InputMT.GetMouseButton(0)) Hold();
        else if (tuchMove.Value) LaunchByTap();
        else if (InputMT.GetMouseButtonUp()) Release();
        else AwaitPull();
        if (IsDemonstrating) ShowShot();
        else if (IsBrokenOff) EndShowing();
    }

    public override void Exit()
    {
        Time.PhysicsStep = stepBefore;
        StopSound();
        fly?.Stop();
        EndSlowMotion();
        RelaxCloak();
        DropAim();
        StopBody();
    }

    private void Play(string sound, bool loop = false)
    {
        StopSound();
        latestSound = Audio.PlaySound(Sounds + sound, loop: loop);
    }

    private void StopSound() => latestSound?.Destroy();

    private void StretchCloak(float stretch)
    {
        var size = scaleCloak.Bound ? new(scaleCloak.Value, scaleCloak.Value) : startScaleCloak;
        worn.LocalScale = new(size.x, size.y * stretch, 1);
    }

    private void RelaxCloak()
    {
        if (worn) worn.LocalScale = new(startScaleCloak.x, startScaleCloak.y, 1);
    }

    private void SwitchColliders(bool on)
    {
        foreach (var collider in colliders)
            if (collider) collider.Enabled = on;
    }

    private static void OffHand() => Globals.Set("Omnix/Hand/ActiveSwitch", false);
}
