using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>What the actions of the space trip share.</summary>
internal static class OuterSpace
{
    public static float Aspect => Camera.Main?.Aspect ?? 1;
    public static Vector2 HalfView => Camera.Main?.HalfView() ?? Vector2.Zero;

    /// <summary>True when the middle of the planet lies in the view, or outside it by less than the margin.</summary>
    public static bool IsInView(this Transform planet, float margin) =>
        MathF.Abs(planet.Position.x) < HalfView.x + margin && MathF.Abs(planet.Position.y) < HalfView.y + margin;

    public static Vector2 AnyDirection() => FoodShapes.RotateV2(Vector2.Up, Rng.Range(0, 360));

    /// <summary>The transforms of all entries that exist.</summary>
    public static List<Transform> Transforms(this ArrayVar<SceneObject?> things) =>
        [.. things.Items.Where(thing => thing).Select(thing => thing!.Transform)];

    /// <summary>The object that holds the foods of a planet. It is the last child of the planet's first child.</summary>
    public static Transform? FoodHolder(this Transform planet) => planet.Descend(0, -1);
}

/// <summary>
/// Scatters the first planets of a list around the origin. They keep a distance from all other planets in the list. The action does not
/// finish.
/// </summary>
[AlsoNamed("ScatterPlanets")]
public sealed class JW_SPA_STARTPlanter : MachineAction
{
    /// <summary>A planet may find no free place, so the search ends after this many random places.</summary>
    private const int Attempts = 2001;
    private const int EmptySlots = 2;

    public ArrayVar<SceneObject?> posiblePlanet = new();

    /// <summary>Gets the planets that were placed, and then two empty entries, for old scenes.</summary>
    public ArrayVar<SceneObject?> activePlanets = new();
    public Var<int> planetCount = int.MaxValue;
    public Var<float> minDistance = 0f, zPos = 0f;

    /// <summary>A planet is placed at 0.1 to 1.5 times this distance from the origin. On the y axis the view's aspect divides it.</summary>
    public Var<float> distance = 500f;

    public override void Enter()
    {
        var pool = posiblePlanet.Transforms();
        var placed = pool.Take(planetCount.Value).ToList();
        foreach (var planet in placed) planet.Position = FindRoom(planet, pool) with { z = zPos.Value };
        activePlanets.Set(placed.Select(planet => planet.SceneObject).Concat(new SceneObject?[EmptySlots]));
    }

    private Vector3 FindRoom(Transform planet, List<Transform> pool)
    {
        for (var attempt = 1; ; attempt++)
        {
            var point = OuterSpace.AnyDirection() * (distance.Value * Rng.Range(0.1f, 1.5f));
            // The distances are measured from z = 0, before the planet gets its zPos, for old scenes.
            var place = new Vector3(point.x, point.y / OuterSpace.Aspect, 0);
            // The last place is taken even if it is too near to another planet.
            if (attempt == Attempts || pool.All(other => other == planet || Vector3.Distance(other.Position, place) > minDistance.Value))
                return place;
        }
    }
}

/// <summary>
/// Sends <see cref="Exit"/> for the first planet that is at least <see cref="LeastDistance"/> and at most <see cref="targetDistance"/>
/// away. The planet's x is divided by the view's aspect, but the ship's x is not, for old scenes.
/// </summary>
[AlsoNamed("WatchForPlanet")]
public sealed class JW_SPA_ArrayDistanceCheck : MachineAction
{
    public const float LeastDistance = 250;

    public OwnerVar GOfrom = new();
    public ArrayVar<SceneObject?> GOto = new();
    public Var<int> nearestObjectIndex = new();
    public Var<float> targetDistance = 800f;

    /// <summary>If this is on, the action finishes after the first frame, and does not wait for a planet.</summary>
    public Var<bool> Once = false;
    public Var<SceneObject?> closestGO = new();

    /// <summary>The event. Graphs use the name "Exit", so this field hides the method of the same name.</summary>
    public new string? Exit;

    private SceneObject? ship;

    public override void Enter() => ship = GOfrom.Value;

    public override void Update()
    {
        if (!ship)
        {
            Finish();
            return;
        }
        var aspect = OuterSpace.Aspect;
        for (var i = 0; i < GOto.Items.Count; i++)
        {
            if (GOto[i] is not { Alive: true } planet) continue;
            var apart = Vector2.Distance(ship.Transform.Position, new(planet.Transform.Position.x / aspect, planet.Transform.Position.y));
            var isReached = apart >= LeastDistance && apart <= targetDistance.Value;
            if (!isReached) continue;
            nearestObjectIndex.Value = i;
            closestGO.Value = planet;
            Send(Exit);
            break;
        }
        if (Once.Value) Finish();
    }
}
