/*
 * Plays the TestDropdown action against the foods under Plate, choosing from its list with real
 * taps and checking the stored text and the Done event on repeated visits.
 */
using Kelvo.Engine;

namespace JollyDish.Tests.DevTools;

public sealed class TestDropdownTests : KitTest
{
    [Fact]
    public void The_same_name_can_be_chosen_at_every_visit()
    {
        Run("TestDropdown: { FoodBuffer: Plate, foodName: $text }");
        Host.Step();
        ChooseFirst();
        Expect("text=A;Done");
        Again();
        Host.Step();
        ChooseFirst();
        Expect("text=A;Done");
    }

    [Fact]
    public void A_food_that_has_gone_is_no_longer_chosen()
    {
        Run("TestDropdown: { FoodBuffer: Plate, foodName: $text }");
        Host.Step();
        ChooseFirst();
        Expect("text=A;Done");
        // The chosen food disappears between two visits, so the old choice must give way to the
        // prompt.
        EngineObject.Destroy(Part("Plate/A"));
        Host.Step();
        Again();
        Expect("text=Select an item...;Go");
    }

    /// <summary>
    /// The first tap opens the list and the second lands 24 + 128 = 152 pixels above the lower
    /// edge, on the first name.
    /// </summary>
    private void ChooseFirst()
    {
        const float aboveLowerEdge = 24, toFirstName = 128;
        Host.Tap(Screen.Width - 36, aboveLowerEdge);
        // The list takes clicks once it has been drawn.
        Host.Step();
        Host.Tap(Screen.Width - 220, aboveLowerEdge + toFirstName);
    }
}
