using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Parents;

/// <summary>On a map: opens the zone, behind the gate if its settings say so.</summary>
public sealed class QJ_ParentZoneButton : ViewButton
{
    public SceneObject ParentZone = null!;

    protected override VornAppUIViewMode ViewMode => CoversMap.Mode;

    protected override void DoTouch()
    {
        // Another view may have opened while the button wobbled.
        if (DoBreakTouch()) return;
        base.DoTouch();
        SetBit();
        Messenger.Dispatch(AMEvents.beforeCreateUIView, ViewMode);
        this.PassGate(Open, refused: Withdraw);

        void Open() => Clone(ParentZone, Camera.Main?.Transform);
        void Withdraw() => Messenger.Dispatch(AMEvents.closeUIView, ViewMode);
    }
}

/// <summary>Beside the zone's scroll view: a pull past either end shrinks the zone and then closes it, as Escape does.</summary>
[Needs(typeof(ScrollView))]
public sealed class QJ_ParentZoneFeatureClose : Script
{
    private const float Overhang = 1500, TapAfterDrag = 0.5f;

    public Transform ParentZone = null!;

    /// <summary>The backdrop, which must reach past the view while the zone is small.</summary>
    public Rectangle Fon = null!;
    public float ParenrZoneScaleDuration = 0.1f;
    public ButtonWidget? closeButton;

    private ScrollView view = null!;

    static QJ_ParentZoneFeatureClose() => Statics.OnReset(() => TimeEnd = -1);

    /// <summary>The time at which the last drag ended.</summary>
    public static float TimeEnd { get; private set; } = -1;

    /// <summary>The release that ends a drag is no tap.</summary>
    public static bool WasJustDragged => MathF.Abs(Time.Seconds - TimeEnd) <= TapAfterDrag;

    public void OnEndDrag() => TimeEnd = Time.Seconds;

    public void Drag(Vector2 positionValue)
    {
        if (!view.Enabled) return;
        // The wheel and the keys overshoot the ends too, and must not close the zone. One that a drag has shrunk still grows back.
        if (!view.IsDragging && ParentZone.LocalScale.x == 1) return;
        var y = positionValue.y;
        var scale = ScaleAt(y);
        var bottom = y > 1 ? -Overhang : 0;
        var top = y < 0 ? Overhang : 0;
        Fon.SetOffsets(new(0, bottom), new(0, top));
        ParentZone.LocalScale = new(scale, scale, ParentZone.LocalScale.z);
        // At either limit the zone has shrunk to about half its size.
        if (y is > 1.05f or < -0.065f) ExitAnimation();
    }

    public void ExitAnimation()
    {
        if (!view.Enabled) return;
        view.Enabled = false;
        Fon.SetOffsets(new(0, -Overhang), new(0, Overhang));
        var zone = ParentZone;
        var away = -Math.Max(2000, 1.5f * ((Rectangle)Transform).Size.x);
        zone.ScaleTo(new Vector3(0.5f, 0.5f, zone.LocalScale.z), ParenrZoneScaleDuration).With(Ease.Linear).Then(Leave);

        void Leave() => Transform.MoveLocalXTo(away, 0.5f).With(Ease.OutBounce).Then(() => Destroy(zone.SceneObject));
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

    /// <summary>The scale is 1 within the content and a hair below it, and less the further it is pulled past an end.</summary>
    private static float ScaleAt(float y)
    {
        if (y > 1) return 1 - 10 * (y - 1);
        return y < -0.0005f ? 1 + 7 * y : 1;
    }
}
