using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace JollyDishes;

public interface ZX_IPollInteractiveSharedControl
{
    bool CanExecute { get; set; }
}

/// <summary>Acts at once when touched, without waiting for the end of its touch animation.</summary>
public abstract class PollButton : ButtonWidget
{
    /// <summary>A button that can't be used can't be selected with the keyboard either.</summary>
    public bool CanExecute
    {
        get => widgetSettings.canExecute;
        set
        {
            widgetSettings.canExecute = value;
            GetComponent<InputMTButton>()?.Selectable = value;
        }
    }

    protected override void DoAwake()
    {
        widgetSettings.asyncTouch = true;
        widgetSettings.asyncFrameRunTouch = 0;
    }
}

[AlsoNamed("PollPushButton")]
public sealed class ZX_ToolkitButton : PollButton, ZX_IPollInteractiveSharedControl
{
    public event Action<ZX_ToolkitButton>? OnTouched;

    protected override void DoTouch() => OnTouched.Raise(this);
}

[AlsoNamed("PollChoiceButton")]
public class ZX_ToolkitToggleButton : PollButton
{
    public Transform NormalSprite = null!, SelectedSprite = null!;

    /// <summary>Grows when the button is selected.</summary>
    public Transform? SelectedTweeningSprite;
    public float tweenInDuration = 0.1f, tweenOutDuration = 0.15f;

    private bool dontSwitchSelectionOnNextTouch;

    public event Action<ZX_ToolkitToggleButton, bool>? OnSelectedChanged;

    /// <summary>Setting this property only changes the value: the look stays, and <see cref="OnSelectedChanged"/> is not raised.</summary>
    public bool IsSelected { get; set; }

    /// <param name="blockNextSwitch">
    /// The next touch confirms the state: it raises <see cref="OnSelectedChanged"/> without changing anything. The poll uses this for the
    /// answer of last time.
    /// </param>
    public void SetIsSelected(bool selected, bool useTweening, bool blockNextSwitch = false)
    {
        var isChanged = selected != IsSelected;
        var wasBlocked = dontSwitchSelectionOnNextTouch;
        IsSelected = selected;
        dontSwitchSelectionOnNextTouch = blockNextSwitch;
        NormalSprite.SceneObject.SetActive(!selected);
        SelectedSprite.SceneObject.SetActive(selected);
        var scale = selected ? Vector3.One : new(0, 0, 1);
        var seconds = selected ? tweenInDuration : tweenOutDuration;
        if (SelectedTweeningSprite) SelectedTweeningSprite.Resize(scale, useTweening, seconds);
        if (isChanged || wasBlocked) OnSelectedChanged.Raise(this, selected);
    }

    protected override void DoTouch()
    {
        var selected = dontSwitchSelectionOnNextTouch ? IsSelected : !IsSelected;
        SetIsSelected(selected, useTweening: true);
    }
}

/// <summary>Shows its place among the selected buttons as a number.</summary>
[AlsoNamed("NumberedChoiceButton")]
public sealed class ZX_ToolkitToggleNumButton : ZX_ToolkitToggleButton
{
    public RichText NumberText = null!;

    public int Number
    {
        get;
        set
        {
            field = value;
            NumberText.Text = $"{value}";
        }
    }
}
