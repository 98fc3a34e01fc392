using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Glides two planets to the places on either side of the ship where the window cuts neither, and all others out of sight.
/// </summary>
internal sealed class PlanetBerths
{
    public const float Radius = 380;
    private const float Farthest = 860, BesideShip = 700, Seconds = 0.9f, Pull = 6, LeavingSpeed = 1600;

    /// <summary>The first planet glides to the <see cref="side"/>, and the second to the other one.</summary>
    private Transform? first, second;
    private float side, secondsLeft;

    public bool Moving => secondsLeft > 0;

    /// <summary>The side is -1 or 1. A narrow window has room only below the ship's rim.</summary>
    public static Vector3 PlaceFor(Transform planet, float side)
    {
        var x = MathF.Min(OuterSpace.HalfView.x - Radius, Farthest);
        var y = x < BesideShip ? -Radius : 0;
        return new(x * side, y, planet.Position.z);
    }

    public void Bring(Transform? planet, Transform? opposite, float toSide)
    {
        first = planet;
        second = opposite;
        side = toSide;
        secondsLeft = Seconds;
        if (planet) WaitAtTheEdge(planet, side);
        if (opposite) WaitAtTheEdge(opposite, -side);
    }

    public void Stop() => secondsLeft = 0;

    public void Step(List<SceneObject?> planets)
    {
        if (!Moving) return;
        secondsLeft -= Time.Delta;
        var share = 1 - MathF.Exp(-Pull * Time.Delta);
        foreach (var thing in planets)
        {
            if (thing is not { Alive: true, Transform: var planet }) continue;
            if (planet == first) Approach(planet, side, share);
            else if (planet == second) Approach(planet, -side, share);
            else if (planet.IsInView(Radius)) Leave(planet);
        }
    }

    private static void Approach(Transform planet, float side, float share) =>
        planet.Position = Vector3.Lerp(planet.Position, PlaceFor(planet, side), share);

    private static void Leave(Transform planet)
    {
        var outwards = ((Vector2)planet.Position).Normalized;
        planet.Position += (Vector3)(outwards * (LeavingSpeed * Time.Delta));
    }

    private static void WaitAtTheEdge(Transform planet, float side)
    {
        if (!planet.IsInView(Radius)) planet.Position = PlaceFor(planet, side) with { x = (OuterSpace.HalfView.x + Radius) * side };
    }
}
