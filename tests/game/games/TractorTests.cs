/*
 * Checks how WJ_Traktor_FoodFeeler fills the slots of two cars from a string of digits, and how
 * the train of the real TRACTOR game drives away. The filler tests share one path: Cars builds a
 * small farm by hand, Enter does the whole filling at once, and then the slots are inspected. Slot
 * indexes run through both cars, so 0 to 2 are the first car and 3 to 5 the second.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class TractorTests : GameTest
{
    [Fact]
    public void The_cars_show_the_code_with_one_food_hidden_under_the_sign()
    {
        var (filler, slots) = Cars("213123", mysteryCar: 0);
        filler.Enter();

        // Digits count the foods of the store from 1, so 213123 reads B, A, C, A, B, C.
        Assert.Equal("BACABC", string.Concat(slots.Select(slot => slot.GetChild(0).Name)));
        // The groups of slots start inactive, so the true values also show that Enter switched
        // them on.
        Assert.Equal([false, true, true, true, true, true], slots.Select(slot => slot.GetChild(0).SceneObject.ActiveInHierarchy));
        Assert.All(slots, slot => Assert.False(slot.GetChild(0).GetComponent<StateMachine>()!.Enabled));
        Assert.Equal("MysteryPos", slots[0].SceneObject.Tag);
        var sign = slots[0].GetChild(1);
        Assert.Equal(new Vector3(2, 2, 1), sign.LocalScale);
        // The next pattern gets its sign from the same template.
        Assert.NotSame(sign.SceneObject, filler.question.Value);

        var bucket = filler.foodBucket.Value!.Transform.Children;
        Assert.Equal(0, filler.foodKeeper.Value!.Transform.ChildCount);
        Assert.Equal(["C", "A"], bucket.Select(food => food.Name));
        Assert.All(bucket, food => Assert.True(food.GetComponent<StateMachine>()!.Enabled));
    }

    [Theory]
    [InlineData(1, false, "012")]
    [InlineData(2, false, "345")]
    [InlineData(1, true, "012345")]
    public void The_sign_may_stand_on_any_slot_of_the_chosen_car(int car, bool byChance, string expected)
    {
        var drawn = new SortedSet<int>();
        // With six equally likely slots, 120 rounds miss one with a chance of about 2 in a
        // billion.
        for (var i = 0; i < 120; i++)
        {
            var (filler, slots) = Cars("123123", car);
            filler.randomMysteryVagon = byChance;
            filler.Enter();
            drawn.Add(slots.FindIndex(slot => slot.SceneObject.Tag == "MysteryPos"));
            // The filler gets no reference to the cars, so a farm left from the last round could
            // be found in place of the new one.
            EngineObject.DestroyNow(slots[0].Root.SceneObject);
        }
        Assert.Equal(expected, string.Concat(drawn));
    }

    [Fact]
    public void Cars_that_are_filled_again_have_one_mystery_slot()
    {
        var (filler, slots) = Cars("123123", mysteryCar: 1);
        filler.Enter();
        filler.mysteryVagonNumber = 2;
        filler.Enter();
        // FindIndex gives the first tagged slot, so a tag left in the first car would show up as 0
        // to 2.
        Assert.InRange(slots.FindIndex(slot => slot.SceneObject.Tag == "MysteryPos"), 3, 5);
    }

    [Fact]
    public void A_digit_without_a_food_leaves_its_slot_empty()
    {
        var (filler, slots) = Cars("129120", mysteryCar: 0);
        filler.Enter();
        // 9 and 0 match no food; slot 0 counts 2 because the sign stands beside its food.
        Assert.Equal([2, 1, 0, 1, 1, 0], slots.Select(slot => slot.ChildCount));
    }

    [Fact]
    public void The_full_train_leaves_the_view_although_the_window_has_become_wider()
    {
        StartGame("TRACTOR");
        PlayToEnd("wait Game in Wait");
        Host.Resize(1680, 720);
        PlayToEnd("drag Game$answer Game$sign\nwait Game in Gone");
        var lastWheel = Host.Find("CAR_02_CONTROL").Transform.Find("Rear")!.GetComponent<Renderer>()!;
        var right = 0f;
        while (lastWheel)
        {
            // The edge is read before the step, because the wheel may be destroyed in it; right
            // keeps the last place seen.
            right = lastWheel.Bounds.Max.x;
            Host.Step();
        }
        Assert.True(right < -Camera.Main!.HalfWidth);
    }

    private static (WJ_Traktor_FoodFeeler, List<Transform>) Cars(string code, int mysteryCar)
    {
        var farm = new SceneObject("Farm");
        var slots = new List<Transform>();
        foreach (var car in new[] { "CAR_01_CONTROL", "CAR_02_CONTROL" })
        {
            var group = Below(Below(Below(farm, car), "EDA"), "6", active: false);
            slots.AddRange(Enumerable.Range(0, 3).Select(_ => Below(group, "Slot").Transform));
        }
        var store = Below(farm, "Store");
        foreach (var food in "ABC") Below(store, $"{food}", active: false).AddComponent<StateMachine>();
        var filler = new WJ_Traktor_FoodFeeler
        {
            foodKeeper = store,
            foodBucket = Below(farm, "Bucket"),
            question = Below(farm, "Sign", active: false),
            code = code,
            mysteryVagonNumber = mysteryCar,
            randomMysteryVagon = false,
        };
        return (filler, slots);
    }

    private static SceneObject Below(SceneObject parent, string name, bool active = true)
    {
        var child = new SceneObject(name) { ActiveSelf = active };
        child.Transform.SetParent(parent.Transform);
        return child;
    }
}
