using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Parents;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Arrows and keys for those who don't swipe: left and right turn the pages, the confirm key presses what is on the page.
/// </summary>
public sealed class CarouselControls : Script
{
    private const string ConfirmKey = "Submit";

    public HorizontalObjectsSwiper Swiper = null!;

    /// <summary>An arrow is visible while there is a page on its side. On a strip without ends, there always is one.</summary>
    public SceneObject? LeftArrow, RightArrow;

    /// <summary>Visible while the first page is shown. The object does not move with the page.</summary>
    public SceneObject? OnFirstPage;

    [Inject] private IViewState? views;
    private SceneObject? pressed;

    protected override void OnUpdate()
    {
        var page = Swiper.CurrentPageIndex;
        LeftArrow?.SetActive(Swiper.Repeating || page > 0);
        RightArrow?.SetActive(Swiper.Repeating || page < Swiper.Pages.Count - 1);
        OnFirstPage?.SetActive(page == 0);
        if (MenuListener.IsAnyMenuOpened || views?.CurrentView != null)
        {
            pressed = null;
            return;
        }
        // A page that is pressed stays until the confirm key is released.
        if (!pressed && Input.KeyPressed(Keys.Left)) Swiper.MoveLeft();
        if (!pressed && Input.KeyPressed(Keys.Right)) Swiper.MoveRight();
        if (Input.ButtonPressed(ConfirmKey) && !SecondClickShield.IsRaised) BeginTouch(Swiper.Pages[page]);
        if (Input.ButtonReleased(ConfirmKey)) EndTouch();
    }

    private void BeginTouch(Transform page)
    {
        pressed = page.GetComponentInChildren<ClickableSwiperButton>()?.SceneObject;
        InputMT.TrySendMessage(pressed, "OnMouseDownMT");
    }

    private void EndTouch()
    {
        if (!Input.FocusLost) InputMT.TrySendMessage(pressed, "OnMouseUpAsButtonMT");
        InputMT.TrySendMessage(pressed, "OnMouseUpMT");
        pressed = null;
    }
}
