using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>The pieces of mud on the food that sits in a bath, and the way of a finger that rubs them off.</summary>
public static class Mud
{
    private const float HalfWidth = 60, HalfHeight = 25;

    /// <summary>The food is the first child of the bath.</summary>
    public static IEnumerable<Transform> On(Transform bath) => WaterDrops.DirtOn(bath.SceneObject.FirstChild());

    /// <summary>The way leads to and fro over one piece of mud after the other, from the highest to the lowest.</summary>
    public static Vector3[] WayOver(Transform bath) => [.. On(bath).OrderByDescending(mud => mud.Position.y).SelectMany(ToAndFro)];

    private static Vector3[] ToAndFro(Transform mud)
    {
        var side = new Vector3(HalfWidth, 0, 0);
        var up = new Vector3(0, HalfHeight, 0);
        var middle = mud.Position;
        return [middle - side + up, middle + side + up, middle - side - up, middle + side - up];
    }
}

/// <summary>Has the hint hand rub over the mud that is left on a food.</summary>
public sealed class ShowRubbing : HintAction
{
    public Var<SceneObject?> bath = new();

    protected override Hint? Describe()
    {
        if (!bath.Value) return null;
        var way = Mud.WayOver(bath.Value.Transform);
        return way.Length > 0 ? Hint.Stroke(way) : null;
    }
}
