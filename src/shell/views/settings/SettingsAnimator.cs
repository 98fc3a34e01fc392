using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Animates the character beside the settings.</summary>
public sealed class SettingsAnimator : Script
{
    private const string Usual = "RABBIT_EATING";

    /// <summary>Scenes may set this name, but it changes nothing: the default state is always RABBIT_EATING.</summary>
    public string defaultClipName = Usual;

    /// <summary>Starts a clip. A clip that is already playing just goes on.</summary>
    public void Play(string clipName)
    {
        if (AnimationService.IsPlaying(SceneObject, clipName)) return;
        AnimationService.StopAnimation(SceneObject);
        AnimationService.PlayAnimation(SceneObject, clipName);
    }

    public void ResetToDefaultState() => Play(Usual);
}
