using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>The places around a table whose outline is two curves from its west to its east point.</summary>
public static class RoundTable
{
    // The outline is cut so finely that half of it divides evenly by most numbers of guests.
    private const int Samples = 2520, Half = Samples / 2, Quarter = Samples / 4;

    /// <summary>Two for each guest, from the south on through the west; a few more where they do not divide the outline.</summary>
    public static IEnumerable<Vector3> Places(Vector3 west, Vector3 north, Vector3 east, Vector3 south, int guests)
    {
        if (guests <= 0) yield break;
        for (var place = 0; place < Samples; place += Math.Max(1, Half / guests))
        {
            var sample = (place + Samples - Quarter) % Samples;
            yield return sample <= Half
                ? QY_QuadraticBizie.CalculationQuadraticBiziePosition((float)sample / Half, west, east, north)
                : QY_QuadraticBizie.CalculationQuadraticBiziePosition((float)(sample - Half) / Half, east, west, south);
        }
    }

    /// <summary>Gives the guests every other place, going back from that of the first.</summary>
    public static void Spread(List<int> taken)
    {
        var places = 2 * taken.Count;
        if (places == 0) return;
        taken[0] = Math.Min(taken[0], places - 1);
        for (var i = 1; i < taken.Count; i++) taken[i] = ((taken[0] - 2 * i) % places + places) % places;
    }
}
