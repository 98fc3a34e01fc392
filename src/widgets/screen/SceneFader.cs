using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Changes the scene behind a flash of colour. The fader of the old scene covers the screen and loads the next scene. The fader of the next
/// scene then uncovers the screen.
/// </summary>
public sealed class SceneFader : Script
{
    /// <summary>The place of the main screen in the list of scenes.</summary>
    private const int MainScreen = 1;

    public int levelID;

    /// <summary>
    /// 1 while the fader covers the screen, −1 while it uncovers the screen, and 0 when it is idle. If a scene file sets a value other than
    /// 0, the fader does not uncover the scene, but leads on to the main screen at once.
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

    /// <summary>Called before a scene is unloaded, to free the canvases on which children have coloured.</summary>
    public static Action? CanvasCleanup { get; set; }

    /// <summary>
    /// Covers the screen, and then loads the scene with the build index <paramref name="level"/>. If the index is negative, the scene with
    /// the index <see cref="levelID"/> is loaded.
    /// </summary>
    public void LoadScene(int level)
    {
        if (level >= 0) levelID = level;
        if (flash_sound) Audio.PlaySound(flash_sound);
        Fade(1);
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
        // Frees the pictures of the previous scene.
        Assets.UnloadUnused();
        // A state machine starts earlier than the fader and may have called LoadScene already.
        if (fading != null) return;
        if (direction != 0) LoadScene(MainScreen);
        else Fade(-1);
    }

    /// <summary>
    /// Starts a fade. If another fade is running, its routine takes over the new direction and start time. A second routine would load the
    /// next scene twice.
    /// </summary>
    private void Fade(int way)
    {
        direction = way;
        flashTimeStart = Time.Now;
        // A clean-up since the last fade may have destroyed the material.
        if (!flash_material)
            flash_material = RuntimeAssets.MarkGC(new Material(flash_shader ?? Shader.Find("Unlit/TintedTextureShader")!));
        var isFading = fading is { Done: false };
        if (!isFading) fading = StartRoutine(Run());
    }

    private IEnumerator Run()
    {
        while (direction != 0)
        {
            yield return Wait.FrameEnd;
            // Time.Now stands still while the game is paused. The start is moved back instead, so that the screen does not stay covered.
            if (Time.Scale == 0) flashTimeStart -= Time.UnscaledDelta;
            var past = (float)(Time.Now - flashTimeStart);
            var share = Mathf.Progress(past, flash_duration);
            Cover(direction > 0 ? share : 1 - share);
            // A sound may begin during the fade and must be silent at its end too, so this is repeated in every frame.
            if (direction > 0 && fade_sounds) AudioController.FadeAll(Math.Max(0, flash_duration - past), volume: 0);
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
