using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Whether a point is meant in the world or in the object's parent.</summary>
public enum PositionSpace { position, localposition }

internal static class PositionSpaces
{
    public static Vector3 PlaceIn(this Transform t, PositionSpace space) => space == PositionSpace.position ? t.Position : t.LocalPosition;

    public static void PutAt(this Transform t, Vector3 point, PositionSpace space)
    {
        if (space == PositionSpace.position) t.Position = point;
        else t.LocalPosition = point;
    }
}
