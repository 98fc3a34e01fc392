using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>The character beside the settings.</summary>
public sealed class SettingsAnimator : Script
{
    private const string Usual = "RABBIT_EATING";

    /// <summary>A note for authors; the character always returns to its meal.</summary>
    public string defaultClipName = Usual;

    /// <summary>Begins the clip, but does not begin it anew while it plays.</summary>
    public void Play(string clipName)
    {
        if (AnimationService.IsPlaying(SceneObject, clipName)) return;
        AnimationService.StopAnimation(SceneObject);
        AnimationService.PlayAnimation(SceneObject, clipName);
    }

    public void ResetToDefaultState() => Play(Usual);
}
