using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JollyDishes;

/// <summary>
/// Takes a snapshot of the area of its own renderer, with all objects on the layer for snapshots. <see cref="goWithTex"/> shows the
/// snapshot, and is named after this object's parent with "_PICCA".
/// </summary>
public sealed class JD2_QZ_RenderTexture : SnapshotScript
{
    /// <summary>Half the height that the camera shows. It is the same for renderers of any size.</summary>
    private const float CameraSize = 585;

    public SceneObject? TexParent, goWithTex;

    protected override bool GrowsAlong => false;

    protected override void OnStart() => TakeWhenSized();

    protected override void Take()
    {
        if (!goWithTex || GetComponent<MeshRenderer>()?.Bounds is not { } box) return;
        Snapshot.Sharpen(SceneObject);
        var texture = Snapshot.Draw(box, Name, distance: CameraDistance,
            adjust: camera =>
            {
                camera.Size = CameraSize;
                camera.Transform.Rotation = Transform.Rotation;
            });
        if (!texture) return;
        goWithTex.Name = ParentName + "_PICCA";
        Place(goWithTex, inFront: 50, TexParent);
        Show(goWithTex, texture, box.Size, box.center - Transform.Position);
    }
}
