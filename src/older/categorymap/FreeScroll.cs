using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Moves its object, usually the camera of a wide map, against the finger. After the finger is lifted, the object glides on. An object that
/// is more than <see cref="borderOffset"/> beyond a border is pulled back, and so is any object beyond a border that does not glide.
/// </summary>
public sealed class Omnix_CustomMapScroll : Script
{
    /// <summary>How far the object may glide on after the finger is lifted.</summary>
    private const float GlideDistance = 200;

    /// <summary>Beyond a border, the object moves this many times less than the finger.</summary>
    private const float Resistance = 10;
    private const float SlowingTime = 0.1f;

    public float leftBorderX = float.MinValue, rightBorderX = float.MaxValue;

    /// <summary>An object that is beyond a border by no more than this still follows the finger, and glides on.</summary>
    public float borderOffset;
    public float sensitivity = 1.15f, inertionSpeed = 500, backForce = 0.1f;

    private bool isTapped;
    private float target, previousTapPosition, scrollOffset, speed;

    private float X { get => Transform.Position.x; set => Transform.Position = Transform.Position with { x = value }; }

    protected override void OnUpdate()
    {
        // A finger on an open view must not move the map behind it.
        var holdsMap = InputMT.GetMouseButton() && !AppState.instance.isShowUIView;
        if (holdsMap) Follow();
        else RunOn();
    }

    protected override void OnDisable() => isTapped = false;

    private bool Inside(float x) => x >= leftBorderX - borderOffset && x <= rightBorderX + borderOffset;

    private void Follow()
    {
        // The finger is followed in pixels, because a position in the world would move with the camera.
        var currentTapPosition = InputMT.mousePosition.x;
        if (!isTapped)
        {
            isTapped = true;
            target = X;
            previousTapPosition = currentTapPosition;
        }
        var unitsPerPixel = 2 * (Camera.Main?.Size ?? 0) / Screen.Height;
        scrollOffset = (currentTapPosition - previousTapPosition) * unitsPerPixel * sensitivity;
        previousTapPosition = currentTapPosition;
        target -= Inside(target) ? scrollOffset : scrollOffset / Resistance;
        X = target;
    }

    private void RunOn()
    {
        if (isTapped)
        {
            isTapped = false;
            target -= MathF.Sign(scrollOffset) * GlideDistance;
            speed = inertionSpeed;
        }
        if (speed > 0 && Inside(X))
        {
            // The rate starts at 0 in every frame on purpose.
            var slowingRate = 0f;
            speed = Mathf.SmoothDamp(speed, 0, ref slowingRate, SlowingTime, Time.Delta);
            X = Mathf.MoveTowards(X, target, speed * Time.Delta);
            return;
        }

        // An object between the borders can get here too. It stays where it is.
        if (X <= leftBorderX) PullBack(leftBorderX);
        else if (X >= rightBorderX) PullBack(rightBorderX);
    }

    private void PullBack(float border)
    {
        target = border;
        X = Mathf.Lerp(X, border, backForce);
    }
}

/// <summary>Sends its event when the owner has moved, so that the graph treats the press as a swipe.</summary>
public sealed class ZJ_CheckIconSwipe : MachineAction
{
    private const float SwipeDistance = 3;

    public string? MouseDragEvent;

    private Vector3 pos;
    private bool isCarriedAway;

    public override void Enter()
    {
        pos = Owner.Transform.Position;
        isCarriedAway = false;
        if (string.IsNullOrEmpty(MouseDragEvent)) Finish();
    }

    public override void Update()
    {
        if (isCarriedAway || Vector3.Distance(Owner.Transform.Position, pos) < SwipeDistance) return;
        isCarriedAway = true;
        Send(MouseDragEvent);
    }
}
