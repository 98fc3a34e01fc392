using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CrossPromo;

// Finds the animations in a template, and logs what is missing. The log lines name the methods as older builds did.
public sealed partial class PromoAnimationBehaviour
{
    private const string IsOff = " Animation playback is disabled";

    private string OwnLogPrefix => $"Animation ({Name})";
    private string LogPrefix => logPrefix.Or(OwnLogPrefix);

    /// <summary>Sets up an original, which is the template for the copies that the child sees.</summary>
    public void Init(int revision, bool ofIcon, PromoAnimationSettings? newSettings)
    {
        bundleRevision = revision;
        isIcon = ofIcon;
        settings = newSettings;
        // Copies of this object get the same logPrefix, so their log lines name the original.
        logPrefix = OwnLogPrefix;
        FindAnimations("Init() call: you passed empty settings set.");
    }

    /// <summary>Sets up a copy.</summary>
    public void RefreshSettings()
    {
        FindAnimations("RefreshSettings() call: copy has empty settings set.");
        var willPlay = animationState != State.Disabled;
        RegisterAnimationPlayback(willPlay);
    }

    private void FindAnimations(string settingsAreMissing)
    {
        if (settings == null) LogError(settingsAreMissing, " Default values will be used!");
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

    /// <summary>Returns what is missing, or null when nothing is missing.</summary>
    private string? FindParts(PromoAnimationSettings wanted)
    {
        const string containerName = CrossConstants.PromoScalingContainerObjName;
        var rootName = isIcon ? CrossConstants.IcoMainAnimObjName : CrossConstants.BannerMainAnimObjName;
        var container = Name == containerName ? Transform : Transform.FindDescendant(containerName);
        if (container == null) return $"No child object named '{containerName}' found.";
        if (container.Find(rootName) is not { } root) return $"No child object named '{rootName}' found.";
        if (root.GetComponentInChildren<Animation>(includeInactive: true) is not { } animation)
            return $"No animation component found on object '{rootName}'.";

        // The clips must no longer play by themselves. From now on, only this class plays them.
        animation.Stop();
        animation.PlayOnEnable = false;
        animation.Clip = null;
        // A clip that repeats, or is held at its end, would never be over.
        animation[CrossConstants.AnimIntroClipName]?.Wrap = WrapMode.Once;
        animation[CrossConstants.AnimBackgroundClipName]?.Wrap = WrapMode.Once;

        if (wanted.useIntro) introAnimation = new(animation, CrossConstants.AnimIntroClipName);
        if (introAnimation is { disabled: true }) return "No intro animation found.";
        if (!wanted.useBckg) return null;
        var clip = new PromoAnimationClip(animation, CrossConstants.AnimBackgroundClipName);
        if (clip.disabled) return FindBackgroundScripts(container, root);
        backgroundAnimation = clip;
        return null;
    }

    /// <summary>A background animation without a clip may consist of scripts. Returns what is missing, or null.</summary>
    private string? FindBackgroundScripts(Transform container, Transform root)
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
