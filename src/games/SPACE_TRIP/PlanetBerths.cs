using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves one planet to the left side of the ship and one to the right side, where the edge of the window does not cut them. All other
/// planets move out of sight.
/// </summary>
internal sealed class PlanetBerths
{
    /// <summary>A planet and its foods lie within this distance of the planet's middle.</summary>
    public const float Radius = 380;

    private const float Farthest = 860, BesideShip = 700, Seconds = 0.9f, Pull = 6, LeavingSpeed = 1600;

    /// <summary>
    /// The first planet moves to the <see cref="side"/>, and the second planet to the opposite side. Both are null during a flight.
    /// </summary>
    private Transform? first, second;
    private float side, secondsLeft;

    public bool Moving => secondsLeft > 0;

    /// <summary>True from bringing the planets until the next flight.</summary>
    public bool Taken => first || second;

    /// <summary>
    /// The place of a planet on the left side (-1) or on the right side (1). In a narrow window, there is only room below the rim of the
    /// ship.
    /// </summary>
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
        if (planet) MoveToEdgeIfOutOfSight(planet, side);
        if (opposite) MoveToEdgeIfOutOfSight(opposite, -side);
    }

    /// <summary>Moves the same planets again, because their places depend on the window.</summary>
    public void Refit()
    {
        if (first || second) secondsLeft = Seconds;
    }

    public void Stop()
    {
        first = null;
        second = null;
        secondsLeft = 0;
    }

    /// <summary>
    /// Moves the planets a little. As long as the ship slows down, all planets drift, so the time only counts once it stands.
    /// </summary>
    public void Step(List<SceneObject?> planets, bool shipStands)
    {
        if (!Moving) return;
        if (shipStands) secondsLeft -= Time.Delta;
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

    private static void MoveToEdgeIfOutOfSight(Transform planet, float side)
    {
        if (planet.IsInView(Radius)) return;
        var justOutside = (OuterSpace.HalfView.x + Radius) * side;
        planet.Position = PlaceFor(planet, side) with { x = justOutside };
    }
}
