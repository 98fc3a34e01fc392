using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Photographs the parts of an object that are on the layer <see cref="Snapshot.Layer"/>. The photo is a flat picture in front of the
/// object. It gets the object's name with "_REND" at the end.
/// </summary>
[AlsoNamed("TakePhoto", "JD2_WJ_RenderTexture", "JD3_WJ_RenderTexture")]
public sealed class WJ_RenderTexture : InstantAction
{
    private static readonly Vector3 InFront = new(0, 0, -50);

    public OwnerVar sceneObject = new();

    /// <summary>The photo's parent. Without a parent the photo becomes a root of the scene.</summary>
    public Var<SceneObject?> TexParent = new();

    /// <summary>The photo is shown with a copy of this material. Without a material it is shown with the plain picture shader.</summary>
    public Var<Material?> mat = new();

    protected override void Work()
    {
        if (sceneObject.Value is not { } target) return;

        Snapshot.Sharpen(target);
        var box = Snapshot.Measure(target);
        if (Snapshot.Draw(box, target.Name) is not { } texture) return;
        var photo = new SceneObject(target.Name + "_REND");
        photo.Transform.Position = target.Transform.TransformPoint(InFront);
        var quad = Snapshot.Quad(box.Size, box.center - target.Transform.Position, texture.Name + "_Mesh");
        var material = mat.Value is { } look ? new Material(look) : new Material(Shaders.Picture);
        Snapshot.Show(photo, texture, quad, material);
        photo.Transform.SetParent(TexParent.Value?.Transform);
    }
}

/// <summary>
/// Takes a picture through a camera and puts the picture on an object. If the object has no material yet, a square is added that shows the
/// picture.
/// </summary>
[AlsoNamed("CopyCameraView")]
public sealed class ZJ_GetRenderTexture : InstantAction
{
    public OwnerVar Receiving = new();
    public Var<SceneObject?> CameraRender = new();
    public Var<int> WidthTexture = 0, HeightTexture = 0;

    /// <summary>The material's property that gets the picture.</summary>
    public Var<string> TextureName = "_MainTex";

    /// <summary>The shader for an object that has no material yet.</summary>
    public Var<string> ShaderName = "Unlit/TintedTextureShader";

    protected override void Work()
    {
        if (Receiving.Value is not { } receiver) Log.Info("RECEIVING IS EMPTY !!!");
        else if (CameraRender.Value?.GetComponent<Camera>() is not { } camera) Log.Info("CAMERA_RENDER IS EMPTY !!!");
        else if (WidthTexture.Value <= 0 || HeightTexture.Value <= 0) Log.Info("WIDTH OR HEIGHT IS NULL");
        else Capture(receiver, camera);
    }

    private void Capture(SceneObject receiver, Camera camera)
    {
        var material = receiver.GetComponent<MeshRenderer>()?.Material;
        var needsSquare = !material;
        if (!material && Shader.Find(ShaderName.Value) is { } shader)
            material = OwnedAssets.Keep(receiver, "snapshot material", new Material(shader));
        if (!material) return;
        var picture = Snapshot.Photograph(camera, WidthTexture.Value, HeightTexture.Value);
        material.SetTexture(TextureName.Value, OwnedAssets.Keep(receiver, TextureName.Value, picture));
        if (!needsSquare) return;

        // The square is as high as the camera's view. Half this height is rounded down, for old scenes.
        var side = 2 * (int)camera.Size;
        var square = Snapshot.Quad(Vector2.One * side, Vector3.Zero, "new_Mesh");
        receiver.GetOrAddComponent<MeshFilter>().SharedMesh = OwnedAssets.Keep(receiver, "snapshot quad", square);
        receiver.GetOrAddComponent<MeshRenderer>().Material = material;
    }
}
