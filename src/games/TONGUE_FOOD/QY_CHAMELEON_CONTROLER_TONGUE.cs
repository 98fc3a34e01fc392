using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Shoots a tongue at the finger for as long as its state lasts. The head's first child is the tongue, and the tongue's children are its
/// tip and its animation. The name of a letter object begins with the letter. A child of the letter object has the 3D collider. The parent
/// of the letter object carries the letter through the air.
/// </summary>
[AlsoNamed("ShootTongue")]
public sealed partial class QY_CHAMELEON_CONTROLER_TONGUE : MachineAction
{
    private const string NextStep = "QY/TEF/TriggerC/NextStep", LetterMachine = "FSM", PlayerTag = "Player";
    private const float RestLength = 0.05f, OutLength = 0.1f;

    /// <summary>
    /// The graph sets 1 to allow the next shot after a catch, or 2 to make the character unhappy. Without the variable, every shot is
    /// allowed.
    /// </summary>
    public Var<int> newStep = new();

    /// <summary>The head.</summary>
    public OwnerVar sceneObject = new();

    /// <summary>The length of the shortest shot, measured in heights of the tongue's mesh.</summary>
    public Var<float> minDistEat = 0.5f;

    /// <summary>The speed of the tongue, in heights of the tongue's mesh per second.</summary>
    public Var<float> coefficientScaleToMove = 2f;

    /// <summary>The head stays at the position of this object.</summary>
    public Var<SceneObject?> rotGO = new();

    /// <summary>All letters lie below this object. Without it, everything that can be touched counts as a letter.</summary>
    public Var<SceneObject?> parentOther = new();

    /// <summary>The seconds for which a struck letter stays on the tongue.</summary>
    public Var<float> trueWaitTime = new();

    /// <summary>The seconds between the return of the tongue and the next shot.</summary>
    public Var<float> waitForNextShot = new();

    /// <summary>After a catch, the action stores here how many seconds the tongue takes to bring in the right letter.</summary>
    public Var<float> waitTime = 0f;

    /// <summary>The action stores here what is left of <see cref="trueWaitTime"/> after the tongue has followed the finger.</summary>
    public Var<float> waitTimeLetter = 0f;

    /// <summary>The ease with which the tongue brings in a right letter.</summary>
    public Var<Curve?> animationCurve = new();

    /// <summary>Bringing in a right letter takes this many times as long as the shot.</summary>
    public Var<float> coefficientMoveCatch = 1f;

    /// <summary>The name of the food. Its first character is the right letter.</summary>
    public Var<string> nameFood = "";
    public EventTarget pers = new(), cloudGo = new();

    /// <summary>
    /// Sent to <see cref="cloudGo"/> when a shot starts, and in every frame in which the finger moves a right letter on the tongue.
    /// </summary>
    public string? cloudEventOff;
    public string? PersNotHappy = "QY/TEF/PersC/PersNotHappy", ShotEvent = "QY/TEF/PersC/Shot", BackEvent = "QY/TEF/PersC/Back";
    public string? CloseMoth = "QY/TEF/PersC/CloseMoth", PersTrue = "QY/TEF/PersC/True", PersFalse = "QY/TEF/PersC/False";
    public string? Stop = "QY/TEF/Letter/Stop", GetParamsFly = "QY/TEF/Letter/GetParamsFly";
    public string? Dodge = "QY/TEF/TriggerC/Dodge", Hit = "QY/TEF/TriggerC/Hit";
    public string? HitTrue = "QY/TEF/TriggerC/HitTrue", HitFalse = "QY/TEF/TriggerC/HitFalse";

    /// <summary>The head, its tongue, and the tip of the tongue.</summary>
    private Transform goTransform = null!, tongue = null!, targetTongue = null!;
    private Camera cam = null!;
    private Animation? anim;
    private JD4_WJ_PlaySoundByName playSound = null!;

    /// <summary>The height of the tongue's mesh.</summary>
    private float coefScale = 1;

    /// <summary>
    /// The values of <see cref="minDistEat"/> and <see cref="waitForNextShot"/>. If the graph changes these variables, the new values count
    /// from the next entering on.
    /// </summary>
    private float distEat, secondsBetweenShots;

    /// <summary>The value that <see cref="animationCurve"/> had on entering.</summary>
    private Curve? setFinal;

    /// <summary>The latest movement of the tongue, out or back, and the latest wait before or after it comes back.</summary>
    private Tween? stretching;
    private Routine? waiting;

    /// <summary>The tongue is ready to shoot.</summary>
    private bool animationActiv;

    /// <summary>The finger has been down since the shot.</summary>
    private bool mouseDown;

    /// <summary>The tongue is out, and follows the finger.</summary>
    private bool finishShot;

    /// <summary>
    /// A right letter has been caught, and the graph has not yet allowed the next shot. This stays so when the state is left and entered
    /// again.
    /// </summary>
    private bool hit;

    public override void Enter()
    {
        if (sceneObject.Value?.Transform is not { ChildCount: > 0 } head || head.GetChild(0).ChildCount < 2 || Camera.Main is not { } main)
        {
            Log.Error("needs a main camera, and a head with a tongue that has a tip and an animation");
            Finish();
            return;
        }
        goTransform = head;
        // The finger may be down already, and the first shot must begin at the mouth too.
        FollowMouth();
        tongue = head.GetChild(0);
        cam = main;
        targetTongue = tongue.GetChild(0);
        anim = tongue.GetChild(1).GetComponent<Animation>();
        if (tongue.GetComponent<MeshFilter>()?.SharedMesh is { } mesh) coefScale = mesh.Bounds.Size.y;
        playSound = Adopt(new JD4_WJ_PlaySoundByName());
        distEat = minDistEat.Value;
        secondsBetweenShots = waitForNextShot.Value;
        setFinal = animationCurve.Value;
        rayHits2d.Clear();
        finishShot = false;
        // A shot goes on when the state is left, and makes the tongue ready at its end.
        var isBusy = stretching is { Done: false } || waiting is { Done: false };
        // If the tongue was following the finger when the state was left, it is still out, and has to come back before the next shot.
        var isOut = !isBusy && tongue.LocalScale.y > OutLength;
        animationActiv = !isBusy && !isOut;
        if (isOut) waiting = StartRoutine(TongueWait());
        // A shot switches off some colliders of letters. They are still off if the state was left during the shot.
        foreach (var circle in parentOther.Value?.ShownParts<CircleCollider2D>() ?? []) circle.Enabled = true;
    }

    public override void Update()
    {
        var held = InputMT.GetMouseButton();
        if (animationActiv)
        {
            // After a catch, the tongue rests until the graph allows the next shot.
            var waitsForGraph = hit && newStep.Bound;
            if (held && !waitsForGraph) Shot();
            TakeStep();
        }
        else if (finishShot) TongueMove();
        mouseDown &= held;
        if (finishShot && !mouseDown)
        {
            finishShot = false;
            waiting = StartRoutine(TongueWait());
        }
        FollowMouth();
    }

    private void FollowMouth()
    {
        if (rotGO.Value is { } mouth) goTransform.Position = mouth.Transform.Position;
    }

    private void TakeStep()
    {
        switch (newStep.Value)
        {
            case 1:
                newStep.Value = 0;
                hit = false;
                StateMachine.Broadcast(NextStep);
                break;
            case 2:
                newStep.Value = 0;
                Send(pers, PersNotHappy);
                break;
        }
    }
}
