using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Shell;

// How a finger moves the strip.
public sealed partial class HorizontalObjectsSwiper
{
    private void FollowFinger()
    {
        var held = InputMT.GetMouseButton(0);
        var released = InputMT.GetMouseButtonUp(0);
        // Finding the zone costs a ray, which is saved while no finger is on the screen.
        var hasFinger = isTouched || held || released;
        var inZone = hasFinger && !ignoresFinger && IsInZone();
        if (!held) ignoresFinger = false;
        if (inZone) TakeTouch(held);
        var before = CurrentPosition;
        CurrentPosition = Mathf.Lerp(before, targetPosition, speed * Time.Delta);
        var wasLifted = inZone && released;
        var hasLeftZone = isTouched && !inZone;
        if (wasLifted || hasLeftZone) EndSwipe(moved: CurrentPosition - before);
    }

    private void TakeTouch(bool held)
    {
        // A finger can also be put down elsewhere and then slide into the zone.
        var begins = InputMT.GetMouseButtonDown(0) || held && !isTouched;
        if (begins) BeginSwipe();
        else if (held) Drag();
    }

    private void BeginSwipe()
    {
        isTouched = true;
        speed = SwipingSpeed;
        previousTouchPosition = FingerX;
        targetPosition = CurrentPosition;
    }

    private void Drag()
    {
        autoScrollTimer = 0;
        var x = FingerX;
        targetPosition += (x - previousTouchPosition) / UnitInWorld * TouchDistanceScale;
        previousTouchPosition = x;
        // A finger cannot pull the strip beyond its ends.
        KeepWithinPages();
    }

    /// <summary>
    /// Lets the strip slide on to a whole page. The farther the strip has <paramref name="moved"/> in the last frame, the farther it
    /// slides. If the target lies beyond the ends of the strip, OnUpdate corrects it in the next frame.
    /// </summary>
    private void EndSwipe(float moved)
    {
        isTouched = false;
        speed = AfterSwipeSpeed;
        targetPosition += ScrollSettings.WayAfterSwipe(moved);
        if (LevelWidth > 0) targetPosition = LevelWidth * MathF.Round(targetPosition / LevelWidth, MidpointRounding.AwayFromZero);
    }

    private float FingerX => Eye!.ScreenToWorld(InputMT.mousePosition with { z = 0 }).x;

    private bool IsInZone() =>
        Eye && Physics.Raycast3D(Eye.ScreenRay(InputMT.mousePosition), out var hit) && hit.SceneObject.Name == TouchableAreaName;
}
