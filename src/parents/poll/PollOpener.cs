using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController;

namespace Kelvo.ToolKit.Parents;

/// <summary>Keeps the poll in front of the camera, and removes the poll when it is over.</summary>
public sealed class PollOpener : Script
{
    private const VornAppUIViewMode Mode = VornAppUIViewMode.HelpView;
    private const float Distance = 5;

    public ZX_PollController poll = null!;
    public bool fromGameStart;

    private OpenView? open;

    /// <summary>True once the poll has shown its first page.</summary>
    [NotCopied] public bool HasPage { get; private set; }

    protected override void OnStart()
    {
        Messenger.Dispatch(AMEvents.beforeCreateUIView, Mode);
        open = new(Mode);
        ZX_AnalyticsController.IfRunning?.Notify(
            fromGameStart ? ActionTypes.PollOpenedFromGameStart : ActionTypes.PollOpenedFromParentZone);
        poll.OnPageChanged += PageChanged;
        Screen.Refitted += Refit;
        Place();
    }

    protected override void OnUpdate()
    {
        if (open!.TakeBackKey()) poll.GoBack();
    }

    protected override void OnLateUpdate() => Place();

    protected override void OnDestroy()
    {
        Screen.Refitted -= Refit;
        open?.Dispose();
    }

    private void Refit()
    {
        Place();
        poll.Refit();
    }

    // In the first frame all pages of the poll lie over each other. So the poll waits behind the camera until it shows its first page.
    private void Place()
    {
        if (Camera.Main is not { } camera) return;
        var scale = VnCommonUtils.ScaleUnitToPoint(camera);
        Transform.Position = camera.Transform.Position + Vector3.Forward * (HasPage ? Distance : -Distance);
        Transform.LocalScale = new(scale, scale, 1);
    }

    private void PageChanged(int index)
    {
        HasPage = true;
        if (index >= 0 && index < poll.TotalPages) return;
        PlayerPrefs.Save();
        Destroy(SceneObject);
        Messenger.Dispatch(AMEvents.closeUIView, Mode);
    }
}
