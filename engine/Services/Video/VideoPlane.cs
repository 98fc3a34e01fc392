namespace Kelvo.Engine;

/// <summary>Shows a picture across the view of one camera, in front of everything else or behind it.</summary>
internal sealed class VideoPlane(Camera camera, bool far, float alpha) : IDisposable
{
    private readonly SceneObject quad = new("Video");
    private Material? material;

    /// <summary>Puts the picture in front of the camera, as large as it fits into the view.</summary>
    public void Show(Texture? picture)
    {
        if (!camera || picture == null) return;
        if (material == null) Build();
        material!.MainTexture = picture;
        var height = camera.Size * 2;
        var width = height * camera.Aspect;
        var scale = Math.Min(width / picture.Width, height / picture.Height);
        // A picture at exactly the near or far limit of the camera would not be drawn, so it lies a little inside.
        var distance = far ? camera.Far * 0.999f : camera.Near + (camera.Far - camera.Near) * 0.001f;
        quad.Transform.Position = camera.Transform.Position + camera.Transform.Forward * distance;
        quad.Transform.Rotation = camera.Transform.Rotation;
        quad.Transform.LocalScale = new(picture.Width * scale, picture.Height * scale, 1);
    }

    public void Dispose() => EngineObject.Destroy(quad);

    private void Build()
    {
        material = new Material("KelvoUber/RGBA/TC/Blend: Alpha") { Color = Color.White.WithAlpha(alpha) };
        quad.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(1, 1);
        var renderer = quad.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = material;
        renderer.OnlyFor = camera;
        renderer.SortingOrder = far ? int.MinValue : int.MaxValue;
    }
}
