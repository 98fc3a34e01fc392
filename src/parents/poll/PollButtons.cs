using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace JollyDishes;

public interface ZX_IPollInteractiveSharedControl
{
    bool CanExecute { get; set; }
}

/// <summary>Acts in the frame of the touch, while it wobbles. The keys pass over it while it cannot be used.</summary>
public abstract class PollButton : ButtonWidget
{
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

public sealed class ZX_ToolkitButton : PollButton, ZX_IPollInteractiveSharedControl
{
    public event Action<ZX_ToolkitButton>? OnTouched;

    protected override void DoTouch() => OnTouched.Raise(this);
}

public class ZX_ToolkitToggleButton : PollButton
{
    public Transform NormalSprite = null!, SelectedSprite = null!;

    /// <summary>Grows in with the selection.</summary>
    public Transform? SelectedTweeningSprite;
    public float tweenInDuration = 0.1f, tweenOutDuration = 0.15f;

    private bool dontSwitchSelectionOnNextTouch;

    public event Action<ZX_ToolkitToggleButton, bool>? OnSelectedChanged;

    /// <summary>Setting it neither changes the look nor tells anybody.</summary>
    public bool IsSelected { get; set; }

    /// <summary>With <paramref name="blockNextSwitch"/> the next touch doesn't switch the state, but tells it once more.</summary>
    public void SetIsSelected(bool selected, bool useTweening, bool blockNextSwitch = false)
    {
        var notify = selected != IsSelected || dontSwitchSelectionOnNextTouch;
        IsSelected = selected;
        dontSwitchSelectionOnNextTouch = blockNextSwitch;
        NormalSprite.SceneObject.SetActive(!selected);
        SelectedSprite.SceneObject.SetActive(selected);
        var scale = selected ? Vector3.One : new(0, 0, 1);
        var seconds = selected ? tweenInDuration : tweenOutDuration;
        if (SelectedTweeningSprite) SelectedTweeningSprite.Resize(scale, useTweening, seconds);
        if (notify) OnSelectedChanged.Raise(this, selected);
    }

    protected override void DoTouch()
    {
        var selected = dontSwitchSelectionOnNextTouch ? IsSelected : !IsSelected;
        SetIsSelected(selected, useTweening: true);
    }
}

/// <summary>Shows its place among the selected ones.</summary>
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
