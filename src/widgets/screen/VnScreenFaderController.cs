using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Starts fades of the <see cref="VnScreenFader"/>, for callers and for events on the bus. Parameters that the caller does not give stay as
/// they were in the previous fade.
/// </summary>
public sealed class VnScreenFaderController : GlobalSingletonBehaviour<VnScreenFaderController>
{
    private const string TemplatePath = "UI/VnScreenFader";

    /// <summary>Marks an object that was not in the scene file, but was made by this service.</summary>
    private const string Prefix = "_duzAuto_";

    [NotCopied] public FadingParams fadingParams = new();

    private SceneObject? faderObject;

    /// <summary>
    /// True if the screen was covered by <see cref="VornAppFadingMode.OutContinued"/>, and no later fade has uncovered it.
    /// </summary>
    public static bool IsCovered => IfRunning?.Fader is { IsCovering: true };

    private VnScreenFader? Fader => faderObject ? faderObject.GetComponent<VnScreenFader>() : null;

    public static void Run(FadingParams aFadingParams)
    {
        if (!Run()) return;
        instance.fadingParams = aFadingParams.ShallowCopy();
        instance.OnFading(aFadingParams.mode);
    }

    /// <summary>With a duration of 0, the fade takes as long as the previous fade.</summary>
    public static void Run(VornAppFadingMode mode, float duration)
    {
        if (!Run()) return;
        if (duration > 0) instance.fadingParams.duration = duration;
        instance.OnFading(mode);
    }

    /// <summary>
    /// Removes this service. The next fade creates a new service, which starts with the parameters of the app's settings and makes a fader
    /// of its own. If the screen is covered now, it stays covered until the scene changes.
    /// </summary>
    public static void Stop()
    {
        // The fader has set this flag if a fade is running.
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
