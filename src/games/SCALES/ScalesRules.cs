using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Where pieces stand in a bowl, and how long the scales swing.</summary>
public static class ScalesRules
{
    /// <summary>The upper pieces of a heap are this much farther from the camera than the pieces below.</summary>
    private const float BehindTheRow = 30;

    /// <summary>
    /// The place of a piece. The pieces stand in a row, which grows from its middle. Only five pieces make a heap, with three pieces below
    /// and two above.
    /// </summary>
    public static Vector3 Place(int index, int count, float width, float upperY)
    {
        var aside = index % 2 == 1 ? width : -width;
        if (count == 5 && index >= 3) return new(aside / 2, upperY, BehindTheRow);
        // A row with an odd number of pieces has a piece in its middle. A row with an even number has a gap there.
        var steps = count % 2 == 1 ? (index + 1) / 2 : index / 2 + 0.5f;
        return new(aside * steps, 0, 0);
    }

    public static float? Seconds(string animation) => animation switch
    {
        "VESI_MNOGO_MNOGO" => 1.15f,
        "VESI_MALO_MALO_3" => 1.05f,
        "VESI_MNOGO" => 0.45f,
        "VESI_MNOGO_1" => 1.25f,
        "VESI_MALO" => 0.2f,
        "VESI_MALO_1" => 1.2f,
        _ => null,
    };
}
