using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace JollyDishes;

/// <summary>Replaces what its object draws by a snapshot of it.</summary>
public abstract class BakeInPlace : SnapshotScript
{
    /// <summary>The object is on this layer while the snapshot is taken; when it is unset, on "RendTex".</summary>
    public string? RenderLayer;

    /// <summary>Hides the result.</summary>
    public bool disable;

    /// <summary>What the snapshot covers. It only grows, so a later one covers at least what the one before did.</summary>
    private Bounds box;

    /// <summary>The children are drawn too with <paramref name="flatten"/>, and destroyed once the picture has replaced them.</summary>
    protected void BakeSelf(bool flatten)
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
        // The picture is taken upright at the origin, since the object will move and turn it again.
        Transform.Position = Vector3.Zero;
        Transform.Rotation = Quaternion.Identity;
        SetLayer(layer, flatten);
        var texture = Bake(ref box, layer);
        SetLayer(homeLayer, flatten);
        Transform.LocalPosition = home;
        Transform.LocalRotation = turn;
        if (!texture) return;

        var scale = Transform.WorldScale.To2D();
        Show(SceneObject, texture, box.Size.To2D().Div(scale), box.center.To2D().Div(scale), new(Shaders.Picture));
        if (disable) GetComponent<MeshRenderer>()!.Enabled = false;
        if (!flatten) return;
        foreach (var child in Transform.Children) Destroy(child.SceneObject);
    }

    private void SetLayer(int layer, bool withChildren)
    {
        foreach (var part in Subtree.Of(SceneObject, withChildren)) part.Layer = layer;
    }
}

/// <summary>Bakes each time it is enabled; a character's head is flattened with all its parts.</summary>
public sealed class JD1_WJ_RenderTexture : BakeInPlace
{
    /// <summary>Old scenes hold a value here, but only the name decides.</summary>
    public bool recursive;

    protected override void OnEnable() => BakeSelf(flatten: Name == "GOLOVA");
}

/// <summary>Bakes once, at its start, and leaves the children as they are.</summary>
public sealed class JD3_WJ_RenderTexture : BakeInPlace
{
    protected override void OnStart() => BakeSelf(flatten: false);
}
