using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>A tap marks a category as wanted, and the next tap removes the mark. All buttons of a category share one stored mark.</summary>
public sealed class WantButton : UIButton
{
    public SceneObject? Check;
    public StartScreenCategory Type;

    /// <summary>Draws attention to the button until the category is wanted.</summary>
    public PeriodicalBounce? CloudPeriodicalBounce;

    private string key = "";
    private Vector2 pressedAt;

    public event EventHandler<WantAppEventArgs>? OnWanted;

    public bool Wanted
    {
        get => Settings.GetInt(key).ToBool();
        set
        {
            if (value == Wanted) return;
            Settings.SetInt(key, value.ToInt());
            OnWanted.Raise(this, new(Type, value ? ComingSoonAction.Subscribe : ComingSoonAction.UnSubscribe));
        }
    }

    // A card moves with the finger, so a swipe can begin and end on its button. Such a swipe must not mark the category.
    protected override bool WasSwiped => ClickableSwiperButton.IsSwipe(pressedAt);

    protected override void OnClick()
    {
        Wanted = !Wanted;
        UpdateButton();
    }

    public void UpdateButton()
    {
        SetTick();
        SetPeriodicalBounceState(!Wanted);
    }

    public void SetTick() => Check?.SetActive(Wanted);

    public void SetPeriodicalBounceState(bool bounces)
    {
        if (CloudPeriodicalBounce) CloudPeriodicalBounce.Enabled = bounces;
    }

    protected override void OnWake() => key = $"WantButton_Wanted_{Type}";
    protected override void OnStart() => UpdateButton();

    private void OnMouseDownMT() => pressedAt = InputMT.mousePosition;
}
