using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Adds a collider if the object has none, and writes the collider's settings. A setting stays as it is if its flag in the first entry of
/// <see cref="BaseValue"/> is true.
/// </summary>
public abstract class ColliderSetup<TCollider, TKeep> : InstantAction where TCollider : Component where TKeep : KeptSettings, new()
{
    public OwnerVar sceneObject = new();
    public bool enabled, isTrigger;
    public List<TKeep> BaseValue = [];

    protected sealed override void Work()
    {
        if (sceneObject.Value?.GetOrAddComponent<TCollider>() is not { } collider) return;
        var keep = BaseValue.FirstOrDefault() ?? new();
        if (!keep.enabled) collider.Enabled = enabled;
        Write(collider, keep);
    }

    protected abstract void Write(TCollider collider, TKeep keep);
}

/// <summary>
/// Writes the settings that all 2D colliders have. The flags for these settings are in <see cref="QX_PolygonCollider2D_Param"/>, because a
/// polygon has no further settings.
/// </summary>
public abstract class Collider2DSetup<TCollider, TKeep> : ColliderSetup<TCollider, TKeep>
    where TCollider : Collider2D where TKeep : QX_PolygonCollider2D_Param, new()
{
    public bool usedByEffector, usedByComposite, autoTiling;
    public Vector2 offset;

    protected override void Write(TCollider collider, TKeep keep)
    {
        if (!keep.isTrigger) collider.IsTrigger = isTrigger;
        if (!keep.usedByEffector) collider.UsedByEffector = usedByEffector;
        if (!keep.usedByComposite) collider.UsedByComposite = usedByComposite;
        if (!keep.autoTiling) collider.AutoTiling = autoTiling;
        if (!keep.offset) collider.Offset = offset;
    }
}

/// <summary>Adds or sets up a 3D box collider. The collider is off unless <c>enabled</c> is true.</summary>
public sealed class QX_BoxCollider : ColliderSetup<BoxCollider, QX_BoxCollider_Param>
{
    public Vector3 Center, Size = Vector3.One;

    protected override void Write(BoxCollider collider, QX_BoxCollider_Param keep)
    {
        if (!keep.isTrigger) collider.IsTrigger = isTrigger;
        if (!keep.center) collider.Center = Center;
        if (!keep.size) collider.Size = Size;
    }
}

/// <summary>Adds or sets up a 2D box collider. The collider is off unless <c>enabled</c> is true.</summary>
public sealed class QX_BoxCollider2D : Collider2DSetup<BoxCollider2D, QX_BoxCollider2D_Param>
{
    public Vector2 size;
    public float edgeRadius;

    protected override void Write(BoxCollider2D collider, QX_BoxCollider2D_Param keep)
    {
        base.Write(collider, keep);
        if (!keep.size) collider.Size = size;
        if (!keep.edgeRadius) collider.EdgeRadius = edgeRadius;
    }
}

/// <summary>
/// Adds or sets up a 2D polygon collider. A new one takes the outline of the picture by itself. The collider is off unless <c>enabled</c>
/// is true.
/// </summary>
public sealed class QX_PolygonCollider2D : Collider2DSetup<PolygonCollider2D, QX_PolygonCollider2D_Param>;

/// <summary>A true flag keeps the collider's own value.</summary>
public abstract class KeptSettings
{
    public bool enabled, isTrigger;
}

public sealed class QX_BoxCollider_Param : KeptSettings
{
    public bool center, size;
}

public class QX_PolygonCollider2D_Param : KeptSettings
{
    public bool usedByEffector, usedByComposite, autoTiling, offset;
}

public sealed class QX_BoxCollider2D_Param : QX_PolygonCollider2D_Param
{
    public bool size, edgeRadius;
}
