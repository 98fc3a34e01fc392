using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JollyDishes;

/// <summary>
/// Makes a hidden black picture of its object and the object's children. The picture is a new child of the object, and its name is the name
/// of the object's parent with "_DARK". For the first frames, the picture is kept up to date.
/// </summary>
[AlsoNamed("HiddenDarkCopy")]
public sealed class JD1_QZ_RenderTexture : SnapshotScript
{
    /// <summary>After this many frames, the picture no longer follows changes of the object.</summary>
    private const int LiveFrames = 51;
    private const float Distance = 500;

    /// <summary>The template object whose state machine gives the copy its graph.</summary>
    public SceneObject? GOWithFSMTemplate;

    private Camera? camera;
    private MeshRenderer? picture;
    private int frames;

    // What the camera shows, seen from the object: the middle, the angle, and half the height.
    private Vector3 middle;
    private Quaternion turn;
    private float halfHeight;

    /// <summary>The sign of the object's horizontal scale when the camera was made.</summary>
    private int side;

    protected override void OnStart() => TakeWhenSized();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (WaitsForSize) return;
        frames++;
        var isPictureFinal = frames >= LiveFrames || !camera?.TargetTexture;
        // The camera disappears together with this component, and the picture stays.
        if (isPictureFinal) Destroy(this);
    }

    protected override void Take()
    {
        var box = Snapshot.Measure(SceneObject);
        camera = Snapshot.Aim(box, Name, cullingMask: -1, Distance, TexelsFor(box));
        if (camera?.TargetTexture is not { } texture) return;
        // The camera draws only when it is told to.
        camera.Enabled = false;
        middle = Transform.InverseTransformPoint(box.center);
        turn = Transform.Rotation.Inverse;
        halfHeight = camera.Size / Transform.WorldScale.y;
        side = MathF.Sign(Transform.WorldScale.x);
        camera.Render();
        var copy = new SceneObject(ParentName + "_DARK");
        Place(copy, inFront: 50, SceneObject);
        Show(copy, texture, box.Size, box.center - Transform.Position,
            new(Shaders.Fade) { Name = texture.Name + "_mat", Color = Color.Black });
        picture = copy.GetComponent<MeshRenderer>();
        copy.SetActive(false);
        copy.AddComponent<StateMachine>().Graph = GOWithFSMTemplate?.GetComponent<StateMachine>()?.Graph;
    }

    /// <summary>
    /// The camera goes along with the object, and grows with it. Otherwise the picture of an object that moves would be cut off.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (!camera || !picture) return;
        // A figure that turns round mirrors its picture too, and the camera must not mirror it once more. So the picture stays as it is
        // until the figure turns back. It also stays while the figure has no width.
        if (MathF.Sign(Transform.WorldScale.x) != side) return;
        camera.Transform.Rotation = Transform.Rotation * turn;
        camera.Transform.Position = Transform.TransformPoint(middle) - camera.Transform.Forward * Distance;
        camera.Size = halfHeight * Transform.WorldScale.y;

        // The copy may be shown already, and must not appear in its own picture.
        var isShown = picture.Enabled;
        picture.Enabled = false;
        camera.Render();
        picture.Enabled = isShown;
    }

    protected override void OnDestroy() => Destroy(camera?.SceneObject);
}

/// <summary>
/// Draws one layer of its tree onto <see cref="goWithTex"/>, and moves goWithTex below <see cref="TexParent"/>.
/// </summary>
[AlsoNamed("LayerSnapshot")]
public sealed class JD3_QZ_RenderTexture : SnapshotScript
{
    public SceneObject? TexParent, goWithTex;

    /// <summary>The component does nothing for layer 0.</summary>
    public int LayerIndex;

    /// <summary>Gives the snapshot a name with "_FOOD". Otherwise, only the first two snapshots get such a name.</summary>
    public bool createMenu;

    /// <summary>Keeps the snapshot hidden at first.</summary>
    public bool disable;

    /// <summary>Has no effect, but old scenes set it.</summary>
    public bool createMesh;

    protected override bool GrowsAlong => false;

    protected override void OnStart() => TakeWhenSized();

    protected override void Take()
    {
        if (!TexParent || !goWithTex || LayerIndex == 0) return;
        Bounds box = default;
        if (Bake(ref box, LayerIndex) is not { } texture) return;
        Place(goWithTex, inFront: 10, TexParent);
        var isAmongFirstTwo = TexParent.Transform.ChildCount <= 2;
        // Old scenes find the snapshots by these names.
        if (createMenu || isAmongFirstTwo) goWithTex.Name = Name + "_FOOD";
        else goWithTex.Name += "_End";
        Show(goWithTex, texture, box.Size, box.center - goWithTex.Transform.Position);
        if (disable) goWithTex.GetComponent<MeshRenderer>()!.Enabled = false;
        Destroy(this);
    }
}
