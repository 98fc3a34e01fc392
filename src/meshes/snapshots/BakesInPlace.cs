using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace JollyDishes;

/// <summary>Takes a snapshot of its object, and then shows the snapshot instead of the object's own picture.</summary>
public abstract class BakeInPlace : SnapshotScript
{
    /// <summary>The layer of the object while the snapshot is taken. The default is "RendTex".</summary>
    public string? RenderLayer;

    /// <summary>Keeps the snapshot hidden until something enables the renderer.</summary>
    public bool disable;

    /// <summary>
    /// The area of the snapshot. It only grows, so each snapshot also covers the area of the one before, for old scenes. A clone needs it
    /// too, because the clone shows the same snapshot.
    /// </summary>
    [Authored] private Bounds box;

    /// <summary>The mesh of the latest snapshot. A clone shows the same mesh.</summary>
    [Authored] private Mesh? quad;

    private bool ShowsSnapshot => quad && GetComponent<MeshFilter>()?.SharedMesh == quad;

    /// <summary>The object's own material, if its colour can fade.</summary>
    private Material? FadingLook => GetComponent<MeshRenderer>() is { } own && own.HasColor() ? own.SharedMaterial : null;

    /// <summary>If true, the snapshot also shows the children, and the children are destroyed afterwards.</summary>
    protected virtual bool Flattens => false;

    protected override void Take()
    {
        // A snapshot of the snapshot would show nothing new. It would even be worse while the object is faded out or tiny.
        var hasNewParts = Flattens && Transform.ChildCount > 0;
        if (!ShowsSnapshot || hasNewParts) TakeSnapshot();
        if (disable && ShowsSnapshot) GetComponent<MeshRenderer>()?.Enabled = false;
    }

    private void TakeSnapshot()
    {
        RenderLayer ??= "RendTex";
        var layer = Layers.ByName(RenderLayer);
        if (layer < 0)
        {
            EngineConsole.Warning($"There is no layer \"{RenderLayer}\" to draw \"{Name}\" on", this);
            return;
        }
        var home = Transform.LocalPosition;
        var turn = Transform.LocalRotation;
        var homeLayer = SceneObject.Layer;
        // The snapshot will be shown at the object's place and angle, so it is taken upright and at the origin.
        Transform.Position = Vector3.Zero;
        Transform.Rotation = Quaternion.Identity;
        SetLayer(layer, Flattens);
        // The snapshot before may be hidden, but the new one is a picture of it.
        if (disable && ShowsSnapshot) GetComponent<MeshRenderer>()?.Enabled = true;
        var look = Flattens ? null : FadingLook;
        var alpha = look?.Color.a ?? 1;
        var texture = BakeOpaque(look, layer);
        SetLayer(homeLayer, Flattens);
        Transform.LocalPosition = home;
        Transform.LocalRotation = turn;
        if (!texture) return;

        var scale = Transform.WorldScale.To2D();
        StopOwnDrawing();
        var material = new Material(Shaders.Picture) { Color = Color.White.WithAlpha(alpha) };
        Show(SceneObject, texture, box.Size.To2D().Div(scale), box.center.To2D().Div(scale), material);
        quad = GetComponent<MeshFilter>()!.SharedMesh;
        if (!Flattens) return;
        // The head's own drawing may be hidden, but the snapshot shows all its parts.
        GetComponent<MeshRenderer>()!.Enabled = true;
        foreach (var child in Transform.Children) Destroy(child.SceneObject);
    }

    /// <summary>
    /// An object that still fades in gets an opaque snapshot, and the snapshot then goes on fading in from the object's own alpha.
    /// </summary>
    private Texture? BakeOpaque(Material? look, int layer)
    {
        var color = look?.Color ?? default;
        look?.Color = color.WithAlpha(1);
        var texture = Bake(ref box, layer);
        look?.Color = color;
        return texture;
    }

    /// <summary>
    /// A caption or sprite would still lie over the snapshot, and a rounded rectangle would soon replace it by its own mesh.
    /// </summary>
    private void StopOwnDrawing()
    {
        GetComponent<RoundRectMesh>()?.Enabled = false;
        foreach (var renderer in SceneObject.GetComponents<Renderer>())
            if (renderer is not MeshRenderer) renderer.Enabled = false;
    }

    private void SetLayer(int layer, bool withChildren)
    {
        foreach (var part in Subtree.Of(SceneObject, withChildren)) part.Layer = layer;
    }
}

/// <summary>Takes a snapshot whenever it is enabled. The snapshot of a head, "GOLOVA", also replaces all parts of the head.</summary>
[AlsoNamed("SnapshotWhenEnabled")]
public sealed class JD1_WJ_RenderTexture : BakeInPlace
{
    /// <summary>Has no effect, but old scenes set it.</summary>
    public bool recursive;

    protected override bool Flattens => Name == "GOLOVA";

    protected override void OnEnable() => TakeWhenSized();
}

/// <summary>Takes one snapshot at its start, and leaves the children as they are.</summary>
[AlsoNamed("SnapshotAtStart")]
public sealed class JD3_WJ_RenderTexture : BakeInPlace
{
    protected override void OnStart() => TakeWhenSized();
}
