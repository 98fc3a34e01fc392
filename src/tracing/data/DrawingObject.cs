using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>A ribbon or a row of copies, along the finger's path or, when perfect, along the ideal stroke.</summary>
public enum DrawingMethod { Mesh = 0, PerfectMesh = 1, Spawn = 2, PerfectSpawn = 3 }

public enum DrawingObjectType { Background = 0, DotsParent = 1, StartObject = 2, EndObject = 3, DrawingMesh = 4 }

/// <summary>An object that tracing has made, with its role.</summary>
public sealed record DrawingObject(DrawingObjectType DrawingType, SceneObject SceneObject);

public sealed class DrawingColors
{
    public Color DrawingColor, BackgroundColor, OutlineColor;
}
