using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Stores the first kind of object of which the step wants more, or the number of kinds when the scene is full.</summary>
public sealed class QX_WRC_BaseParamManager : CannonAction
{
    /// <summary>The number of objects of each kind.</summary>
    public ArrayVar<int> changedGameParam = new();
    public GameStep[] gameStepsParam = [];

    /// <summary>The number of the step; the first is 1.</summary>
    public Var<int> gameStep = new();
    public Var<int> eventNumber = new(), objectOnScene = new(), maxObjectOnScene = new();

    protected override void Work()
    {
        // After the last step the store stays as it is.
        if (gameStep.Value > gameStepsParam.Length) return;
        var made = changedGameParam.Items;
        var wanted = gameStepsParam.ElementAtOrDefault(gameStep.Value - 1)?.sceneObjectOnSceneParam.Items;
        if (wanted == null || wanted.Count < made.Count)
        {
            Complain($"step {gameStep.Value} does not list every kind");
            return;
        }
        if (objectOnScene.Value >= Math.Min(wanted.Sum(), maxObjectOnScene.Value))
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

/// <summary>Moves the first point of each way beyond the right edge, and the last as far beyond the left.</summary>
public sealed class QX_WRC_ChangeStartAndEndWayPosition : CannonAction
{
    public BaseParam[] baseParams = [];

    /// <summary>The distance from the middle of the screen to its edge.</summary>
    public Var<float> screenWeight = new();

    protected override void Work()
    {
        foreach (var way in baseParams)
        {
            var x = screenWeight.Value + way.changePositionX;
            if (way.arrayWay.Items is not [{ } start, .., { } end]) Complain("a way needs a start and an end");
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

/// <summary>The base of actions that draw a way and take an object for it out of a pool, or send an event when there is none.</summary>
public abstract class WayChoice : CannonAction
{
    private const int NumberAt = 4;

    /// <summary>Each is named by four characters and its number, from 1: "WAY_1".</summary>
    public ArrayVar<SceneObject?> waysParam = new();

    /// <summary>The number of the chosen way; the first is 0.</summary>
    public Var<int> wayNumber = new();
    public EventTarget eventTarget = new();
    public string? fsmEvent;

    protected override void Work()
    {
        var hasChosen = waysParam.Length > 0 && Choose(Rng.Pick(waysParam.Items)?.Name ?? "");
        if (!hasChosen) Send(eventTarget, fsmEvent);
    }

    /// <summary>False when the way has no object to take.</summary>
    protected abstract bool Choose(string wayName);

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

/// <summary>Draws a way and one of its own cars. Only one digit of the way's number is read.</summary>
public sealed class QX_WRC_WaysAndCars : WayChoice
{
    public WaysAndCars[] waysAndCars = [];
    public Var<SceneObject?> car = new();

    protected override bool Choose(string wayName)
    {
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

/// <summary>Draws a way, and takes the first object, or any, of a pool that all ways share.</summary>
public sealed class QX_WRC_WaysAndIneractive : WayChoice
{
    public ArrayVar<SceneObject?> arrayInteractive = new();
    public Var<SceneObject?> interactive = new();
    public bool setRandInteractive;

    protected override bool Choose(string wayName) =>
        IndexOf(wayName, digits: wayName.Length) is { } way && Take(arrayInteractive.Items, setRandInteractive, way, interactive);
}
