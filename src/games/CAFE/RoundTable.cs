using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Calculates the places around a table. The outline of the table consists of two curves between its west and its east point.
/// </summary>
public static class RoundTable
{
    // Each guest gets two places, so there are Half / guests points from place to place. Half can be divided evenly by most small numbers
    // of guests.
    private const int Samples = 2520, Half = Samples / 2;

    // The outline runs from the west over the north to the east, and over the south back to the west.
    private const int South = Samples * 3 / 4;

    /// <summary>
    /// Returns two places for each guest. The first place is in the south, and the next places go round the table over the west. If the
    /// outline cannot be divided evenly, there are a few places more.
    /// </summary>
    public static IEnumerable<Vector3> Places(Vector3 west, Vector3 north, Vector3 east, Vector3 south, int guests)
    {
        if (guests <= 0) yield break;
        for (var place = 0; place < Samples; place += Math.Max(1, Half / guests))
        {
            var sample = (South + place) % Samples;
            yield return sample <= Half
                ? QY_QuadraticBizie.CalculationQuadraticBiziePosition((float)sample / Half, west, east, north)
                : QY_QuadraticBizie.CalculationQuadraticBiziePosition((float)(sample - Half) / Half, east, west, south);
        }
    }

    /// <summary>
    /// Returns the number of each guest's place, with a free place between neighbours. The first guest gets the
    /// place <paramref name="first"/>, or the last place if the table is too small.
    /// </summary>
    public static int[] Spread(int first, int guests)
    {
        var places = 2 * guests;
        var start = Math.Min(first, places - 1);
        return [.. Enumerable.Range(0, guests).Select(guest => (start - 2 * guest + places) % places)];
    }
}
