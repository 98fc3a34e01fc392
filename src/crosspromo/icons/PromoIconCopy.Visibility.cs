using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

// Whether the icon can be seen: for the event "visible", and to animate it only then.
public sealed partial class PromoIconCopy
{
    private const string TimeKey = "icon.destroyTime.", StateKey = "icon.destroyState.";

    private readonly List<PromoObjectBounds> overlappingObjects = [];
    private PromoIconBounds? boundsForAnalytics, boundsForAnimation;

    /// <summary>The new state is what the last test said. It counts once it has lasted for a while.</summary>
    private bool isVisibleForAnalytics, newAnalyticsVisibState;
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

    /// <summary>Covers are judged one at a time; their areas are not added up. One square unit is left for rounding.</summary>
    public bool TestBoundsVisibility(PromoIconBounds bounds, bool currentState)
    {
        bounds.Refresh(false);
        var limits = bounds.GetAreaForNewState(toVisible: !currentState);
        if (!CameraBounds.Contains(bounds, out var inView) || inView < limits.minVisibleArea - 1) return false;
        foreach (var cover in overlappingObjects)
        {
            cover.Refresh(false);
            if (cover.Overlaps(bounds, out var covered) && covered >= limits.maxOverlappedArea - 1) return false;
        }
        return true;
    }

    protected override void OnEnable()
    {
        if (boundsForAnalytics != null && disabledTime is { } since)
            SetAnalyticsVisibOnStartOrEnable(isVisibleForAnalytics, Time.Real - since);
        // Hiding has stopped every animation. Where animations follow visibility, a dynamic icon starts again when it is seen; a static
        // one is never tested and starts now.
        var plays = PromoIconOriginal.AnimatesByVisibility ? movementType == IconMovementType.Static : isVisibleForAnimation;
        if (plays) SetAnimationState(true);
    }

    protected override void OnLateUpdate()
    {
        if (!TestsVisibility) return;
        CameraBounds.Refresh(false);
        if (boundsForAnalytics != null) TestForAnalytics(boundsForAnalytics);
        if (boundsForAnimation != null) TestForAnimation(boundsForAnimation);
        DrawBounds(CrossManager.LogSettings.analytics, CrossManager.LogSettings.animation);
    }

    protected override void OnDisable()
    {
        disabledTime = Time.Real;
        analyticsWait = null;
        if (PromoIconOriginal.AnimatesByVisibility && isVisibleForAnimation) SetAnimationState(false);
    }

    /// <summary>The next copy goes on from here, so that reloading a scene does not count the icon twice.</summary>
    protected override void OnDestroy()
    {
        if (boundsForAnalytics == null) return;
        CPLocalPrefs.SetCurrentTimeOffset(CPLocalPrefs.CreateKey(TimeKey + KeySuffix));
        CPLocalPrefs.SetBool(CPLocalPrefs.CreateKey(StateKey + KeySuffix), isVisibleForAnalytics);
        CPLocalPrefs.TriggerSaveToFile();
    }

    private void BeginAnalytics(PromoIconBounds master)
    {
        boundsForAnalytics = Own(master);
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
        isVisibleForAnalytics = savedStateIsVisible && timeDifference < CPIconRemoteSettings.visibilityMinTime;
        // A static icon is never tested and counts as seen; the next test of a dynamic one sees for itself.
        if (!isVisibleForAnalytics) ChangeAnalyticsVisibStateAsync(true);
    }

    private void ChangeAnalyticsVisibStateAsync(bool isVisible)
    {
        newAnalyticsVisibState = isVisible;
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

    private PromoIconBounds Own(PromoIconBounds master)
    {
        var own = new PromoIconBounds(master, SceneObject);
        own.SetCamera(RenderCamera);
        return own;
    }

    private void AddCover(PromoObjectBounds cover, Camera? camera)
    {
        cover.SetCamera(camera);
        if (TestsVisibility) overlappingObjects.Add(cover);
    }

    private void DrawBounds(AppSettings.PromoSettings.PromoUsageAnalyticsLog seen,
        AppSettings.PromoSettings.PromoUsageAnalyticsLog animated)
    {
        var drawsSeen = seen.drawIconBoundingBox || CPIconRemoteSettings.enableTestDrawBounds;
        if (drawsSeen)
        {
            var color = isVisibleForAnalytics ? seen.iconIsVisibleColor : seen.iconIsHiddenColor;
            if (analyticsWait != null) color = seen.iconIsChangingStateColor;
            boundsForAnalytics?.DrawBoundingBox(color);
        }
        if (animated.drawIconBoundingBox)
            boundsForAnimation?.DrawBoundingBox(isVisibleForAnimation ? animated.iconIsVisibleColor : animated.iconIsHiddenColor);
        if (drawsSeen) DrawOtherObjectsBounds(seen.cameraColor, seen.iconOverlappingObjectsColor);
        else if (animated.drawIconBoundingBox) DrawOtherObjectsBounds(animated.cameraColor, animated.iconOverlappingObjectsColor);
    }

    private void DrawOtherObjectsBounds(Color cameraColor, Color overlappingObjectsColor)
    {
        CameraBounds.DrawBoundingBox(cameraColor);
        foreach (var cover in overlappingObjects) cover.DrawBoundingBox(overlappingObjectsColor);
    }
}
