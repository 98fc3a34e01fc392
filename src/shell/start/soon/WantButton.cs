using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>A tap marks a category as wanted, and the next tap removes the mark. All buttons of a category share one stored mark.</summary>
public sealed class WantButton : UIButton
{
    public SceneObject? Check;
    public StartScreenCategory Type;

    /// <summary>Draws attention to the button until the category is wanted.</summary>
    public PeriodicalBounce? CloudPeriodicalBounce;

    private string key = "";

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
}
