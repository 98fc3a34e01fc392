using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Says a line in the app's language, or in English if the line is not recorded in that language. Only one speaker speaks at a time.
/// </summary>
public sealed class Speaker : Script
{
    private static readonly HashSet<(VornAppUILang, string)> said = [];
    private static AudioController.Sound? speaking;
    private AudioController.Sound? own;

    /// <summary>The line's path below the language's folder of sounds: "START/HELLO".</summary>
    public string Line = "";

    /// <summary>When set, the speaker begins at the start of its object and stops when the object is destroyed.</summary>
    public bool AtStart;

    /// <summary>When set, the speaker keeps silent if its line was already said in this run and in this language.</summary>
    public bool Once;

    static Speaker() => Statics.OnReset(() =>
    {
        speaking = null;
        said.Clear();
    });

    public void Say()
    {
        // Children tap again and again. The line is heard to its end before it begins anew.
        if (own is { isPlaying: true }) return;

        var language = AppState.instance.currentLang;
        var isNew = said.Add((language, Line));
        if (Once && !isNew) return;
        speaking?.Destroy();
        own = Speak(language) ?? Speak(VornAppUILang.en);
        speaking = own;
    }

    protected override void OnStart()
    {
        if (AtStart) Say();
    }

    protected override void OnDestroy()
    {
        if (AtStart) own?.Destroy();
    }

    private AudioController.Sound? Speak(VornAppUILang language) =>
        Audio.PlaySound($"{language}/{Line}", group_name: Audio.GroupName_Voice);
}
