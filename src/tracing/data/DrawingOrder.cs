using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>The local z of the objects in a letter.</summary>
public static class DrawingOrder
{
    public const float Outline = 0, InActiveBackground = -1, DrawedPart = -2, ActiveBackground = -3, Dots = -4;
    public const float StartSceneObject = -5, EndSceneObject = -6, DrawingPart = -7;

    private static float counter;

    static DrawingOrder() => Statics.OnReset(RestartOrder);

    /// <summary>Each read gives a new number, first 0, then 1, and so on. Only old code reads it.</summary>
    public static float z => counter++;

    public static void RestartOrder() => counter = 0;

    internal static SceneObject NewLayer(string name, Transform parent, float depth)
    {
        var layer = parent.AddChild(name);
        layer.LocalPosition = new(0, 0, depth);
        return layer.SceneObject;
    }
}

public static class DrawingConstants
{
    public const string HandAnimName = "ShowHandHelper";

    /// <summary>The distance between the points into which the ideal stroke is divided, in the letter's units.</summary>
    public const float DrawingAccuracyStep = 10;

    /// <summary>The speed of erasing in units a second.</summary>
    public const float EraseSpeed = 500;
}
