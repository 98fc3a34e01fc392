namespace Kelvo.ToolKit.Meshes;

/// <summary>The rectangle within which a curve is meant to stay.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class CurveAttribute(float positionX, float positionY, float rangeX, float rangeY) : Attribute
{
    public readonly float PositionX = positionX, PositionY = positionY, RangeX = rangeX, RangeY = rangeY;
}
