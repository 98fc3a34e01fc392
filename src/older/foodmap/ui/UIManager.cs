using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>The root of the user interface. Its object stays when the scene changes.</summary>
public sealed class UIManager : KeptInstance<UIManager>
{
    protected override void OnWake() => Claim();

    /// <summary>Plays a sound that cannot be heard. After that, the first sound that the child hears starts without a delay.</summary>
    protected override void OnStart() => Audio.PlaySound(JW_SoundLoader.GetAudioclip("CvetokChast"), volume: 0);
}
