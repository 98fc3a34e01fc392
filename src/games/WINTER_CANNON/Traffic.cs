using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Chooses the kind of the next object. This is the first kind that has fewer objects than the step wants.</summary>
[AlsoNamed("ChooseNextTraffic")]
public sealed class QX_WRC_BaseParamManager : CannonAction
{
    /// <summary>The number of objects of each kind.</summary>
    public ArrayVar<int> changedGameParam = new();
    public GameStep[] gameStepsParam = [];

    /// <summary>The number of the step; the first is 1.</summary>
    public Var<int> gameStep = 1;
    public Var<int> objectOnScene = new(), maxObjectOnScene = int.MaxValue;

    /// <summary>Gets the index of the chosen kind, or the number of kinds when the scene is full.</summary>
    public Var<int> eventNumber = new();

    protected override void Work()
    {
        // After the last step no kind is chosen, and eventNumber keeps its value.
        if (gameStep.Value > gameStepsParam.Length) return;
        var made = changedGameParam.Items;
        var wanted = gameStepsParam.ElementAtOrDefault(gameStep.Value - 1)?.sceneObjectOnSceneParam.Items;
        if (wanted == null || wanted.Count < made.Count)
        {
            Complain($"step {gameStep.Value} does not list every kind");
            return;
        }
        if (objectOnScene.Or(made.Sum()) >= Math.Min(wanted.Sum(), maxObjectOnScene.Value))
        {
            eventNumber.Value = made.Count;
            return;
        }
        for (var kind = 0; kind < made.Count; kind++)
        {
            if (made[kind] >= wanted[kind]) continue;
            eventNumber.Value = kind;
            return;
        }
    }

    public sealed class GameStep
    {
        public ArrayVar<int> sceneObjectOnSceneParam = new();
    }
}

/// <summary>
/// Moves the first point of each way beyond the right edge of the screen, and the last point equally far beyond the left edge.
/// </summary>
[AlsoNamed("StretchWaysPastEdges")]
public sealed class QX_WRC_ChangeStartAndEndWayPosition : CannonAction
{
    public BaseParam[] baseParams = [];

    /// <summary>The distance from the middle of the screen to its edge. Without a value, it is measured.</summary>
    public Var<float> screenWeight = new();

    protected override void Work()
    {
        var edge = screenWeight.Or(Camera.Main?.HalfWidth ?? 0);
        foreach (var way in baseParams)
        {
            var x = edge + way.changePositionX;
            // In a way with a single point, this point is both the start and the end.
            if (way.arrayWay.Items is not [{ } start, ..] points || points[^1] is not { } end) Complain("a way needs a start and an end");
            else
            {
                way.StartPosition = MoveTo(start.Transform, x);
                way.EndPosition = MoveTo(end.Transform, -x);
            }
        }
    }

    private static Vector3 MoveTo(Transform point, float x)
    {
        point.Position = point.Position with { x = x };
        return point.Position;
    }

    public sealed class BaseParam
    {
        public ArrayVar<SceneObject?> arrayWay = new();
        public float changePositionX;
        public Vector3 StartPosition, EndPosition;
    }
}

/// <summary>
/// The base of actions that choose a random way and take an object for this way out of a pool. When there is no object to take, the action
/// sends its event.
/// </summary>
public abstract class WayChoice : CannonAction
{
    private const int NumberAt = 4;

    /// <summary>The ways. Each name is four characters followed by the number of the way, and the first number is 1: "WAY_1".</summary>
    public ArrayVar<SceneObject?> waysParam = new();

    /// <summary>Gets the index of the chosen way, which is 0 for "WAY_1".</summary>
    public Var<int> wayNumber = new();
    public EventTarget eventTarget = new();
    public string? fsmEvent;

    protected override void Work()
    {
        var hasChosen = waysParam.Length > 0 && Choose(Rng.Pick(waysParam.Items)?.Name ?? "");
        if (!hasChosen) Send(eventTarget, fsmEvent);
    }

    /// <summary>Returns false when there is no object to take.</summary>
    protected abstract bool Choose(string wayName);

    /// <param name="digits">How many digits of the way's number are read at most.</param>
    protected int? IndexOf(string wayName, int digits)
    {
        if (int.TryParse(string.Concat(wayName.Skip(NumberAt).Take(digits)), out var number)) return number - 1;
        Complain($"the way \"{wayName}\" has no number");
        return null;
    }

    protected bool Take(List<SceneObject?> pool, bool byChance, int way, Var<SceneObject?> store)
    {
        if (pool.Count == 0) return false;
        var index = byChance ? Rng.Range(0, pool.Count) : 0;
        store.Value = pool[index];
        wayNumber.Value = way;
        pool.RemoveAt(index);
        return true;
    }
}

/// <summary>Chooses a random way and one of the cars that belong to this way.</summary>
[AlsoNamed("ChooseWayAndCar")]
public sealed class QX_WRC_WaysAndCars : WayChoice
{
    public WaysAndCars[] waysAndCars = [];
    public Var<SceneObject?> car = new();

    protected override bool Choose(string wayName)
    {
        // The name "WAY_12" counts as way 1 here, for old scenes.
        if (IndexOf(wayName, digits: 1) is not { } way) return false;
        if (waysAndCars.ElementAtOrDefault(way) is { } pool) return Take(pool.cars.Items, byChance: true, way, car);
        Complain($"the way \"{wayName}\" has no pool");
        return false;
    }

    public sealed class WaysAndCars
    {
        public ArrayVar<SceneObject?> cars = new();
    }
}

/// <summary>
/// Chooses a random way, and takes an object out of a pool that all ways share: a random object with <see cref="setRandInteractive"/>, and
/// otherwise the first.
/// </summary>
[AlsoNamed("ChooseWayAndObject")]
public sealed class QX_WRC_WaysAndIneractive : WayChoice
{
    public ArrayVar<SceneObject?> arrayInteractive = new();
    public Var<SceneObject?> interactive = new();
    public bool setRandInteractive;

    protected override bool Choose(string wayName) =>
        IndexOf(wayName, digits: int.MaxValue) is { } way && Take(arrayInteractive.Items, setRandInteractive, way, interactive);
}
