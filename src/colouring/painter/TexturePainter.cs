using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// The camera of one GPU tile. After new stamps it is switched on, renders once, off screen, and switches itself off.
/// </summary>
public sealed class TexturePainter : Script
{
    private Material? solidMaterial;
    private bool hasPaint;

    public CanvasPainter_GPU? painter_gpu { get; set; }
    public Camera? cam { get; private set; }
    public CanvasPainter.TextureTile? tile { get; private set; }

    public static TexturePainter Create(CanvasPainter.TextureTile? tile = null)
    {
        var painter = new SceneObject("cam").AddComponent<TexturePainter>();
        if (tile != null) painter.Init(tile);
        return painter;
    }

    public void Init(CanvasPainter.TextureTile tile)
    {
        this.tile = tile;
        hasPaint = false;
        ObjectUtils.ResetToParent(Transform, tile.tfm);
        Transform.LocalPosition = tile.mesh!.Bounds.center + new Vector3(0, 0, -1);
        InitCam();
        SetEnabled(false);
    }

    public void InitCam()
    {
        cam = SceneObject.GetOrAddComponent<Camera>();
        // Cameras with a lower depth render earlier.
        cam.Depth = -10;
        CamSetup();
    }

    public void CamSetup()
    {
        if (!cam || tile == null) return;
        if (cam.TargetTexture?.Width != tile.size)
        {
            Destroy(cam.TargetTexture);
            cam.TargetTexture = new(tile.size, tile.size);
        }
        cam.Background = CanvasPainter.TextureTile.BackgroundColor with { a = 0 };
        cam.Size = tile.size * 0.5f;
        // The camera shows no scene objects. OnAfterRender draws the paint into its target.
        cam.CullingMask = 0;
        cam.Clear = ClearMode.Color;
    }

    /// <summary>Gives the camera, this script and their object the same state, whatever state each of them had.</summary>
    public void SetEnabled(bool state)
    {
        cam?.Enabled = state;
        Enabled = state;
        SceneObject.SetActive(state);
    }

    /// <summary>Turns a point of the camera's viewport into a point in the tile's space.</summary>
    public Vector3 ViewPoint(float x, float y) => tile!.tfm!.InverseTransformPoint(cam!.ViewportToWorld(new(x, y, 0)));

    public void Dispose()
    {
        if (Alive) Destroy(SceneObject);
        painter_gpu = null;
        tile = null;
    }

    protected override void OnAfterRender(Camera camera)
    {
        if (tile == null) return;
        if (hasPaint)
        {
            // The old paint comes first, and the new stamps are drawn over it.
            solidMaterial ??= new("Painter/CanvasSolidShader");
            solidMaterial.MainTexture = tile.texture_front_2d;
            Engine.Graphics.DrawQuad(new(0, 0, 1, 1), solidMaterial, space: DrawSpace.Unit);
        }
        painter_gpu?.OnRender(tile);
        hasPaint = true;
        SetEnabled(false);
    }

    protected override void OnDestroy()
    {
        Destroy(solidMaterial);
        Destroy(cam?.TargetTexture);
    }
}
