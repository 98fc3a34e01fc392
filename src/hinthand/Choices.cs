using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Tells whether a child has to choose: things that stand alone are no choice.</summary>
internal static class Choices
{
    private const float AlikeInSize = 2;

    /// <summary>There are others like the move's thing, or like its target.</summary>
    public static bool IsAmong(Hint hint) => HasOthersAlike(hint.Thing) || HasOthersAlike(hint.Target);

    /// <summary>They may lie beside the thing itself, or beside anything that it lies below.</summary>
    private static bool HasOthersAlike(SceneObject? thing)
    {
        if (thing == null) return false;
        for (var branch = thing.Transform; branch.Parent is { } group; branch = group)
        {
            var alike = group.Children.Select(child => FindAlike(child, thing)).OfType<SceneObject>();

            // The thing itself is one of them.
            if (alike.Count(IsInView) > 1) return true;
        }
        return false;
    }

    /// <summary>A thing that is cut off by the window's edge is no choice yet.</summary>
    private static bool IsInView(SceneObject thing)
    {
        if (Camera.Main is not { } view) return true;
        var box = TouchBox.Of(thing);
        var offset = box.center - view.Transform.Position;
        return MathF.Abs(offset.x) + box.extents.x < view.HalfWidth && MathF.Abs(offset.y) + box.extents.y < view.Size;
    }

    private static SceneObject? FindAlike(Transform branch, SceneObject thing) =>
        branch.GetComponentsInChildren<TouchArea>().Select(area => area.SceneObject).FirstOrDefault(other => AreAlike(other, thing));

    private static bool AreAlike(SceneObject other, SceneObject thing)
    {
        var ratio = TouchBox.SizeOf(other) / TouchBox.SizeOf(thing);
        return ratio is < AlikeInSize and > 1 / AlikeInSize && KindsOf(other).SetEquals(KindsOf(thing));
    }

    private static HashSet<Type> KindsOf(SceneObject o) => [.. o.GetComponents<Component>().Select(component => component.GetType())];
}
