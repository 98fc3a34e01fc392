using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

public enum FoodCollider { PolygonCollider2D, BoxCollider2D, BoxCollider, CapsuleCollider, SphereCollider }

/// <summary>Equips new foods like the reference object that a game's scene holds.</summary>
internal static class Etalon
{
    /// <summary>The new colliders stand this far in front of the food.</summary>
    private const float TouchDepth = -30;

    /// <summary>
    /// Pairs the two objects, then their first children, then their first grandchildren, as far as both objects have them.
    /// </summary>
    public static IEnumerable<(SceneObject from, SceneObject to)> Levels(SceneObject? from, SceneObject? to)
    {
        for (var level = 0; level < 3 && from && to; level++)
        {
            yield return (from, to);
            from = from.FirstChild();
            to = to.FirstChild();
        }
    }

    /// <summary>
    /// Copies bodies, scripts of the kind <typeparamref name="TScript"/>, machines and clips. The machine that makes the foods is left out,
    /// because each food would make more foods.
    /// </summary>
    public static void CopySetUp<TScript>(SceneObject from, SceneObject to, StateMachine? maker = null) where TScript : Script
    {
        foreach (var component in from.GetComponents<Component>())
        {
            if (component == maker) continue;
            if (component is Body or BallisticBody or TScript or StateMachine) to.AddComponent(component);
        }
        if (from.GetComponent<Animation>() is not { } clips) return;
        foreach (var state in clips) to.GetOrAddComponent<Animation>().AddClip(state.Clip, state.Name);
    }

    /// <summary>
    /// If the reference object has an animation, the food gets one with the same main clip and the additional clips. It plays by itself if
    /// the animation of the reference object does.
    /// </summary>
    public static void CopyPlayer(SceneObject from, SceneObject to, IEnumerable<Clip> additional)
    {
        if (from.GetComponent<Animation>() is not { } model) return;
        var player = to.GetOrAddComponent<Animation>();
        player.Clip = model.Clip;
        player.PlayOnEnable = model.PlayOnEnable;
        player.Wrap = model.Wrap;
        foreach (var clip in additional) player.AddClip(clip);

        // The player may have been enabled before it got its clip, and would then not play the clip by itself.
        if (model.PlayOnEnable) player.Play();
    }

    /// <summary>
    /// Replaces the food's outline by a collider of the given kind and the same size. Only a sphere is twice as wide, for old scenes.
    /// </summary>
    public static TouchArea? SwapCollider(SceneObject food, FoodCollider kind)
    {
        var outline = food.GetComponent<PolygonCollider2D>();
        if (!outline || kind == FoodCollider.PolygonCollider2D) return outline;
        var box = outline.Bounds.Transformed(food.Transform.WorldToLocal);
        var size = box.Size;
        var middle = box.center with { z = TouchDepth };
        EngineObject.DestroyNow(outline);
        return kind switch
        {
            FoodCollider.BoxCollider2D => food.AddComponent<BoxCollider2D>(c =>
            {
                c.Size = size;
                c.Offset = middle;
            }),
            FoodCollider.BoxCollider => food.AddComponent<BoxCollider>(c =>
            {
                c.Size = size with { z = 1 };
                c.Center = middle;
            }),
            FoodCollider.CapsuleCollider =>
                food.AddComponent<CapsuleCollider>(c =>
                {
                    c.Radius = size.x / 2;
                    c.Height = size.y;
                    c.Center = middle;
                }),
            _ => food.AddComponent<SphereCollider>(c =>
            {
                c.Radius = size.x;
                c.Center = middle;
            }),
        };
    }
}
