using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Switches the background music on and off. All buttons of this kind control the same music. The choice is stored under the name of the
/// music's clip.
/// </summary>
public sealed class AudioModeButton : ButtonWidget
{
    /// <summary>Marks an object that was not in the scene file, but was made by this button.</summary>
    private const string AudioPrefix = "_duzAuto_";

    private const int On = 1, Off = 0;

    private static AudioSource? audio;
    private static bool isFirstRun = true;
    private static double silentSince;

    /// <summary>The asset path of the object that plays the music.</summary>
    public string uriAudioObject = "";

    /// <summary>The seconds before the music plays for the first time since the app was started.</summary>
    public float delayStartAudio = 0.5f;

    /// <summary>After a pause of more seconds than this, the music begins anew.</summary>
    public float pauseTimeWait = 15;
    public Texture? off, on;

    private int mode = On;
    private Renderer? widgetRenderer;

    static AudioModeButton() => Statics.OnReset(() =>
    {
        audio = null;
        isFirstRun = true;
    });

    private static string? Key => audio ? audio.Clip?.Name : null;

    /// <summary>The choice for all buttons. It can only be read when there is music.</summary>
    private static int StoredMode => Settings.GetInt(Key!, On);

    /// <summary>True if there is music to switch, and also a renderer that can show whether the music is on.</summary>
    private bool PreparedAudio => widgetRenderer && !string.IsNullOrEmpty(Key);

    protected override void DoStart()
    {
        widgetRenderer = Widget?.GetComponent<Renderer>();
        if (!audio) audio = MakeAudio();
        if (!PreparedAudio) return;
        // All buttons get the stored mode, because some may have started before there was music.
        SetModeOfAllButtons(StoredMode);
        if (!isFirstRun) return;
        isFirstRun = false;
        // The routine does not run on this button, because the button's scene may be gone before the delay is over.
        VnRoutineHelper.StartRoutine(VnRoutineHelper.WaitThenCallback(delayStartAudio, PlayUnlessOff));
    }

    protected override bool DoBreakTouch() => AppState.instance.isShowUIView || AppState.instance.lockWidgets;

    protected override void DoTouch()
    {
        mode = mode == On ? Off : On;
        if (PreparedAudio) SwitchMusic();
    }

    private static void SetModeOfAllButtons(int newMode)
    {
        foreach (var button in Search.All<AudioModeButton>(includeInactive: true))
        {
            button.mode = newMode;
            button.ShowMode();
        }
    }

    private static void PlayUnlessOff()
    {
        if (Key != null && !audio!.Playing && StoredMode == On) audio.Play();
    }

    private void SwitchMusic()
    {
        SetModeOfAllButtons(mode);
        Settings.SetInt(Key!, mode);
        Settings.Save();
        if (mode == Off)
        {
            audio!.Pause();
            silentSince = Time.Real;
            return;
        }
        if (Time.Real - silentSince > pauseTimeWait) audio!.Stop();
        audio!.Play();
    }

    private AudioSource? MakeAudio()
    {
        if (Assets.Load<SceneObject>(uriAudioObject) is not { } template) return null;
        var made = EngineObject.Clone(template);
        made.Name = AudioPrefix + template.Name;
        Scenes.Keep(made);
        return made.GetComponent<AudioSource>();
    }

    private void ShowMode()
    {
        if (widgetRenderer && widgetRenderer.Material is { } material) material.MainTexture = mode == On ? on : off;
    }
}
