using System.Collections;
using Kelvo.Engine;
using static JollyDishes.ZX_PollConstants;

namespace JollyDishes;

/// <summary>
/// Moves the title and the answers of a question in and out. Must be created while the buttons are at their resting places.
/// </summary>
internal sealed class Question(
    RichText title, IReadOnlyList<ZX_ToolkitToggleButton> buttons, Action<ZX_ToolkitToggleButton, bool> selectedChanged)
{
    private readonly float[] toggleButtonXs = [.. buttons.Select(button => button.Transform.LocalPosition.x)];

    public void Prepare(bool forward, float titleY)
    {
        PlaceTitle(titleY);
        title.Alpha = 0;
        foreach (var button in buttons)
        {
            button.CanExecute = false;
            button.Transform.PutX(forward ? OutOfScreenX : -OutOfScreenX);
        }
    }

    public void PlaceTitle(float y) => title.Transform.LocalPosition = title.Transform.LocalPosition with { y = y };

    public IEnumerator Enter()
    {
        title.AlphaTo(1, TweenLongDuration);
        for (var i = 0; i < buttons.Count; i++)
        {
            buttons[i].CanExecute = true;
            buttons[i].OnSelectedChanged += selectedChanged;
            buttons[i].Transform.SlideIn(toggleButtonXs[i]);
        }
        yield return Wait.Seconds(TweenLongDuration);
    }

    public IEnumerator Leave(bool forward)
    {
        foreach (var button in buttons)
        {
            button.CanExecute = false;
            button.OnSelectedChanged -= selectedChanged;
        }
        yield return Wait.Seconds(DeactivateShortDelay);
        // After a quick touch, the title may still be fading in.
        Tweens.Stop(title);
        title.AlphaTo(0, TweenShortDuration);
        foreach (var button in buttons) button.Transform.SlideOut(forward ? -OutOfScreenX : OutOfScreenX);
        yield return Wait.Seconds(TweenShortDuration);
    }
}
