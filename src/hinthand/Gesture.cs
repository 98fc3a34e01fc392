using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// Points out the choices without giving an answer, right or wrong: the finger glides over all things that stand for choice and touches
/// none, as if to say "one of these". What stands alone is no choice, and its hint stays as it is.
/// </summary>
internal static class Gesture
{
    private const float AlikeInSize = 2;

    public static Hint Of(Hint hint) => Simplify(hint) with { Spotlight = hint.Spotlight };

    private static Hint Simplify(Hint hint)
    {
        if (hint.Thing == null) return hint;
        var things = ChoicesWith(hint.Thing);
        if (hint.OnlyTap)
        {
            if (things.Count == 1) return hint;
            return Hint.Glide([Below(things), .. WayOver(things), Below(things)]);
        }
        if (hint.Target == null) return hint;
        var places = ChoicesWith(hint.Target);
        if (things.Count == 1 && places.Count == 1) return hint;
        return Hint.Glide([.. WayOver(things), .. WayOver(places)]);
    }

    /// <summary>The thing and its likes, found beside it or beside the place on which it stands.</summary>
    private static List<Vector3> ChoicesWith(SceneObject thing)
    {
        var branch = thing.Transform;
        while (branch.Parent is { } group)
        {
            var alike = group.Children.Select(child => FindAlike(child, thing)).OfType<SceneObject>();
            var places = alike.Select(TouchBox.Of).Where(IsInView).Select(box => box.center).ToList();
            if (places.Count > 1) return places;
            branch = group;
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

    /// <summary>The hand comes from there and leaves there, since a choice on which it rested would look like the answer.</summary>
    private static Vector3 Below(List<Vector3> choices) =>
        new(choices.Average(choice => choice.x), choices.Min(choice => choice.y) - 200, choices[0].z);

    /// <summary>The way begins at the upper left and goes on to whichever choice is nearest.</summary>
    private static List<Vector3> WayOver(List<Vector3> choices)
    {
        var remaining = choices.ToList();
        var way = new List<Vector3>();
        var here = remaining.MinBy(choice => choice.x - choice.y);
        while (remaining.Count > 0)
        {
            var next = remaining.MinBy(choice => Vector2.Distance(choice, here));
            way.Add(next);
            remaining.Remove(next);
            here = next;
        }
        return way;
    }
}
