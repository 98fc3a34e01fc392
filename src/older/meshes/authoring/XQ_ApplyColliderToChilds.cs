using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>
/// Commands that add and change colliders on all objects with a given name, on and below the component's own object. Children that are
/// switched off are left alone.
/// </summary>
public sealed class XQ_ApplyColliderToChilds : Script
{
    public enum ColliderType { Box = 0, Box2d = 1, Circle2d = 2 }

    /// <summary>The local depth to which <see cref="FixColliderZPos"/> moves the boxes.</summary>
    private const float BoxDepth = 10;

    public string childName = "";
    public ColliderType colliderType;

    private IEnumerable<SceneObject> Named =>
        SceneObject.ShownParts<Transform>().Select(t => t.SceneObject).Where(o => o.Name == childName);

    /// <summary>Deletes the 3D colliders. 2D colliders stay.</summary>
    public void DeleteColliders()
    {
        foreach (var collider in Named.SelectMany(part => part.GetComponents<Collider>())) DestroyNow(collider);
    }

    /// <summary>Adds a collider to each object that has neither a 3D collider nor a collider of the wanted kind.</summary>
    public void ApplyColliderToChilds()
    {
        var kind = colliderType switch
        {
            ColliderType.Box2d => typeof(BoxCollider2D),
            ColliderType.Circle2d => typeof(CircleCollider2D),
            _ => typeof(BoxCollider),
        };
        foreach (var part in Named)
            if (!part.GetComponent<Collider>() && !part.GetComponent(kind)) part.AddComponent(kind);
    }

    /// <summary>Moves the centres of all 3D boxes to the same local depth. Does nothing while another type is chosen.</summary>
    public void FixColliderZPos()
    {
        if (colliderType != ColliderType.Box) return;
        foreach (var part in Named)
            if (part.GetComponent<BoxCollider>() is { } box) box.Center = box.Center with { z = BoxDepth };
    }
}
