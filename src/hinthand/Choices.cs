using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Finds out whether the child has to choose the right thing among similar things.</summary>
internal static class Choices
{
    /// <summary>Things of similar size differ in size by less than this factor.</summary>
    private const float AlikeInSize = 2;

    /// <summary>Whether the scene shows other things like the thing of the hint, or other things like its target.</summary>
    public static bool IsAmong(Hint hint) => HasOthersAlike(hint.Thing) || HasOthersAlike(hint.Target);

    /// <summary>Searches beside the thing itself, and then beside each of its ancestors.</summary>
    private static bool HasOthersAlike(SceneObject? thing)
    {
        if (thing == null) return false;
        for (var branch = thing.Transform; branch.Parent is { } group; branch = group)
        {
            // One of these children holds the thing itself, so a choice needs at least two.
            if (group.Children.Count(child => ShowsAlike(child, thing)) > 1) return true;
        }
        return false;
    }

    /// <summary>Whether the branch shows something like the thing.</summary>
    private static bool ShowsAlike(Transform branch, SceneObject thing) =>
        branch.GetComponentsInChildren<TouchArea>().Select(area => area.SceneObject)
            .Any(other => AreAlike(other, thing) && IsInView(other));

    /// <summary>A thing that the edge of the window cuts off does not count as being in view.</summary>
    private static bool IsInView(SceneObject thing)
    {
        if (Camera.Main is not { } view) return true;
        var box = TouchBox.Of(thing);
        var offset = box.center - view.Transform.Position;
        return MathF.Abs(offset.x) + box.extents.x < view.HalfWidth && MathF.Abs(offset.y) + box.extents.y < view.Size;
    }

    private static bool AreAlike(SceneObject other, SceneObject thing)
    {
        var ratio = TouchBox.SizeOf(other) / TouchBox.SizeOf(thing);
        return ratio is < AlikeInSize and > 1 / AlikeInSize && KindsOf(other).SetEquals(KindsOf(thing));
    }

    private static HashSet<Type> KindsOf(SceneObject o) => [.. o.GetComponents<Component>().Select(component => component.GetType())];
}
