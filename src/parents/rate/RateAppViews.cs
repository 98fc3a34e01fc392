using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

public abstract class RateAppUIView() : GrownUpMenu(VornAppUIViewMode.ReviewView, AMEvents.raClose), IRateAppUI
{
    /// <summary>This view never raises the event itself. <see cref="RateMenuPauseListener"/> calls the subscribers.</summary>
    public event Action<bool>? Paused;
    public event EventHandler<RateButtonEventArgs>? Closed, Rated;

    public void Rate() => Finish(() =>
    {
        Messenger.Dispatch(AMEvents.raSuccess);
        Rated?.Invoke(this, new() { Rated = true, MenuType = menuType });
    });

    public void Rejected() => Finish(() => Rated?.Invoke(this, new() { Rated = false, MenuType = menuType }));
    public void RateWithStar(int star) => Finish(() => Rated?.Invoke(this, new() { Stars = star, MenuType = menuType }));
    public override void Close() => Finish(() => Closed?.Invoke(this, new() { Closed = true, MenuType = menuType }));

    /// <summary>Hides the buttons of the scene. They come back when the whole rating flow ends.</summary>
    protected override void OnWake()
    {
        base.OnWake();
        Messenger.Dispatch(AMEvents.beforeCreateUIView, VornAppUIViewMode.ReviewView);
    }

    protected override void OnStart()
    {
        // RateAppMenu subscribes to Paused before this view starts.
        RateMenuPauseListener.Replace(subscribers: Paused);
        base.OnStart();
    }
}

/// <summary>Asks for yes or no.</summary>
public sealed class RateAppStandardUIView : RateAppUIView
{
    public ButtonWidget? rateButton, rejectButton;

    protected override void DoStart()
    {
        Connect(rateButton, Rate);
        Connect(rejectButton, Rejected);
    }
}

/// <summary>A row of stars, with a mark under the chosen one.</summary>
public abstract class RateAppStarsUIView : RateAppUIView
{
    public List<ButtonStarModel> rateButtons = [];

    /// <summary>The places for the mark, one for each star.</summary>
    public List<ButtonStarModel> markButtons = [];

    /// <summary>The mark.</summary>
    public SceneObject checkButton = null!;

    protected override void DoStart()
    {
        foreach (var star in rateButtons) Connect(star.Button, () => Choose(star.StarNumber));
    }

    protected virtual void Choose(int star) => MoveCheckStarButton(star);

    private void MoveCheckStarButton(int star)
    {
        checkButton.SetActive(true);
        var place = markButtons.First(mark => mark.StarNumber == star).Button.Transform;
        checkButton.Transform.Position = checkButton.Transform.Position with { x = place.Position.x };
    }

    public sealed class ButtonStarModel
    {
        public ButtonWidget Button = null!;
        public int StarNumber;
    }
}

public sealed class RateAppStarsWithOkButtonUIView : RateAppStarsUIView
{
    public const int DefaultStar = 5;

    public ButtonWidget? okButton;

    private int selectedStar;

    protected override void DoStart()
    {
        base.DoStart();
        Choose(DefaultStar);
        Connect(okButton, () => RateWithStar(selectedStar));
    }

    protected override void Choose(int star)
    {
        selectedStar = star;
        base.Choose(star);
    }
}

/// <summary>A touched star is the answer. The view stays open for a moment, so that the mark can be seen.</summary>
public sealed class RateAppStarsWithoutOkButtonUIView : RateAppStarsUIView
{
    public float delay = 0.5f;

    private Routine? rating;

    protected override void Choose(int star)
    {
        base.Choose(star);
        // Another star can still be touched during the delay, and replaces the first star.
        StopRoutine(rating);
        rating = StartRoutine(RateSoon(star));
    }

    private IEnumerator RateSoon(int star)
    {
        yield return Wait.RealSeconds(delay);
        RateWithStar(star);
    }
}
