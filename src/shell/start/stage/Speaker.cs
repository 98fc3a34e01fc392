using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Says a line in the language of the interface, in English where that is missing. Who begins silences the one before.</summary>
public sealed class Speaker : Script
{
    private static readonly HashSet<string> said = [];
    private static AudioController.Sound? speaking;
    private AudioController.Sound? own;

    /// <summary>The line's path below the language's folder of sounds: "START/HELLO".</summary>
    public string Line = "";

    /// <summary>Speaks when its object appears, and falls silent when that is gone.</summary>
    public bool AtStart;

    /// <summary>Says the line once a run and keeps silent from then on.</summary>
    public bool Once;

    static Speaker() => Statics.OnReset(() =>
    {
        speaking = null;
        said.Clear();
    });

    public void Say()
    {
        var isNew = said.Add(Line);
        if (Once && !isNew) return;
        speaking?.Destroy();
        own = Speak(AppState.instance.currentLang) ?? Speak(VornAppUILang.en);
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
