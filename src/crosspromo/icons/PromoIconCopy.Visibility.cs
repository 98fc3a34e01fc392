using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

// Tests whether the icon can be seen. The analytics event "visible" depends on this test, and in some maps also the icon's animation.
public sealed partial class PromoIconCopy
{
    private const string TimeKey = "icon.destroyTime.", StateKey = "icon.destroyState.";

    private readonly List<PromoObjectBounds> overlappingObjects = [];
    private PromoIconBounds? boundsForAnalytics, boundsForAnimation;

    /// <summary>The result of the latest test. After a while without change, it is copied to <see cref="isVisibleForAnalytics"/>.</summary>
    private bool newAnalyticsVisibState;
    private bool isVisibleForAnalytics;

    /// <summary>True if the animation should play. An animation that does not depend on visibility should always play.</summary>
    private bool isVisibleForAnimation;
    private Routine? analyticsWait;
    private double? disabledTime;
    private Camera? renderCamera;
    private PromoCameraBounds? cameraBounds;

    private bool TestsVisibility => movementType == IconMovementType.Dynamic
        && (CPIconRemoteSettings.enableVisibilityAnalytics || PromoIconOriginal.AnimatesByVisibility);

    private Camera? RenderCamera => renderCamera ??= Camera.Main;
    private PromoCameraBounds CameraBounds => cameraBounds ??= new(RenderCamera);
    private string KeySuffix => $"{appTag}_{original!.language}";

    /// <summary>Null means the main camera. Margins that were set before are lost.</summary>
    public void SetCamera(Camera? camera)
    {
        renderCamera = camera;
        cameraBounds = null;
        boundsForAnalytics?.SetCamera(RenderCamera);
        boundsForAnimation?.SetCamera(RenderCamera);
    }

    public void SetCameraMargins(float left, float right, float bottom, float top, float zMin, float zMax)
    {
        if (TestsVisibility) CameraBounds.SetMargins(left, right, bottom, top, zMin, zMax);
    }

    public void AddStaticOverlappingArea(Bounds bounds, Camera? targetCamera = null) => AddCover(new(bounds), targetCamera);

    public void AddStaticOverlappingObject(SceneObject? cover, bool includeChildren, Camera? targetCamera = null) =>
        AddCover(new(cover, isStatic: true, includeChildren), targetCamera);

    public void AddDynamicOverlappingBounds(Bounds bounds, SceneObject? cover, Camera? targetCamera = null) =>
        AddCover(new(bounds, cover), targetCamera);

    public void AddDynamicOverlappingObject(SceneObject? cover, bool includeChildren, Camera? targetCamera = null) =>
        AddCover(new(cover, isStatic: false, includeChildren), targetCamera);

    /// <summary>
    /// Several objects may cover the icon, but the areas that they cover are not added up. The icon counts as hidden only when a single
    /// object covers too much. Both limits are lowered by one square unit, because of rounding errors.
    /// </summary>
    public bool TestBoundsVisibility(PromoIconBounds bounds, bool currentState)
    {
        bounds.Refresh(forceRefresh: false);
        // There are limits for a hidden icon that becomes visible, and others for a visible icon that becomes hidden.
        var limits = bounds.GetAreaForNewState(toVisible: !currentState);
        if (!CameraBounds.Contains(bounds, out var inView) || inView < limits.minVisibleArea - 1) return false;
        foreach (var cover in overlappingObjects)
        {
            cover.Refresh(forceRefresh: false);
            if (cover.Overlaps(bounds, out var covered) && covered >= limits.maxOverlappedArea - 1) return false;
        }
        return true;
    }

    protected override void OnEnable()
    {
        if (boundsForAnalytics != null && disabledTime is { } since)
            SetAnalyticsVisibOnStartOrEnable(isVisibleForAnalytics, Time.Real - since);
        // The engine stops the routines of a hidden icon, so the animation has to start here.
        if (isVisibleForAnimation) animationController?.ResumeAnimationSequence();
    }

    protected override void OnLateUpdate()
    {
        // An icon that is static or has no bounds is never tested, so its animation always plays.
        var isTested = movementType == IconMovementType.Dynamic && boundsForAnimation != null;
        if (!isTested && !isVisibleForAnimation) SetAnimationState(true);
        if (!TestsVisibility) return;
        // An icon that was kept when another scene was loaded is now seen by the camera of that scene.
        if (!renderCamera) SetCamera(null);
        CameraBounds.Refresh(forceRefresh: false);
        if (boundsForAnalytics != null) TestForAnalytics(boundsForAnalytics);
        if (boundsForAnimation != null) TestForAnimation(boundsForAnimation);
        DrawBounds(CrossManager.LogSettings.analytics, CrossManager.LogSettings.animation);
    }

    protected override void OnDisable()
    {
        disabledTime = Time.Real;
        // The engine stops the routines of a hidden icon, so nothing waits any more.
        analyticsWait = null;
        if (PromoIconOriginal.AnimatesByVisibility && isVisibleForAnimation) SetAnimationState(false);
    }

    /// <summary>Stores the state for the next copy of this icon, so that the icon is not counted twice when a scene is reloaded.</summary>
    protected override void OnDestroy()
    {
        if (boundsForAnalytics == null) return;
        CPLocalPrefs.SetCurrentTimeOffset(CPLocalPrefs.CreateKey(TimeKey + KeySuffix));
        CPLocalPrefs.SetBool(CPLocalPrefs.CreateKey(StateKey + KeySuffix), isVisibleForAnalytics);
        CPLocalPrefs.TriggerSaveToFile();
    }

    private void BeginAnalytics(PromoIconBounds master)
    {
        boundsForAnalytics = CopyBounds(master);
        var destroyed = CPLocalPrefs.GetTimeOffset(CPLocalPrefs.CreateKey(TimeKey + KeySuffix), DateTimeOffset.UnixEpoch);
        var wasVisible = CPLocalPrefs.GetBool(CPLocalPrefs.CreateKey(StateKey + KeySuffix));
        SetAnalyticsVisibOnStartOrEnable(wasVisible, (Time.UtcNow - destroyed).TotalSeconds);
        DeleteStored(KeySuffix);
        // Older builds stored both values without the language.
        DeleteStored(appTag);
        CPLocalPrefs.TriggerSaveToFile();
    }

    private static void DeleteStored(string suffix)
    {
        CPLocalPrefs.DeleteKey(CPLocalPrefs.CreateKey(TimeKey + suffix));
        CPLocalPrefs.DeleteKey(CPLocalPrefs.CreateKey(StateKey + suffix));
    }

    private void TestForAnalytics(PromoIconBounds bounds)
    {
        var isVisible = TestBoundsVisibility(bounds, newAnalyticsVisibState);
        if (isVisible != newAnalyticsVisibState) ChangeAnalyticsVisibStateAsync(isVisible);
    }

    private void TestForAnimation(PromoIconBounds bounds)
    {
        var isVisible = TestBoundsVisibility(bounds, isVisibleForAnimation);
        if (isVisible != isVisibleForAnimation) SetAnimationState(isVisible);
    }

    private void SetAnalyticsVisibOnStartOrEnable(bool savedStateIsVisible, double timeDifference)
    {
        // A visible icon that was gone only for a moment still counts as visible, as if it had never been gone.
        var wasGoneBriefly = timeDifference < CPIconRemoteSettings.visibilityMinTime;
        isVisibleForAnalytics = savedStateIsVisible && wasGoneBriefly;
        // An icon that appears is taken for visible until the next test. Static icons are never tested.
        newAnalyticsVisibState = true;
        // If the icon is still visible after the wait, the event "visible" is sent.
        if (!isVisibleForAnalytics) RestartAnalyticsWait();
    }

    private void ChangeAnalyticsVisibStateAsync(bool isVisible)
    {
        newAnalyticsVisibState = isVisible;
        RestartAnalyticsWait();
    }

    private void RestartAnalyticsWait()
    {
        StopRoutine(analyticsWait);
        analyticsWait = StartRoutine(WaitToChangeAnalyticsVisibState());
    }

    private IEnumerator WaitToChangeAnalyticsVisibState()
    {
        yield return Wait.Seconds(CPIconRemoteSettings.visibilityMinTime);
        if (newAnalyticsVisibState && !isVisibleForAnalytics) SendVisibilityAnalytics();
        isVisibleForAnalytics = newAnalyticsVisibState;
        analyticsWait = null;
    }

    private void SetAnimationState(bool newState)
    {
        isVisibleForAnimation = newState;
        if (newState) animationController?.PlayAnimationSequence();
        else animationController?.StopAnimationSequence();
    }

    private PromoIconBounds CopyBounds(PromoIconBounds master)
    {
        var copy = new PromoIconBounds(master, SceneObject);
        copy.SetCamera(RenderCamera);
        return copy;
    }

    private void AddCover(PromoObjectBounds cover, Camera? camera)
    {
        cover.SetCamera(camera);
        if (TestsVisibility) overlappingObjects.Add(cover);
    }

    private void DrawBounds(AppSettings.PromoSettings.PromoUsageAnalyticsLog analyticsLog,
        AppSettings.PromoSettings.PromoUsageAnalyticsLog animationLog)
    {
        var drawsForAnalytics = analyticsLog.drawIconBoundingBox || CPIconRemoteSettings.enableTestDrawBounds;
        if (drawsForAnalytics)
        {
            var color = isVisibleForAnalytics ? analyticsLog.iconIsVisibleColor : analyticsLog.iconIsHiddenColor;
            if (analyticsWait != null) color = analyticsLog.iconIsChangingStateColor;
            boundsForAnalytics?.DrawBoundingBox(color);
        }
        if (animationLog.drawIconBoundingBox)
            boundsForAnimation?.DrawBoundingBox(isVisibleForAnimation ? animationLog.iconIsVisibleColor : animationLog.iconIsHiddenColor);
        if (drawsForAnalytics) DrawOtherObjectsBounds(analyticsLog.cameraColor, analyticsLog.iconOverlappingObjectsColor);
        else if (animationLog.drawIconBoundingBox)
            DrawOtherObjectsBounds(animationLog.cameraColor, animationLog.iconOverlappingObjectsColor);
    }

    private void DrawOtherObjectsBounds(Color cameraColor, Color overlappingObjectsColor)
    {
        CameraBounds.DrawBoundingBox(cameraColor);
        foreach (var cover in overlappingObjects) cover.DrawBoundingBox(overlappingObjectsColor);
    }
}
