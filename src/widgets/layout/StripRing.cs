using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Closes the strip beside it to a ring: its children stand one pitch apart and come round again on the other side.
/// A tap on the one in front reaches that one's state machine.
/// </summary>
public sealed class StripRing : Script
{
    private const string TapEvent = "TAP";

    /// <summary>One child for each item, in the same order.</summary>
    public Transform? dots;

    /// <summary>Stands on the dot of the item in front.</summary>
    public Transform? marker;

    /// <summary>Size of the items beside the one in front.</summary>
    public float scaleAside = 0.85f;

    private HScrollProxyWidget? strip;

    /// <summary>The place of the item in front among the children.</summary>
    public int Front => strip && Count > 0 ? (-strip.CurrentItem % Count + Count) % Count : 0;

    private int Count => Transform.ChildCount;

    protected override void OnWake() => strip = GetComponent<HScrollProxyWidget>();
    protected override void OnEnable() => Messenger.Subscribe<int, int>(AMEvents.uiSPTapActiveItem, OnTap);
    protected override void OnDisable() => Messenger.Unsubscribe<int, int>(AMEvents.uiSPTapActiveItem, OnTap);

    protected override void OnLateUpdate()
    {
        if (!strip || strip.ItemPitch <= 0) return;
        var shown = -Transform.LocalPosition.x / strip.ItemPitch;
        for (var i = 0; i < Count; i++)
        {
            var away = i - shown;
            away -= Count * MathF.Round(away / Count);
            var item = Transform.GetChild(i);
            item.SetLocalX((shown + away) * strip.ItemPitch);
            item.LocalScale = Vector3.One * Mathf.Lerp(1, scaleAside, MathF.Abs(away));
        }
        if (marker && dots && Front < dots.ChildCount) marker.SetWorldXY(dots.GetChild(Front).Position);
    }

    private void OnTap(int item, int zone)
    {
        if (Count > 0) StateMachine.Send(Transform.GetChild(Front).SceneObject, TapEvent);
    }
}
