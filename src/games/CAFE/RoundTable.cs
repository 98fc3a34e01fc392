using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Calculates the places around a table. The outline of the table consists of two curves between its west and its east point.
/// </summary>
public static class RoundTable
{
    /// <summary>
    /// The places are chosen from this many points on the outline. The points can be divided evenly among 2, 4, 6, 8, 10, 12 or 14 places.
    /// </summary>
    private const int Points = 2520;
    private const int Half = Points / 2;

    // The outline runs from the west over the north to the east, and over the south back to the west.
    private const int South = Points * 3 / 4;

    /// <summary>
    /// Returns two places for each guest. The first place is in the south, and the next places go round the table over the west. If the
    /// outline cannot be divided evenly, there are a few places more.
    /// </summary>
    public static IEnumerable<Vector3> Places(Vector3 west, Vector3 north, Vector3 east, Vector3 south, int guests)
    {
        if (guests <= 0) yield break;
        var places = 2 * guests;
        var step = Math.Max(1, Points / places);
        for (var passed = 0; passed < Points; passed += step)
        {
            var point = (South + passed) % Points;
            yield return point <= Half
                ? QY_QuadraticBizie.CalculationQuadraticBiziePosition((float)point / Half, west, east, north)
                : QY_QuadraticBizie.CalculationQuadraticBiziePosition((float)(point - Half) / Half, east, west, south);
        }
    }

    /// <summary>
    /// Returns the number of each guest's place. The first guest gets the place <paramref name="first"/>, or the last place if the table is
    /// too small. Each further guest sits two places before the previous guest. For example, if the first of four guests gets the place 1,
    /// the others get the places 7, 5 and 3.
    /// </summary>
    public static int[] Spread(int first, int guests)
    {
        var places = 2 * guests;
        var start = Math.Min(first, places - 1);
        return [.. Enumerable.Range(0, guests).Select(guest => Wrap(start - 2 * guest))];

        // The operator % gives a negative number for a negative place.
        int Wrap(int place) => (place % places + places) % places;
    }
}
