using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JollyDishes;

/// <summary>The base of the components that turn a tree of objects into one picture.</summary>
public abstract class SnapshotScript : Script
{
    protected const float CameraDistance = 1000;

    private Vector3 scaleBefore;

    /// <summary>Things often appear by growing from nothing. Before they begin to grow, there is nothing to draw.</summary>
    protected bool WaitsForSize { get; private set; }

    /// <summary>If false, the snapshot is shown elsewhere. It would stay tiny if it were taken while the object still grows.</summary>
    protected virtual bool GrowsAlong => true;

    protected string ParentName => Transform.Parent?.Name ?? Name;

    protected override void OnUpdate()
    {
        if (WaitsForSize) TakeWhenSized();
    }

    /// <summary>Takes the snapshot at once. An object that appears by growing from nothing must first have a size.</summary>
    protected void TakeWhenSized()
    {
        var scale = Transform.WorldScale;
        var hasSize = scale is { x: not 0, y: not 0 };
        var isGrowing = WaitsForSize && scale != scaleBefore;
        scaleBefore = scale;
        WaitsForSize = !hasSize || (isGrowing && !GrowsAlong);
        if (!WaitsForSize) Take();
    }

    protected abstract void Take();

    /// <summary>
    /// Grows the box over the tree and draws one layer of it into a readable texture. Returns null when there is nothing to draw.
    /// </summary>
    protected Texture? Bake(ref Bounds box, int layer)
    {
        // A repeating texture would bleed its far edge into the picture's border.
        foreach (var part in Subtree.Of(SceneObject)) part.GetComponent<Renderer>()?.SharedMaterial?.MainTexture?.Wrap = TextureWrap.Clamp;
        Snapshot.Sharpen(SceneObject);
        box = Snapshot.Widen(box, SceneObject);
        return Snapshot.Draw(box, Name, 1 << layer, CameraDistance, TexelsFor(box)) is { } drawing ? Snapshot.ReadAndFree(drawing) : null;
    }

    /// <summary>
    /// One texel for each unit of the box. A thing that still grows gets as many texels as at its full size, because its snapshot grows
    /// with it.
    /// </summary>
    protected Vector2 TexelsFor(Bounds box)
    {
        var scale = Transform.WorldScale;
        var largest = MathF.Max(MathF.Abs(scale.x), MathF.Abs(scale.y));
        return box.Size / MathF.Min(largest, 1);
    }

    /// <summary>Puts the snapshot's holder in front of this object, and then makes the holder a child of the given parent.</summary>
    protected void Place(SceneObject holder, float inFront, SceneObject? parent)
    {
        holder.Transform.Position = Transform.TransformPoint(new(0, 0, -inFront));
        holder.Transform.SetParent(parent ? parent.Transform : null);
        holder.SetActive(true);
    }

    /// <summary>Without a given material, the holder gets a copy of the material that it has.</summary>
    protected static void Show(SceneObject holder, Texture texture, Vector2 size, Vector3 offset, Material? material = null)
    {
        material ??= holder.GetComponent<MeshRenderer>()?.SharedMaterial is { } look ? new(look) : new Material(Shaders.Picture);
        Snapshot.Show(holder, texture, Snapshot.Quad(size, offset, texture.Name + "_Mesh"), material);
    }
}
