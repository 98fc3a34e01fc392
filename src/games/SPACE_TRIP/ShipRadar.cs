using Kelvo.Engine;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Lists the planets that the child is steering for, so that one which merely drifts past does not stop the ship. Arrivals are measured
/// from its object, which trails the ship: the distance check cannot see what is very near.
/// </summary>
public sealed class ShipRadar : Script
{
    private const float ConeDegrees = 28, NearestAim = 300, FarthestAim = 480;

    private readonly List<SceneObject> refused = [];
    private Var<Vector3> direction = new();
    private ArrayVar<SceneObject?> flying = new(), ahead = new();

    /// <summary>A point of the view to hold: towards the nearest right planet, or onward while none is about.</summary>
    public Vector2 Aim
    {
        get
        {
            var right = flying.Transforms().Where(planet => planet.FoodHolder()?.ChildCount == Globals.Get<int>("SPACE_TRIP/number"));
            var way = right.Select(planet => (Vector2)planet.Position).DefaultIfEmpty(direction.Value * FarthestAim)
                .MinBy(p => p.Magnitude);
            return (way == Vector2.Zero ? Vector2.Right : way.Normalized) * Math.Clamp(way.Magnitude, NearestAim, FarthestAim);
        }
    }

    /// <summary>The ship flies past this planet until it has gone, or the next round begins.</summary>
    public void Refuse(SceneObject planet) => refused.Add(planet);
    public void Forget() => refused.Clear();
    public void ShowTheWay() => Hints.Next(() => Hint.Stroke(Aim / 2, Aim));

    protected override void OnStart()
    {
        direction = Globals.Find<Vector3>("SPACE_TRIP/direction")!;
        flying = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/flying")!;
        ahead = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/ahead")!;
    }

    protected override void OnLateUpdate()
    {
        Transform.Position = direction.Value * -JW_SPA_ArrayDistanceCheck.Nearest;
        for (var i = refused.Count - 1; i >= 0; i--)
            if (!flying.Items.Contains(refused[i])) refused.RemoveAt(i);
        ahead.Clear();
        foreach (var planet in flying.Items)
            if (planet && IsSteeredFor(planet)) ahead.Items.Add(planet);
    }

    private bool IsSteeredFor(SceneObject planet) => !refused.Contains(planet) && planet.Transform.FoodHolder()?.ChildCount > 0
        && Vector2.Angle(direction.Value, planet.Transform.Position) <= ConeDegrees;
}
