using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CrossPromo;

// Finds the parts in a template, and tells what its author has left out.
public sealed partial class PromoAnimationBehaviour
{
    private const string IsOff = " Animation playback is disabled";

    private string LogPrefix => logPrefix.Or($"Animation ({Name})");

    /// <summary>Sets up an original.</summary>
    public void Init(int revision, bool ofIcon, PromoAnimationSettings? parts)
    {
        bundleRevision = revision;
        isIcon = ofIcon;
        settings = parts;
        // Copies take this text along, so that their log lines name the original.
        logPrefix = LogPrefix;
        GetAnimationComponent("Init() call: you passed empty settings set.");
    }

    /// <summary>Sets up a copy. It counts as playing from now on, even before its intro begins.</summary>
    public void RefreshSettings()
    {
        GetAnimationComponent("RefreshSettings() call: copy has empty settings set.");
        RegisterAnimationPlayback(animationState != State.Disabled);
    }

    private void GetAnimationComponent(string withoutSettings)
    {
        if (settings == null) LogError(withoutSettings, " Default values will be used!");
        settings ??= new();
        introAnimation = null;
        backgroundAnimation = null;
        if (settings.disabled)
        {
            Log("Init(): animation playback disabled through settings");
            AnimationState = State.Disabled;
            return;
        }
        if (FindParts(settings) is { } fault)
        {
            LogError("GetAnimation() failed: ", fault, IsOff);
            AnimationState = State.Disabled;
            return;
        }
        Log("GetAnimation(): Successfully initialized");
        AnimationState = State.Stop;
    }

    /// <summary>The result is null when all is there; else it says what is missing.</summary>
    private string? FindParts(PromoAnimationSettings used)
    {
        const string containerName = CrossConstants.PromoScalingContainerObjName;
        var rootName = isIcon ? CrossConstants.IcoMainAnimObjName : CrossConstants.BannerMainAnimObjName;
        var container = Name == containerName ? Transform : Transform.FindDescendant(containerName);
        if (container == null) return $"No child object named '{containerName}' found.";
        if (container.Find(rootName) is not { } root) return $"No child object named '{rootName}' found.";
        if (root.GetComponentInChildren<Animation>(includeInactive: true) is not { } animation)
            return $"No animation component found on object '{rootName}'.";
        animation.Stop();
        animation.PlayOnEnable = false;
        animation.Clip = null;

        if (used.useIntro) introAnimation = new(animation, CrossConstants.AnimIntroClipName);
        if (introAnimation is { disabled: true }) return "No intro animation found.";
        if (!used.useBckg) return null;
        var clip = new PromoAnimationClip(animation, CrossConstants.AnimBackgroundClipName);
        if (clip.disabled) return FindScripts(container, root);
        backgroundAnimation = clip;
        return null;
    }

    private string? FindScripts(Transform container, Transform root)
    {
        if (!PromoBundleRevisions.DoesRevisionSupportScenario(bundleRevision))
            return "background animation should consist of single clip, which can't be found!";
        if (container.Find(CrossConstants.ScenariosPObjName) is not { } all)
            return $"can not find scenarios parent ('{CrossConstants.ScenariosPObjName}')!";
        if (all.Find(CrossConstants.AnimBackgroundClipName) is not { } pair)
            return $"can not find background scenarios parent ('{CrossConstants.AnimBackgroundClipName}')!";
        if (pair.Find("reset") is not { } reset || pair.Find("play") is not { } play)
            return "background animation should have both 'reset' and 'play' scenarios!";
        backgroundAnimation = new PromoAnimationScenario(root.SceneObject, reset.SceneObject, play.SceneObject);
        return null;
    }

    private void Log(params object?[] parts)
    {
        if (CrossManager.LogSettings.animation is { enabled: true } log)
            ColorLogger.LogMsg(ColorLogger.MessageType.Info, log.messageColor, LogPrefix, parts);
    }

    private void LogError(params object?[] parts) => ColorLogger.LogErrorMsg(LogPrefix, parts);
}
