using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Switches a setting on and off. The setting can change elsewhere while the panel is closed, so it is read again at each opening.
/// </summary>
public abstract class SettingSlider : Slider
{
    protected abstract bool Setting { get; set; }

    protected override void DoStart() => ShowState(Setting);

    protected override void DoShow()
    {
        base.DoShow();
        ShowState(Setting);
    }

    protected override void OnSwitch(bool on)
    {
        base.OnSwitch(on);
        Setting = on;
    }
}

public sealed class SettingsMusicSlider : SettingSlider
{
    protected override bool Setting
    {
        get => SettingsManager.Instance!.IsSettingsMusicEnabled();
        set => SettingsManager.Instance!.OnSettingsMusicButtonPressed(value);
    }
}

public sealed class SettingsHintsSlider : SettingSlider
{
    public SceneObject hintsOn = null!, hintsOff = null!;

    protected override bool Setting
    {
        get => SettingsManager.Instance!.IsSettingsHintsEnabled();
        set => SettingsManager.Instance!.OnSettingsHintsButtonPressed(value);
    }

    protected override void PlaySwitchAnimation(bool on)
    {
        base.PlaySwitchAnimation(on);
        hintsOn.SetActive(on);
        hintsOff.SetActive(!on);
    }
}

/// <summary>Shows and hides the language tab.</summary>
public sealed class SettingsLanguageTabButton : Slider
{
    public SettingsManager settingsManager = null!;
    public SceneObject arrow = null!;

    // The base method would deactivate this object. Instead, only the language tab folds back.
    protected override void DoHide() => IsSwitchedOn = false;
    protected override void PlayTouchSound() => PlayEffect("Slide");
    protected override void PlaySwitchAnimation(bool on) => arrow.Transform.TurnLocalTo(new Vector3(0, 0, on ? 180 : 0), Seconds);

    protected override void OnSwitch(bool on)
    {
        base.OnSwitch(on);
        if (on) settingsManager.ShowLanguageTab();
        else settingsManager.HideLanguageTab();
    }
}

public sealed class LanguageSelector : Slider
{
    private static readonly Color chosen = new(1, 235 / 255f, 4 / 255f, 1);

    public VornAppUILang language;

    public void InitializeLanguageFromName() => language = Enum.Parse<VornAppUILang>(Name);

    protected override void OnTouch()
    {
        if (!IsSwitchedOn) SwitchState();
    }

    // A selector has no knob that could move, so the base method is not called.
    protected override void OnSwitch(bool on)
    {
        foreach (var text in GetComponentsInChildren<RichTextBase>()) text.Color = on ? chosen : Color.White;
        if (on) GetComponentInParents<LanguageSelectionForm>()?.SetLanguage(this, language);
    }
}

/// <summary>The list of languages. When one selector is switched on, all others are switched off.</summary>
public sealed class LanguageSelectionForm : UIElement
{
    public void SetLanguage(LanguageSelector caller, VornAppUILang language)
    {
        foreach (var selector in GetComponentsInChildren<LanguageSelector>())
            if (selector != caller) selector.IsSwitchedOn = false;
        SettingsManager.Instance!.OnLanguageSelected(language);
    }

    protected override void DoStart() => MarkCurrent();

    protected override void DoShow()
    {
        base.DoShow();
        MarkCurrent();
    }

    private void MarkCurrent()
    {
        var current = SettingsManager.Instance!.GetCurrentLanguage();
        foreach (var selector in GetComponentsInChildren<LanguageSelector>())
        {
            var isCurrent = selector.language == current;
            if (selector.IsSwitchedOn != isCurrent) selector.IsSwitchedOn = isCurrent;
        }
    }
}
