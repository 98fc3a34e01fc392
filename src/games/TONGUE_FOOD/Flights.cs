using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>Chooses the letter that moves next, and a free place for that letter.</summary>
[AlsoNamed("PickLetterToMove")]
public sealed class QY_CHAMELEON_RandomMoveLetter : InstantAction
{
    public OwnerVar parent = new();
    public ArrayVar<Vector3> arrayPositionLetter = new();

    /// <summary>When set, any letter except <see cref="oldLetter"/> can be chosen. Otherwise the letters take turns.</summary>
    public Var<bool> random = false;

    /// <summary>Holds the letter that moved before, and gets the chosen one.</summary>
    public Var<SceneObject?> oldLetter = new();
    public Var<Vector3> positionMove = new();

    /// <summary>Has no effect.</summary>
    public ArrayVar arrayLetter = new();

    protected override void Work()
    {
        List<Transform> letters = [.. parent.Value?.Transform.Children ?? []];
        if (letters.Count == 0) return;
        var chosen = Choose(letters, oldLetter.Value?.Transform);
        var free = arrayPositionLetter.Items.FindAll(IsFree);
        if (free.Count == 0) Log.Info("no place is free");
        oldLetter.Value = chosen.SceneObject;
        positionMove.Value = free.Count > 0 ? Rng.Pick(free) : chosen.LocalPosition;

        bool IsFree(Vector3 place) => !letters.Exists(letter => letter.LocalPosition.Equals(place));
    }

    private Transform Choose(List<Transform> letters, Transform? previous)
    {
        if (random.Value && letters.Count > 1) return Rng.Pick(letters.FindAll(letter => letter != previous));
        // If no letter has moved yet, FindIndex returns -1, and the first letter is next.
        var next = letters.FindIndex(letter => letter == previous) + 1;
        return letters[next % letters.Count];
    }
}

/// <summary>
/// Makes a letter jump aside, at a right angle to the direction of <see cref="tongue"/>. The jump continues when the state is left.
/// </summary>
[AlsoNamed("DodgeTongue")]
public sealed class QY_CHAMELEON_DODGE : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<SceneObject?> tongue = new();
    public Var<float> timeFly = new();

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not { } letter || tongue.Value?.Transform is not { } shot) return;
        // The forward axis of the tongue points along its shot.
        var aside = Vector3.Cross(shot.Forward, Vector3.Forward) * (Rng.Pick([-1, 1]) * Rng.Range(250, 300));
        letter.TurnTo(new Vector3(0, 0, Rng.Range(-45, 45)), timeFly.Value);
        letter.MoveLocalTo(letter.LocalPosition + aside, timeFly.Value);
    }
}

/// <summary>
/// Sends one event in every frame with the hint hand on the screen, and another in every frame without it. The object that the hand points
/// at can then keep still.
/// </summary>
public sealed class WatchHintHand : MachineAction
{
    public string? shown, hidden;

    public override void Update() => Send(Hints.IsShowing ? shown : hidden);
}
