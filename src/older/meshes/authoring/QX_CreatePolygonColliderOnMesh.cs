using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Meshes;

/// <summary>
/// Draws each object below a parent on its own, and gives the object a polygon collider with the outline of this picture. Afterwards the
/// objects are hidden and lie far to the left.
/// </summary>
public sealed class QX_CreatePolygonColliderOnMesh : Script
{
    public enum NumberOfBits { ZIRO = 0, SIXTEEN = 16, TWENTY_FOUR = 24 }
    public enum RenderTextureFormat { ARGB32 = 0 }

    private const int LargestTexture = 2048;
    private const float SecondsBeforePicture = 0.5f;
    private const float HalfViewHeight = 160, DistanceFromCamera = 100;

    /// <summary>The parts are tiny meshes that scenes enlarge by this factor. The outlines fit these meshes.</summary>
    private const float PartScale = 10000;
    private const float TexelsPerWorldUnit = LargestTexture / (2 * HalfViewHeight);
    private const float TexelsPerMeshUnit = TexelsPerWorldUnit * PartScale;

    /// <summary>The camera stands far away from the scene, so that it sees only the part whose turn it is.</summary>
    private static readonly Vector3 CameraPlace = new(-5000, 0);

    /// <summary>A part with a finished collider is moved here, although it is hidden too.</summary>
    private static readonly Vector3 DonePlace = new(-7000, 0);

    /// <summary>
    /// The texel that counts as the origin of the mesh. On purpose, it is not the exact middle of the largest picture, (1024, 1024).
    /// </summary>
    private static readonly Vector2 OriginTexel = new(1026, 1025);

    public SceneObject? parentObj;

    /// <summary>The width and the height of the picture in texels. Only the largest size, 2048, gives outlines that fit.</summary>
    public int sizeTexture;
    public NumberOfBits numnerOfBits = NumberOfBits.SIXTEEN;

    /// <summary>Has no effect, because there is only one format.</summary>
    public RenderTextureFormat renderTextureFormat;
    [NotCopied] public Vector2[] _points = [];

    private readonly Queue<SceneObject> waiting = [];
    private Camera? camera;

    public void StartAction()
    {
        if (!parentObj || waiting.Count > 0) return;
        if (!camera) camera = new SceneObject("RenderCamera").AddComponent<Camera>();
        camera.Transform.Position = CameraPlace;
        camera.Size = HalfViewHeight;
        camera.Background = Color.Clear;
        camera.Enabled = false;
        parentObj.Transform.SetParent(camera.Transform);
        parentObj.Transform.LocalPosition = new(0, 0, DistanceFromCamera);
        foreach (var part in Subtree.Below(parentObj))
        {
            part.Transform.LocalPosition = Vector3.Zero;
            part.SetActive(false);
            waiting.Enqueue(part);
        }
        TakeNext();
    }

    /// <summary>Traces the object whose turn it is.</summary>
    public void CreatePolygonCollider2D()
    {
        if (!waiting.TryPeek(out var part) || !camera || !parentObj) return;
        var side = Math.Clamp(sizeTexture, 1, LargestTexture);
        var film = new RenderTexture(side, side, (int)numnerOfBits);
        camera.TargetTexture = film;
        var home = part.Transform.Parent;
        var place = part.Transform.SiblingIndex;

        // The parent of a nested part was traced before and is hidden now, so each part is drawn directly below parentObj.
        part.Transform.SetParent(parentObj.Transform, keepWorld: false);
        camera.Render();
        part.Transform.SetParent(home, keepWorld: false);
        part.Transform.SiblingIndex = place;
        camera.TargetTexture = null;

        var picture = Snapshot.ReadAndFree(film);
        // The coordinates of picture.Outline run from 0 to 1.
        _points = Array.ConvertAll(picture.Outline, point => (point * side - OriginTexel) / TexelsPerMeshUnit);
        Destroy(picture);
        CreatePolygonCollider();
    }

    /// <summary>Gives the traced points to the object whose turn it is, and goes on to the next.</summary>
    public void CreatePolygonCollider()
    {
        if (!waiting.TryDequeue(out var part)) return;
        part.GetOrAddComponent<PolygonCollider2D>().Points = _points;
        part.Transform.Position = DonePlace;
        part.SetActive(false);
        _points = [];
        TakeNext();
    }

    private void TakeNext()
    {
        if (!waiting.TryPeek(out var part))
        {
            // This is Russian for "the end".
            EngineConsole.Log("Конец", this);
            return;
        }
        part.SetActive(true);
        // The pause lets the author watch how one part after the other is traced.
        CallLater(CreatePolygonCollider2D, SecondsBeforePicture);
    }
}
