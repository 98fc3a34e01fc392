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
public sealed class JW_SPA_STARTPlanter : MachineAction
{
    /// <summary>A planet may find no free place, so the search ends after this many random places.</summary>
    private const int Attempts = 2001;
    private const int EmptySlots = 2;

    public ArrayVar<SceneObject?> posiblePlanet = new();

    /// <summary>Gets the planets that were placed. Old scenes expect that two empty entries follow.</summary>
    public ArrayVar<SceneObject?> activePlanets = new();
    public Var<int> planetCount = 0;
    public Var<float> minDistance = 0f, zPos = 0f;

    /// <summary>A planet is placed at 0.1 to 1.5 times this distance from the origin. On the y axis the view's aspect divides it.</summary>
    public Var<float> distance = 0f;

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
            // Old scenes expect that the distances are measured from z = 0, and only afterwards the planet gets its zPos.
            var place = new Vector3(point.x, point.y / OuterSpace.Aspect, 0);
            // The last place is taken even if it is too near to another planet.
            if (attempt == Attempts || pool.All(other => other == planet || Vector3.Distance(other.Position, place) > minDistance.Value))
                return place;
        }
    }
}

/// <summary>
/// Sends <see cref="Exit"/> for the first planet that is at least <see cref="LeastDistance"/> and at most <see cref="targetDistance"/>
/// away. Old scenes expect that nearer planets are skipped, and the planet's x is divided by the view's aspect, but not the ship's x.
/// </summary>
public sealed class JW_SPA_ArrayDistanceCheck : MachineAction
{
    public const float LeastDistance = 250;

    public OwnerVar GOfrom = new();
    public ArrayVar<SceneObject?> GOto = new();
    public Var<int> nearestObjectIndex = new();
    public Var<float> targetDistance = 0f;

    /// <summary>If this is on and a planet is not at the right distance, the action finishes, and does not wait for the planet.</summary>
    public Var<bool> Once = false;
    public Var<SceneObject?> closestGO = new();

    /// <summary>The event. Graphs use the name "Exit", so this field hides the method of the same name.</summary>
    public new string? Exit;

    public override void Update()
    {
        var ship = GOfrom.Value;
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
            if (!isReached)
            {
                // The action is over now, but a planet further on in the list can still be reached in this frame.
                if (Once.Value) Finish();
                continue;
            }
            nearestObjectIndex.Value = i;
            closestGO.Value = planet;
            Send(Exit);
            return;
        }
    }
}

/// <summary>
/// Draws a random point on a circle, or on an ellipse with the proportions of the view. Stores the point, or puts an object there.
/// </summary>
public sealed class JW_SPA_rotateV2 : InstantAction
{
    public OwnerVar owner = new();
    public Var<float> distance = 0f, multyPl = 0f;
    public Var<Vector3> nextPos = new();

    /// <summary>In spite of its name, true only stores the point. With false, the owner is moved to the point.</summary>
    public Var<bool> setPos = false;

    /// <summary>Draws the point on an ellipse with the proportions of the view.</summary>
    public Var<bool> chechAspect = false;

    protected override void Work()
    {
        var radii = chechAspect.Value && Camera.Main is { } camera
            ? camera.HalfView() * multyPl.Value : Vector2.One * distance.Value;
        var point = Vector2.Scale(OuterSpace.AnyDirection(), radii);
        if (setPos.Value) nextPos.Value = point;
        else owner.Value?.Transform.Position = point;
    }
}

/// <summary>
/// Stores a random point on a circle in <see cref="finishPos"/>. If <see cref="checkStart"/> is set, <see cref="startPos"/> gets another
/// point on the circle. This point lies opposite <see cref="finishPos"/> if <see cref="delta"/> is 0, and otherwise that many degrees
/// nearer to <see cref="finishPos"/>.
/// </summary>
public sealed class JW_SPA_GetTwoPointInRadius : InstantAction
{
    public Var<Vector3> startPos = new(), finishPos = new();
    public Var<float> radius = 0f, delta = 0f;
    public Var<bool> checkStart = false;

    protected override void Work()
    {
        var finish = OuterSpace.AnyDirection() * radius.Value;
        finishPos.Value = finish;
        if (checkStart.Value) startPos.Value = FoodShapes.RotateV2(finish, 180 - delta.Value);
    }
}

/// <summary>Branches on whether an array has an entry with the same name as an object. The action does not finish.</summary>
public sealed class JW_SPA_ArrayContains : MachineAction
{
    public ArrayVar<SceneObject?> array = new();
    public Var<SceneObject?> comaring = new();
    public string? falseEvent, trueEvent;

    public override void Enter()
    {
        foreach (var entry in array.Transforms())
            if (entry.Name == comaring.Value?.Name) Send(trueEvent);
        // If trueEvent was sent, the graph has left the state already, and falseEvent has no effect.
        Send(falseEvent);
    }
}

/// <summary>Converts a point between the world and an object's own space.</summary>
public sealed class JW_SPA_WorldToLocalPoint : VariableRepeatAction
{
    public OwnerVar FoodGroup = new();
    public Var<Vector3> point = Vector3.Zero, result = new();
    public Var<bool> toLocal = false;

    protected override void Work()
    {
        if (FoodGroup.Value?.Transform is { } space)
            result.Value = toLocal.Value ? space.InverseTransformPoint(point.Value) : space.TransformPoint(point.Value);
    }
}

/// <summary>Does nothing. It is kept because old scenes may contain it.</summary>
public sealed class JW_SPA_ShowAlarm : Component;
