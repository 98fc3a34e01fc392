using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Lets its children swap places at random when the scene starts.</summary>
public sealed class XQ_ReshuffleChilds : Script
{
    protected override void OnStart()
    {
        foreach (var child in Transform.Children)
        {
            var other = Transform.GetChild(Rng.Range(0, Transform.ChildCount));
            // Places in the world would all be the same while a parent has the scale 0.
            (child.LocalPosition, other.LocalPosition) = (other.LocalPosition, child.LocalPosition);
        }
    }
}
