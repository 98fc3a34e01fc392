using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// Shows how to move without giving an answer, right or wrong: the finger taps between the things that stand for choice, or goes from
/// there to the place. What stands alone is no choice, and its hint stays as it is.
/// </summary>
internal static class Gesture
{
    private const float AlikeInSize = 2;

    public static Hint Of(Hint hint) => Simplify(hint) with { Spotlight = hint.Spotlight };

    private static Hint Simplify(Hint hint)
    {
        if (hint.Thing == null) return hint;
        var things = ChoicesWith(hint.Thing);
        if (hint.OnlyTap) return things.Count > 1 ? Hint.Tap(Between(things)) : hint;
        if (hint.Target == null) return hint;
        var places = ChoicesWith(hint.Target);
        if (things.Count == 1 && places.Count == 1) return hint;
        var from = Between(things);
        var to = MiddleOf(places);
        // One of several places would look like the answer.
        return Hint.Stroke(from, places.Count > 1 ? (from + to) / 2 : to);
    }

    /// <summary>The thing and its likes, found beside it or beside the place on which it stands.</summary>
    private static List<Vector3> ChoicesWith(SceneObject thing)
    {
        for (var branch = thing.Transform; branch.Parent is { } group; branch = group)
        {
            var alike = group.Children.Select(child => FindAlike(child, thing)).OfType<SceneObject>();
            var places = alike.Select(TouchBox.Of).Where(IsInView).Select(box => box.center).ToList();
            if (places.Count > 1) return places;
        }
        return [TouchBox.Of(thing).center];
    }

    /// <summary>A thing that is cut off by the window's edge is no choice yet.</summary>
    private static bool IsInView(Bounds box)
    {
        if (Camera.Main is not { } view) return true;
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

    /// <summary>The gap between two neighbours in the middle.</summary>
    private static Vector3 Between(List<Vector3> choices)
    {
        if (choices.Count == 1) return choices[0];
        var ordered = choices.OrderBy(choice => choice.x).ThenBy(choice => choice.y).ToList();
        return MiddleOf(ordered.GetRange(ordered.Count / 2 - 1, 2));
    }

    private static Vector3 MiddleOf(List<Vector3> points) => points.Aggregate((sum, point) => sum + point) / points.Count;
}
