using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Parents;

/// <summary>The button on a map that opens the parents' zone.</summary>
[AlsoNamed("ParentsZoneButton")]
public sealed class QJ_ParentZoneButton : ViewButton
{
    public SceneObject ParentZone = null!;

    protected override VornAppUIViewMode ViewMode => CoversMap.Mode;

    protected override void DoTouch()
    {
        // Another view may have opened during the touch animation of this button.
        if (DoBreakTouch()) return;
        base.DoTouch();
        // The component marks the view as open until the zone is gone, whichever template a map uses.
        Clone(ParentZone, Camera.Main?.Transform).GetOrAddComponent<CoversMap>();
    }
}

/// <summary>
/// Closes the zone when its scroll view is pulled far past one of the ends, or on Escape. The pull also shrinks the zone.
/// </summary>
[AlsoNamed("PullToClose")]
[Needs(typeof(ScrollView))]
public sealed class QJ_ParentZoneFeatureClose : Script
{
    private const float Overhang = 1500, TapAfterDrag = 0.5f, SmallestScale = 0.5f;

    /// <summary>
    /// A pull past the lower end that is shorter than this does not shrink the zone. As in older builds, the upper end has no such limit.
    /// </summary>
    private const float LeastPullAtEnd = 0.0005f;

    public Transform ParentZone = null!;

    /// <summary>The backdrop, which must reach past the view while the zone is small.</summary>
    public Rectangle Fon = null!;
    public float ParenrZoneScaleDuration = 0.1f;
    public ButtonWidget? closeButton;

    private ScrollView view = null!;

    static QJ_ParentZoneFeatureClose() => Statics.OnReset(() => TimeEnd = -1);

    /// <summary>The time at which the last drag ended.</summary>
    public static float TimeEnd { get; private set; } = -1;

    /// <summary>Buttons ignore a touch while this is true, because the release at the end of a drag is not a tap.</summary>
    public static bool WasJustDragged => Time.Seconds - TimeEnd <= TapAfterDrag;

    public void OnEndDrag() => TimeEnd = Time.Seconds;

    public void Drag(Vector2 positionValue)
    {
        if (!view.Enabled) return;
        // The wheel and the keys can also scroll past the ends, but only a drag may begin to shrink the zone.
        var hasFullSize = ParentZone.LocalScale.x == 1;
        if (hasFullSize && !view.IsDragging) return;
        // At the top of the content y is 1, and at the bottom y is 0.
        var y = positionValue.y;
        var scale = MathF.Max(SmallestScale, ScaleAt(y));
        // Past the top, the backdrop reaches further at the bottom, and the other way round, for old scenes.
        var bottom = y > 1 ? -Overhang : 0;
        var top = y < 0 ? Overhang : 0;
        Fon.SetOffsets(new(0, bottom), new(0, top));
        ParentZone.LocalScale = new(scale, scale, ParentZone.LocalScale.z);
        if (y is > 1.05f or < -0.065f) ExitAnimation();
    }

    public void ExitAnimation()
    {
        if (!view.Enabled) return;
        view.Enabled = false;
        // A button that was just touched must not act any more, or the poll could open while the zone leaves.
        foreach (var button in ParentZone.GetComponentsInChildren<ButtonWidget>()) button.Enabled = false;
        Fon.SetOffsets(new(0, -Overhang), new(0, Overhang));
        var zone = ParentZone;
        var outOfSightX = -Math.Max(2000, 1.5f * ((Rectangle)Transform).Size.x);
        var small = new Vector3(SmallestScale, SmallestScale, zone.LocalScale.z);
        zone.ScaleTo(small, ParenrZoneScaleDuration).With(Ease.Linear).Then(SlideAway);

        // The scroll view slides to the left.
        void SlideAway() => Transform.MoveLocalXTo(outOfSightX, 0.5f).With(Ease.OutBounce).Then(() => Destroy(zone.SceneObject));
    }

    protected override void OnWake()
    {
        view = GetComponent<ScrollView>()!;
        TimeEnd = -1;
        view.ValueChanged.Add(Drag);
        view.EndDrag.Add(OnEndDrag);
        closeButton?.Touched += _ => ExitAnimation();
    }

    protected override void OnUpdate()
    {
        if (Input.KeyPressed(Keys.Escape)) ExitAnimation();
    }

    protected override void OnDestroy() => TimeEnd = -1;

    /// <summary>
    /// Returns 1 inside the content. The further the view is pulled past an end, the smaller the zone. The factors 10 and 7 shrink it to
    /// about half its size at the two limits in <see cref="Drag"/>.
    /// </summary>
    private static float ScaleAt(float y)
    {
        if (y > 1) return 1 - 10 * (y - 1);
        return y < -LeastPullAtEnd ? 1 + 7 * y : 1;
    }
}
