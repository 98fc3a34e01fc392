using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Mesh draws a ribbon, and Spawn draws a row of copies. The two methods follow the finger, but their perfect forms follow the ideal
/// stroke.
/// </summary>
public enum DrawingMethod { Mesh = 0, PerfectMesh = 1, Spawn = 2, PerfectSpawn = 3 }

public enum DrawingObjectType { Background = 0, DotsParent = 1, StartObject = 2, EndObject = 3, DrawingMesh = 4 }

/// <summary>An object that tracing has made, with its role.</summary>
public sealed record DrawingObject(DrawingObjectType DrawingType, SceneObject SceneObject);

public sealed class DrawingColors
{
    public Color DrawingColor, BackgroundColor, OutlineColor;
}
