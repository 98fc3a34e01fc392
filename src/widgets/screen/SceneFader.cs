using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Flashes from one scene to the next: fades out, loads, and the next scene's own fader fades in.</summary>
public sealed class SceneFader : Script
{
    public int levelID;

    /// <summary>
    /// The value 1 fades out, −1 fades in, and 0 is idle. A scene that sets anything but 0 begins by fading out, to scene 1.
    /// </summary>
    public int direction;
    public bool fade_sounds = true;
    public float flash_duration = 0.2f;
    public Color flash_color = Color.White;
    public AudioClip? flash_sound;
    public Shader? flash_shader;
    public Material? flash_material;

    private double flashTimeStart = -1;
    private Routine? fading;

    static SceneFader() => Statics.OnReset(() => CanvasCleanup = null);

    /// <summary>What releases the colouring canvases before a scene goes.</summary>
    public static Action? CanvasCleanup { get; set; }

    /// <summary>Fades out and loads the scene of that build index; a negative one keeps <see cref="levelID"/>.</summary>
    public void LoadScene(int level)
    {
        if (level >= 0) levelID = level;
        if (flash_sound) Audio.PlaySound(flash_sound);
        Fade(1);
        if (fade_sounds) AudioController.FadeAll(flash_duration, 0);
    }

    public static void LoadLevelAndCleanup(int level, bool cleanBefore, bool cleanAfter)
    {
        if (cleanBefore)
        {
            ManualCleanup();
            RuntimeAssets.GCCollect();
        }
        if (level >= 0) Scenes.Load(level);
        if (!cleanAfter) return;
        RuntimeAssets.GCCollect();
        Assets.UnloadUnused();
    }

    public static void ManualCleanup() => CanvasCleanup?.Invoke();

    protected override void OnStart()
    {
        // The scene before this one may have left a game's worth of pictures behind.
        Assets.UnloadUnused();
        if (!flash_material)
            flash_material = RuntimeAssets.MarkGC(new Material(flash_shader ?? Shader.Find("Unlit/TintedTextureShader")!));
        if (direction != 0) LoadScene(level: 1);
        else Fade(-1);
    }

    /// <summary>A second fade restarts the first one's time; there is only one picture and one load.</summary>
    private void Fade(int way)
    {
        direction = way;
        flashTimeStart = Time.Now;
        if (fading is not { Done: false }) fading = StartRoutine(Run());
    }

    private IEnumerator Run()
    {
        while (direction != 0)
        {
            yield return Wait.FrameEnd;
            // The screen must not stay covered while time stands still.
            if (Time.Scale == 0) flashTimeStart -= Time.UnscaledDelta;
            var past = (float)(Time.Now - flashTimeStart);
            var share = Mathf.Progress(past, flash_duration);
            Cover(direction > 0 ? share : 1 - share);
            if (past <= flash_duration) continue;
            if (direction > 0) LoadLevelAndCleanup(levelID, cleanBefore: true, cleanAfter: true);
            direction = 0;
        }
    }

    private void Cover(float share)
    {
        if (share <= 0 || !flash_material) return;
        flash_material.Color = flash_color.WithAlpha(flash_color.a * share);
        Graphics.DrawQuad(new(0, 0, 1, 1), flash_material, space: DrawSpace.Unit);
    }
}
