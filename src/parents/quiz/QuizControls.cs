using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>Turns the pages with the mouse wheel, keeps the keyboard on the visible page, and hides arrows that lead nowhere.</summary>
public sealed class QuizControls : Script
{
    // One push of a wheel or touch pad sends many notches, but must turn only one page.
    private const float WheelPause = 0.4f;

    public ParentQuizSwiper Swiper = null!;
    public SceneObject LeftArrow = null!, RightArrow = null!;

    /// <summary>Hidden on the last page, where nothing is left to skip.</summary>
    public SceneObject? Skip;

    private int shownPage = -1;
    private double nextTurn;

    protected override void OnUpdate()
    {
        if (Swiper.CurrentPageIndex != shownPage) Show(Swiper.CurrentPageIndex);
        // Right and down both turn forward.
        var wheel = Input.Wheel.x - Input.Wheel.y;
        if (wheel == 0 || Swiper.IsSwiping || Time.Unscaled < nextTurn || Swiper.IsOnLastPage) return;
        nextTurn = Time.Unscaled + WheelPause;
        Swiper.Turn(Math.Sign(wheel));
    }

    private void Show(int page)
    {
        shownPage = page;
        // The last page closes the questionnaire by itself, so it has no arrows.
        LeftArrow.SetActive(page > 0 && !Swiper.IsOnLastPage);
        RightArrow.SetActive(!Swiper.IsOnLastPage);
        if (Swiper.IsOnLastPage) Skip?.SetActive(false);
        for (var i = 0; i < Swiper.Pages.Count; i++)
            foreach (var button in Swiper.Pages[i].GetComponentsInChildren<InputMTButton>())
            {
                button.Selectable = i == page;
                button.ReactToDefault = i == page;
            }
    }
}
