/*
 * Extension methods that read and write the transforms of scene objects, plus helpers for
 * components, children, text, JSON and random order. The world position setters all end in the
 * overload that takes a Vector3, the local position setters in MoveLocal, and the scale setters on
 * an object in the one for a Transform, so a change to those three reaches the others. The class
 * keeps no state; each call acts directly on the object or list it receives.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Short forms for scene objects and lists. A method that changes an object returns the object, so that calls can be chained.
/// </summary>
public static class JollyDishOneExtension
{
    public static Vector3 GetPosition(this SceneObject o) => o.Transform.Position;
    public static float GetPositionX(this SceneObject o) => o.Transform.Position.x;
    public static float GetPositionY(this SceneObject o) => o.Transform.Position.y;
    public static float GetPositionZ(this SceneObject o) => o.Transform.Position.z;
    /// <summary>
    /// Changes one axis on a copy of the world position and writes the whole vector back: x = 5
    /// turns (1, 2, 3) into (5, 2, 3).
    /// </summary>
    public static SceneObject SetPositionX(this SceneObject o, float x) => o.SetPosition(o.GetPosition() with { x = x });
    public static SceneObject SetPositionY(this SceneObject o, float y) => o.SetPosition(o.GetPosition() with { y = y });
    public static SceneObject SetPositionZ(this SceneObject o, float z) => o.SetPosition(o.GetPosition() with { z = z });
    public static SceneObject SetPosition(this SceneObject o, SceneObject target) => o.SetPosition(target.Transform.Position);
    public static SceneObject SetPosition(this SceneObject o, Transform target) => o.SetPosition(target.Position);
    public static SceneObject SetPosition(this SceneObject o, float x, float y, float z) => o.SetPosition(new Vector3(x, y, z));
    /// <summary>
    /// Keeps the present world z, so a flat move doesn't change the depth: an object at z = 7 that
    /// is sent to (1, 2) ends at (1, 2, 7).
    /// </summary>
    public static SceneObject SetPosition(this SceneObject o, float x, float y) => o.SetPosition(x, y, o.GetPositionZ());
    public static SceneObject SetPosition(this SceneObject o, Vector2 position) => o.SetPosition(position.x, position.y);

    public static SceneObject SetPosition(this SceneObject o, Vector3 position)
    {
        o.Transform.Position = position;
        return o;
    }

    /// <summary>
    /// Counts from the parent, unlike SetPositionX, which works in world space.
    /// </summary>
    public static SceneObject SetLocalPositionX(this SceneObject o, float x) => MoveLocal(o, o.Transform.LocalPosition with { x = x });
    public static SceneObject SetLocalPositionY(this SceneObject o, float y) => MoveLocal(o, o.Transform.LocalPosition with { y = y });
    public static SceneObject SetLocalPositionZ(this SceneObject o, float z) => MoveLocal(o, o.Transform.LocalPosition with { z = z });

    /// <summary>
    /// Returns the scene object and not the transform, so a chain goes on with the methods for
    /// objects.
    /// </summary>
    public static SceneObject SetLocalScale(this Transform t, Vector3 scale)
    {
        t.LocalScale = scale;
        return t.SceneObject;
    }

    public static SceneObject SetLocalScale(this SceneObject o, Vector3 scale) => o.Transform.SetLocalScale(scale);
    public static SceneObject SetLocalScaleX(this SceneObject o, float x) => o.SetLocalScale(o.Transform.LocalScale with { x = x });
    public static SceneObject SetLocalScaleY(this SceneObject o, float y) => o.SetLocalScale(o.Transform.LocalScale with { y = y });
    public static SceneObject SetLocalScaleZ(this SceneObject o, float z) => o.SetLocalScale(o.Transform.LocalScale with { z = z });
    public static Vector3 GetLossyScale(this SceneObject o) => o.Transform.WorldScale;

    public static SceneObject SetLossyScale(this SceneObject o, Vector3 scale)
    {
        o.SetGlobalScale(scale);
        return o;
    }

    public static SceneObject Instantiate(this SceneObject o) => SceneObject.Clone(o);

    public static SceneObject SetParent(this SceneObject o, SceneObject? parent)
    {
        o.Transform.Parent = parent?.Transform;
        return o;
    }

    public static SceneObject ResetTransform(this SceneObject o) => o.Transform.ResetTransform().SceneObject;
    public static SceneObject ResetLocalTransform(this SceneObject o) => o.Transform.ResetLocalTransform().SceneObject;
    public static SceneObject ResetLocalPosition(this SceneObject o) => MoveLocal(o, Vector3.Zero);
    /// <summary>
    /// Returns the transform, while the overload for an object returns the object. Rotation and
    /// scale stay as they are.
    /// </summary>
    public static Transform ResetLocalPosition(this Transform t) => MoveLocal(t.SceneObject, Vector3.Zero).Transform;

    /// <summary>
    /// Position and rotation are reset in world space, but the scale is relative to the parent:
    /// under a parent scaled by 2, the object still appears at double size.
    /// </summary>
    public static Transform ResetTransform(this Transform t)
    {
        t.Position = Vector3.Zero;
        t.Rotation = Quaternion.Identity;
        t.LocalScale = Vector3.One;
        return t;
    }

    /// <summary>
    /// Lays the object exactly over its parent, wherever that is in the world.
    /// </summary>
    public static Transform ResetLocalTransform(this Transform t)
    {
        t.LocalPosition = Vector3.Zero;
        t.LocalRotation = Quaternion.Identity;
        t.LocalScale = Vector3.One;
        return t;
    }

    /// <summary>
    /// Takes position and rotation in world space but the local scale. The sizes therefore match
    /// only if the parents are scaled alike: a local scale of 1 copied from under a parent scaled
    /// by 2 to an object under an unscaled one gives half the size.
    /// </summary>
    public static SceneObject CopyTransformFrom(this Transform t, Transform from)
    {
        t.Position = from.Position;
        t.Rotation = from.Rotation;
        t.LocalScale = from.LocalScale;
        return t.SceneObject;
    }

    /// <summary>
    /// Copies the values relative to each parent, so two objects under different parents can end up
    /// at different places in the world.
    /// </summary>
    public static SceneObject CopyLocalTransformFrom(this Transform t, Transform from)
    {
        t.LocalPosition = from.LocalPosition;
        t.LocalRotation = from.LocalRotation;
        t.LocalScale = from.LocalScale;
        return t.SceneObject;
    }

    /// <summary>Destroys at once every component of the sample's type on this object and on the active objects below it.</summary>
    public static void DestroyComponent(this Transform t, Component sample)
    {
        // The runtime type of the sample decides, and components of derived types match too. That
        // type is read once before the loop, so the sample may itself be among the destroyed
        // components.
        foreach (var found in t.GetComponentsInChildren<Component>().Where(sample.GetType().IsInstanceOfType))
            EngineObject.DestroyNow(found);
    }

    /// <summary>Searches the root itself and then all objects below it, depth first.</summary>
    public static Transform? FindChildByName(this Transform root, string name) => root.Name == name ? root : root.FindDescendant(name);
    /// <summary>
    /// Gives null if no object has the name.
    /// </summary>
    public static SceneObject? FindChildByName(this SceneObject root, string name) => root.Transform.FindChildByName(name)?.SceneObject;

    /// <summary>Returns the direct children.</summary>
    public static SceneObject[] GetRootChild(this Transform t) => [.. t.Children.Select(child => child.SceneObject)];
    public static SceneObject[] GetRootChild(this SceneObject o) => o.Transform.GetRootChild();

    /// <summary>
    /// The object itself must carry a Renderer, because the result is used without a null check.
    /// </summary>
    public static Bounds GetBounds(this SceneObject o) => o.GetComponent<Renderer>()!.Bounds;
    public static void SetSizeDeltaWidth(this Rectangle r, float width) => r.SizeDelta = new(width, r.SizeDelta.y);
    public static void ResetPlayingAnimation(this Animation animation) => JollyDishExtensions.ResetAnimation(animation.SceneObject);
    public static void DoKillAllTweens(this SceneObject o) => Tweens.Stop(o);
    /// <summary>
    /// Empty text is returned early because it has no first character to read. The invariant rules
    /// keep the result the same under each system language: "Icon" becomes "icon" even under
    /// Turkish settings.
    /// </summary>
    public static string FirstToLower(this string text) => text.Length == 0 ? text : char.ToLowerInvariant(text[0]) + text[1..];
    public static T? LoadFromJson<T>(string json) where T : class => RecordJson.Read<T>(json);

    /// <summary>In spite of its name, this method takes JSON text and not a path.</summary>
    public static T? LoadFromJsonUsingPath<T>(string json) where T : class => LoadFromJson<T>(json);

    public static T Random<T>(this IReadOnlyList<T> items) => Rng.Pick(items);

    /// <summary>
    /// Reorders the caller's own list and returns that same list, so copy it first if the old order
    /// is still needed.
    /// </summary>
    public static IList<T> Shuffle<T>(this IList<T> items)
    {
        Rng.Shuffle(items);
        return items;
    }

    private static SceneObject MoveLocal(SceneObject o, Vector3 position)
    {
        o.Transform.LocalPosition = position;
        return o;
    }
}
