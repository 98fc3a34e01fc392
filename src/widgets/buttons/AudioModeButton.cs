using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Switches the background music on and off, and remembers the choice under the clip's name. All such buttons share one music.
/// </summary>
public sealed class AudioModeButton : ButtonWidget
{
    private const string AudioPrefix = "_duzAuto_";
    private const int On = 1, Off = 0;

    private static AudioSource? audio;
    private static bool isFirstRun = true;
    private static double silentSince;

    /// <summary>The resource path of the object that plays the music.</summary>
    public string uriAudioObject = "";

    /// <summary>The seconds before the run's first sound.</summary>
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

    private bool PreparedAudio => widgetRenderer && !string.IsNullOrEmpty(Key);

    protected override void DoStart()
    {
        widgetRenderer = Widget?.GetComponent<Renderer>();
        if (!audio) audio = MakeAudio();
        if (!PreparedAudio) return;
        mode = Settings.GetInt(Key!, On);
        Show();
        if (!isFirstRun) return;
        isFirstRun = false;
        silentSince = Time.Real;
        // The routine does not run on the button, whose scene may be gone by then.
        VnRoutineHelper.StartRoutine(VnRoutineHelper.WaitThenCallback(delayStartAudio, PlayUnlessOff));
    }

    protected override bool DoBreakTouch() => AppState.instance.isShowUIView || AppState.instance.lockWidgets;

    protected override void DoTouch()
    {
        mode = (mode + 1) % 2;
        if (!PreparedAudio) return;
        Show();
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

    private static void PlayUnlessOff()
    {
        if (Key is { } key && !audio!.Playing && Settings.GetInt(key, On) == On) audio.Play();
    }

    private AudioSource? MakeAudio()
    {
        if (Assets.Load<SceneObject>(uriAudioObject) is not { } template) return null;
        var made = EngineObject.Clone(template);
        made.Name = AudioPrefix + template.Name;
        Scenes.Keep(made);
        return made.GetComponent<AudioSource>();
    }

    private void Show()
    {
        if (widgetRenderer!.Material is { } material) material.MainTexture = mode == On ? on : off;
    }
}
