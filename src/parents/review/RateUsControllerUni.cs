using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The root of the review view. Its rate button reports the outcome.</summary>
public sealed class RateUsControllerUni() : GrownUpMenu(VornAppUIViewMode.ReviewView, AMEvents.raClose)
{
    private const float KoreanLineSpacing = -8.5f;

    /// <summary>Finish removes the view. The grown-up has given no answer, so there is nothing to report.</summary>
    public override void Close() => Finish(report: () => { });

    protected override void OnWake()
    {
        base.OnWake();
        Messenger.Dispatch(AMEvents.beforeCreateUIView, VornAppUIViewMode.ReviewView);
        AnalyticsService.TrackEvent(ReviewSettingManager.CreateStringAnalyticsKey("request"), "action", "open");
    }

    protected override void DoStart()
    {
        if (AppState.instance.currentLang == VornAppUILang.ko)
            SceneObject.FindChild("titleBanner")?.GetComponent<RichTextBase>()?.LineSpacing = KoreanLineSpacing;
    }

    protected override void DoDestroy() => Messenger.Dispatch(AMEvents.closeUIView, VornAppUIViewMode.ReviewView);
}
