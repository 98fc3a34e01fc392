using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Plays the flash and the shutter sound of a photo. No picture is saved.</summary>
[Needs(typeof(Camera))]
public sealed class Screenshotter : Script
{
    public bool grab;

    // These three fields describe the last photo to old scripts: its file, and how long its flash took to appear. Nothing here reads them.
    public string path = "";
    public bool ensure_dirs;
    public float flash_duration_in = 0.02f;

    /// <summary>For this many frames, the camera shows the flash and nothing of the scene.</summary>
    public int flash_min_frames = 2;
    public float flash_duration = 0.15f;

    public Color flash_color = Color.White;
    public AudioClip? flash_sound;
    public Shader? flash_shader;

    private Material? material;
    private double grabbedAt = double.NegativeInfinity;
    private int blankFrames;
    private (Camera camera, float near, float far)? blanked;

    /// <summary>No picture is saved, so this is always 0 and <see cref="ScreenshotEncode"/> does nothing.</summary>
    public static int ScreenshotEncodingState => 0;

    /// <summary>How strongly the flash was drawn in the last frame, from 0 to 1.</summary>
    public float Strength { get; private set; }

    /// <summary>Nothing has to be registered, so the routine ends at once.</summary>
    public static IEnumerator Registration() => Array.Empty<object>().GetEnumerator();

    [Message]
    public void GrabFrame(string path) => GrabFrame(path, ensure_dirs: false);

    public void GrabFrame(string path, bool ensure_dirs)
    {
        this.path = path;
        this.ensure_dirs = ensure_dirs;
        grab = true;
    }

    public void ScreenshotEncode() { }

    protected override void OnAfterRender(Camera camera)
    {
        if (grab) StartFlash();
        var age = (float)(Time.Now - grabbedAt);
        Strength = flash_duration > 0 ? Mathf.Clamp01(1 - age / flash_duration) : 0;
        if (blankFrames > 0)
        {
            Strength = 1;
            blankFrames--;
            // The camera has drawn this frame already, so this empties the next frame.
            Blank(camera);
        }
        else Unblank();
        if (Strength <= 0) return;
        flash_shader ??= Shader.Find("Unlit/TintedTextureShader")!;
        material ??= new(flash_shader);
        material.Color = flash_color.WithAlpha(Strength * flash_color.a);
        Graphics.DrawQuad(new(0, 0, 1, 1), material, space: DrawSpace.Unit);
    }

    protected override void OnDisable()
    {
        blankFrames = 0;
        Unblank();
    }

    protected override void OnDestroy() => Destroy(material);

    private void StartFlash()
    {
        grab = false;
        grabbedAt = Time.Now;
        blankFrames = flash_min_frames;
        flash_duration_in = 0;
        Audio.PlaySound(flash_sound);
    }

    private void Blank(Camera camera)
    {
        blanked ??= (camera, camera.Near, camera.Far);
        // The camera only shows objects between these two distances, and there are none.
        camera.Near = 0.01f;
        camera.Far = 0.02f;
    }

    private void Unblank()
    {
        if (blanked is (var camera, var near, var far))
        {
            camera.Near = near;
            camera.Far = far;
        }
        blanked = null;
    }
}
