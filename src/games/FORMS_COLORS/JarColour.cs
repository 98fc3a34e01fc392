using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// One of the six colours of jars and sweets. <see cref="Paint"/> also writes the hue as a text into the material, and <see cref="Of"/>
/// finds the colour by this text.
/// </summary>
/// <param name="Hue">The shift from amber, in which all pictures are drawn.</param>
/// <param name="Tag">The tag of objects that have this colour.</param>
/// <param name="Correction">
/// What <see cref="TouchUpColour"/> adds to the hue, saturation and value. Colours of equal brightness are hard to tell apart, above all
/// for colour-blind children.
/// </param>
/// <param name="Foods">The ids of foods that have this colour.</param>
public sealed record JarColour(float Hue, string Tag, Vector3 Correction, string[] Foods)
{
    public const string HueProperty = "_H", MaterialTag = "color";

    public static readonly JarColour[] All =
    [
        new(0.03f, "YEL", new(0.005f, 0, 0), ["LEMON", "BANANA", "APPLE_YELLOW"]),
        new(0.3f, "GRE", new(-0.08f, -0.05f, -0.26f), ["APPLE_GREEN", "GRAPES_GREEN"]),
        new(0.4f, "BLU", new(0.075f, 0, -0.02f), ["BLUEBERRY", "JELLY_BLUE"]),
        new(0.7f, "VIO", new(-0.045f, -0.1f, -0.3f), ["GRAPES_PURPLE", "BLACKBERRY_PURPLE"]),
        new(0.89f, "RED", new(-0.008f, 0.03f, -0.1f), ["STRAWBERRY", "APPLE", "POMEGRANATE"]),
        new(0.98f, "ORA", new(-0.015f, 0.08f, 0), ["ORANGE", "CARROT"]),
    ];

    /// <summary>The hue as it stands in a painted material.</summary>
    public static string TextOf(float hue) => hue.ToString("0.##", CultureInfo.InvariantCulture);

    public static Material? MaterialOf(SceneObject? thing) => thing?.GetComponent<Renderer>()?.Material;

    /// <summary>The text of the hue in which an object was painted. It is empty when the object was never painted.</summary>
    public static string TextOn(SceneObject? thing) => MaterialOf(thing)?.GetTag(MaterialTag) ?? "";

    public static JarColour? Of(SceneObject? thing) => Array.Find(All, colour => TextOf(colour.Hue) == TextOn(thing));

    public static void Paint(SceneObject? thing, float hue)
    {
        MaterialOf(thing)?.SetFloat(HueProperty, hue);
        MaterialOf(thing)?.SetTag(MaterialTag, TextOf(hue));
    }
}
