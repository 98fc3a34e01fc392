using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Says a line in the language of the interface, in English where that is missing. Nobody speaks while another does.</summary>
public sealed class Speaker : Script
{
    private static AudioController.Sound? speaking;

    /// <summary>Below the language's folder of the sounds: "START/HELLO".</summary>
    public string Line = "";

    static Speaker() => Statics.OnReset(() => speaking = null);

    public void Say()
    {
        speaking?.Destroy();
        speaking = Speak(AppState.instance.currentLang) ?? Speak(VornAppUILang.en);
    }

    private AudioController.Sound? Speak(VornAppUILang language) => Audio.PlaySound($"{language}/{Line}", group_name: Audio.GroupName_Voice);
}
