using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Makes its rectangle as high as the text needs, in every language and in every window.</summary>
public sealed class SetPreferedSizeForText : Script
{
    /// <summary>The text is measured again after this time, because its font may not be loaded at the start.</summary>
    private const float LateFontSeconds = 1;

    public RichTextBase? tmpText;

    /// <summary>The offset is added to the height.</summary>
    public float offset;

    public void UpdateSizeDelta()
    {
        // With an x of 0, the rectangle is exactly as wide as the distance between its anchors.
        if (tmpText && Transform is Rectangle rectTransform) rectTransform.SizeDelta = new(0, tmpText.PreferredHeight + offset);
    }

    protected override void OnEnable()
    {
        Localization.Settled += UpdateSizeDelta;
        // In a narrower window, the text may need more lines.
        Screen.Refitted += UpdateSizeDelta;
        UpdateSizeDelta();
        // Other components may still set the text or its size in this frame.
        StartRoutine(VnRoutineHelper.WaitEndOfFrameThenCallback(UpdateSizeDelta));
    }

    protected override void OnStart() => CallLater(UpdateSizeDelta, LateFontSeconds);

    protected override void OnDisable()
    {
        Localization.Settled -= UpdateSizeDelta;
        Screen.Refitted -= UpdateSizeDelta;
    }
}
