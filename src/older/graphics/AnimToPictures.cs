using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// A tool for development builds. Saves what its camera sees as numbered pictures. The game's time runs only while <see cref="play"/> is
/// set.
/// </summary>
[Needs(typeof(Camera))]
public sealed class AnimToPictures : Script
{
    /// <summary>The beginning of the files' names, below the app's data folder.</summary>
    public string path = "./stickers/anim_pers1/pers";

    /// <summary>The pixels in a world unit.</summary>
    public float scaleFrame = 0.5f;
    public bool play = true;
    public float speed = 1;

    /// <summary>The number of frames between two pictures.</summary>
    public int skip = 3;

    private RenderTexture? picture;
    private Camera camera = null!;
    private int frame, skipsLeft;

    /// <summary>Draws and saves the next picture. The first failure ends the recording.</summary>
    public void Capture()
    {
        if (!picture) return;
        var target = camera.TargetTexture;
        try
        {
            var file = SafePath.Below(Folders.Persistent, $"{path}_{frame:000}.png")
                ?? throw new IOException($"\"{path}\" leaves the data folder");
            frame++;
            camera.TargetTexture = picture;
            camera.Render();
            Folders.Replace(file, Png.Encode(picture.Read(), picture.Width, picture.Height));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Error($"The pictures cannot be saved: {e.Message}", this);
            Enabled = false;
        }
        finally { camera.TargetTexture = target; }
    }

    protected override void OnStart()
    {
        Enabled = Game.DebugBuild;
        if (!Enabled) return;
        camera = GetComponent<Camera>()!;
        // The size of a camera is half the height of its view.
        var height = 2 * camera.Size * scaleFrame;
        picture = new(TextureSides.Limit((int)(height * camera.Aspect)), TextureSides.Limit((int)height), depthBits: 24);
    }

    protected override void OnUpdate()
    {
        Time.Scale = play ? MathF.Max(0, speed) : 0;
        if (!play) return;
        if (skipsLeft > 0)
        {
            skipsLeft--;
            return;
        }
        skipsLeft = skip;
        Capture();
    }

    protected override void OnDisable()
    {
        // Without a picture the recording never began, and has not changed the game's time.
        if (picture) Time.Scale = 1;
    }

    protected override void OnDestroy() => Destroy(picture);
}
