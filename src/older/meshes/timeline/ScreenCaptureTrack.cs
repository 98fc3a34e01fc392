using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Each clip photographs the area of one object, and shows the photo on another object while the clip lasts.</summary>
public sealed class ScreenCaptureTrack : TimelineTrack<ScreenCaptureClip>;

public sealed class ScreenCaptureClip : TimelineItem
{
    /// <summary>Photographs as much depth as the main camera sees, instead of only the depth of the object.</summary>
    public bool TakeZFromMainCamera = true;

    /// <summary>Texels for each screen pixel.</summary>
    public float DensityCoefficient = 1;

    /// <summary>The object that is photographed.</summary>
    public ExposedReference<SceneObject> ObjectForTakePicture = new();

    /// <summary>The object that shows the photo.</summary>
    public ExposedReference<SceneObject> ObjectForPhoto = new();
    public string objectForTakePictureName = "", objectForPhotoName = "";

    public override TimelineBehaviour Create(TimelineDirector director) => new ScreenCaptureBehaviour
    {
        ObjectForTakePicture = director.Find(ObjectForTakePicture, objectForTakePictureName),
        ObjectForPhoto = director.Find(ObjectForPhoto, objectForPhotoName),
        TakeZFromMainCamera = TakeZFromMainCamera,
        DensityCoefficient = DensityCoefficient,
    };
}

public sealed class ScreenCaptureBehaviour : TimelineBehaviour
{
    public bool TakeZFromMainCamera;
    public float DensityCoefficient;
    public SceneObject? ObjectForTakePicture, ObjectForPhoto;

    private RenderTexture? renderTexture;

    public override void Play()
    {
        if (!ObjectForTakePicture || !ObjectForPhoto || Camera.Main is not { } main) return;
        if (ObjectForTakePicture.GetComponent<Renderer>() is not { } subject) return;
        if (ObjectForPhoto.GetComponent<Renderer>()?.Material is not { } material) return;
        renderTexture = Photograph(subject, main);
        if (renderTexture) material.MainTexture = OwnedAssets.Keep(ObjectForPhoto, "timeline photo", renderTexture);
    }

    // The clip is over. The object keeps the released texture, which is transparent from now on.
    public override void Pause() => renderTexture?.Release();

    private RenderTexture? Photograph(Renderer subject, Camera main)
    {
        // The camera is turned like the object, so it sees the object as if neither was turned.
        var turn = subject.Transform.Rotation;
        var size = SizeWithoutTurn(subject);

        var seenDepth = TakeZFromMainCamera ? main.Far - main.Near : size.z;
        // A flat object still needs some depth between the clip planes.
        var depth = MathF.Max(seenDepth, 1);
        var seenHeight = 2 * main.Size;
        var texelsPerUnit = DensityCoefficient * Screen.Height / seenHeight;
        var texels = new Vector2(MathF.Round(size.x * texelsPerUnit), MathF.Round(size.y * texelsPerUnit));
        var box = new Bounds(subject.Bounds.center, size);
        return Snapshot.Draw(box, subject.Name, cullingMask: -1, distance: depth / 2, texels, camera =>
        {
            camera.Near = 0;
            camera.Far = depth;
            camera.Background = main.Background;
            camera.Transform.Rotation = turn;
        });
    }

    private static Vector3 SizeWithoutTurn(Renderer subject)
    {
        var turn = subject.Transform.Rotation;
        subject.Transform.Rotation = Quaternion.Identity;
        var size = subject.Bounds.Size;
        subject.Transform.Rotation = turn;
        return size;
    }
}
