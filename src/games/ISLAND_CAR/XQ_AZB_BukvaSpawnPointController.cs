using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using static Kelvo.ToolKit.Games.XQ_AZB_BukvaState;

namespace Kelvo.ToolKit.Games;

[AlsoNamed("RoadLetterState")]
public enum XQ_AZB_BukvaState
{
    /// <summary>The point is empty, and gets a letter as soon as it is in view.</summary>
    ReadyToSpawn,

    /// <summary>The point's letter is in view and counted.</summary>
    Spawned,

    /// <summary>The point's letter has left the view on the left. It is no longer counted, but still shown.</summary>
    ReadyToDestroy,

    /// <summary>
    /// The point has lost its letter. It stays empty until it comes from the right again, or until the road stands and a right letter is
    /// missing.
    /// </summary>
    Destroyed,
}

/// <summary>
/// A point that rides along with the road and gets a letter each time it comes into view. The letter is right while fewer right letters
/// than the goal are alive, and wrong otherwise. All points share the counts and goals.
/// </summary>
[AlsoNamed("PutLetterOnRoad")]
public sealed class XQ_AZB_BukvaSpawnPointController : MachineAction
{
    /// <summary>A letter only appears while its point is to the right of this x and to the left of <see cref="spawnXMax"/>.</summary>
    private const float SpawnXMin = -400;

    /// <summary>How far inside the right edge of the view <see cref="spawnXMax"/> lies.</summary>
    private const float EdgeMargin = 100;

    /// <summary>A letter that has left the view on the left is shown until its point is this much farther away.</summary>
    private const float FarBehind = 2500;

    /// <summary>The car stands if it has fuel for less than this number of seconds.</summary>
    private const float LeastFuelSeconds = 0.1f;

    /// <summary>The road stands if it is slower than this.</summary>
    private const float LeastRoadSpeed = 0.1f;

    public OwnerVar sceneObject = new();

    /// <summary>
    /// The point's letter. The graph shows the letter at the event <see cref="initializeBukva"/>, and hides the letter when the child takes
    /// it.
    /// </summary>
    public Var<SceneObject?> bukva = new();
    public string? initializeBukva;
    public Var<string> trueChar = new(), currentBukva = "";
    public ArrayVar falseChars = new();
    public Var<float> bukvaZ = new(), tileSpeedModifier = new();

    /// <summary>The size of the view. Without a value, it is measured.</summary>
    public Var<float> screenWidth = new(), screenHeight = new();

    /// <summary>Gets the x at which a letter leaves the view on the left. Only the graph reads it.</summary>
    public Var<float> destroyX = new();
    public Var<int> currentAliveBukvaCount = new(), currentTrueBukvaCount = new();
    public Var<int> currentAliveBukvaGoal = int.MaxValue, currentTrueBukvaGoal = 1;
    public Var<XQ_AZB_BukvaState> bukvaState = ReadyToSpawn;
    public Var<bool> enableBukvaSpawn = true;

    private float spawnXMax, halfHeight;

    private static bool IsCarStopped => (XQ_AZB_GameManager.instance?.CurrentEngineTime ?? 0) < LeastFuelSeconds;
    private bool IsAllStopped => IsCarStopped && tileSpeedModifier.Value < LeastRoadSpeed;
    private bool LacksRight => currentTrueBukvaCount.Value < currentTrueBukvaGoal.Value;

    public override void Enter() => Measure();

    public override void Update()
    {
        // In a window that has become narrower, a letter at the old edge would be out of reach while the car stands.
        Measure();
        if (bukva.Value is not { } letter || sceneObject.Value?.Transform.Position is not { } at) return;
        var mayChange = enableBukvaSpawn.Value && at.x > SpawnXMin && at.x < spawnXMax;
        if (letter.ActiveSelf) WhileShown(letter, at.x, mayChange);
        else WhileHidden(letter, at, mayChange && currentAliveBukvaCount.Value < currentAliveBukvaGoal.Value);
    }

    private void Measure()
    {
        var view = Camera.Main?.HalfView() ?? Vector2.Zero;
        halfHeight = screenHeight.Or(2 * view.y) / 2;
        spawnXMax = screenWidth.Or(2 * view.x) / 2 - EdgeMargin;
        destroyX.Value = -spawnXMax;
    }

    private void WhileHidden(SceneObject letter, Vector3 at, bool hasRoom)
    {
        // If the goal is a single letter, the letter appears only while the car stands, and at the depth bukvaZ.
        var alone = currentAliveBukvaGoal.Value == 1;
        switch (bukvaState.Value)
        {
            case ReadyToSpawn when hasRoom && alone && IsCarStopped && IsWellInView(at):
                letter.Transform.Position = letter.Transform.Position with { z = bukvaZ.Or(letter.Transform.Position.z) };
                Spawn();
                break;
            case ReadyToSpawn when hasRoom && !alone:
                Spawn();
                break;
            // While the road stands, no other point comes into view, so this point gets the missing right letter.
            case Destroyed when hasRoom && !alone && LacksRight && IsAllStopped:
                Spawn();
                break;
            // The letter is hidden, so the child has taken it.
            case Spawned:
                Release();
                Park(letter);
                break;
            // The child has taken the letter close to the left edge of the view, where letters are no longer counted.
            case ReadyToDestroy:
                Park(letter);
                break;
            case Destroyed when at.x > spawnXMax:
                bukvaState.Value = ReadyToSpawn;
                break;
        }
    }

    private void WhileShown(SceneObject letter, float x, bool mayChange)
    {
        switch (bukvaState.Value)
        {
            // While both the car and the road stand, a letter behind another object is removed to make room for a new one. With fewer than
            // two right letters, not even a wrong one is removed, for old scenes.
            case Spawned when mayChange && IsAllStopped && currentTrueBukvaCount.Value > 1 && !IsVisible(letter):
                Release();
                Park(letter);
                break;
            // The letter is far behind, or its point has come round to the right again.
            case ReadyToDestroy when x < -spawnXMax - FarBehind || x > spawnXMax + EdgeMargin:
                Park(letter);
                break;
            case Spawned when x < -spawnXMax:
                Release();
                bukvaState.Value = ReadyToDestroy;
                break;
            // When no new letters may appear, the old letters disappear as soon as they are out of view.
            case var state when MathF.Abs(x) > spawnXMax && !enableBukvaSpawn.Value:
                if (state == Spawned) Release();
                Park(letter);
                break;
        }
    }

    /// <summary>True if a point is neither close to the right edge of the view nor close to the lower edge.</summary>
    private bool IsWellInView(Vector3 at) => at.x < spawnXMax - 500 && at.y > 150 - halfHeight;

    private void Spawn()
    {
        if (!LacksRight && falseChars.Length == 0) return;
        currentBukva.Value = LacksRight ? trueChar.Value : $"{falseChars[Rng.Range(0, falseChars.Length)]}";
        if (LacksRight) currentTrueBukvaCount.Value++;
        currentAliveBukvaCount.Value++;
        bukvaState.Value = Spawned;
        Send(initializeBukva);
    }

    private void Release()
    {
        currentAliveBukvaCount.Value--;
        if (currentBukva.Value == trueChar.Value) currentTrueBukvaCount.Value--;
    }

    private void Park(SceneObject letter)
    {
        letter.SetActive(false);
        bukvaState.Value = Destroyed;
        letter.Transform.LocalPosition = Vector3.Zero;
    }

    private bool IsVisible(SceneObject letter)
    {
        var eye = letter.Transform.Position with { z = Camera.Main?.Transform.Position.z ?? 0 };
        // A ray that hits nothing means that the letter has no collider. The child cannot touch it then, so it counts as hidden.
        if (!Physics.Raycast3D(new(eye, letter.Transform.Position - eye), out var hit)) return false;
        var isLetter = hit.SceneObject.Name == letter.Name;
        // The log tells which object hides the letter.
        if (!isLetter) Log.Info($"{hit.SceneObject.Name} : {letter.Name}");
        return isLetter;
    }
}
