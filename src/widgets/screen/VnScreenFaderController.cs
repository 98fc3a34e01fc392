using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Runs the cover of the view buttons, also when the event bus asks for it. The last parameters hold for later runs.</summary>
public sealed class VnScreenFaderController : GlobalSingletonBehaviour<VnScreenFaderController>
{
    private const string TemplatePath = "UI/VnScreenFader", Prefix = "_duzAuto_";

    [NotCopied] public FadingParams fadingParams = new();

    private SceneObject? faderObject;

    // Run() without arguments only makes sure that this service exists.

    /// <summary>A run has covered the screen for good, and none has uncovered it.</summary>
    public static bool IsCovered => Run() && instance.Fader is { IsCovering: true };

    private VnScreenFader? Fader => faderObject ? faderObject.GetComponent<VnScreenFader>() : null;

    public static void Run(FadingParams aFadingParams)
    {
        if (!Run()) return;
        instance.fadingParams = aFadingParams.ShallowCopy();
        instance.OnFading(aFadingParams.mode);
    }

    /// <summary>A duration of 0 keeps the last one.</summary>
    public static void Run(VornAppFadingMode mode, float duration)
    {
        if (!Run()) return;
        if (duration > 0) instance.fadingParams.duration = duration;
        instance.OnFading(mode);
    }

    /// <summary>The next run begins with the build's own parameters. The cover stays as it is.</summary>
    public static void Stop()
    {
        AppState.instance.uiViewMode &= ~VornAppUIViewMode.FadingView;
        Release();
    }

    public void OnFading(VornAppFadingMode mode)
    {
        if (!faderObject && Assets.Load<SceneObject>(TemplatePath) is { } template)
        {
            faderObject = Clone(template);
            faderObject.Name = Prefix + template.Name;
        }
        fadingParams.mode = mode;
        Fader?.Fading(fadingParams);
    }

    protected override void DoAwake()
    {
        fadingParams = AppSettings.instance.effect.fading.ShallowCopy();
        Messenger.Subscribe<VornAppFadingMode>(AMEvents.uiRunScreenFading, OnFading);
    }

    protected override void DoDestroy() => Messenger.Unsubscribe<VornAppFadingMode>(AMEvents.uiRunScreenFading, OnFading);
}
