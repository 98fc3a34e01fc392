/*
 * Checks actions by building small trees of named objects, filling an action's fields by hand and
 * calling Enter, or Fix for the one component. No frame is stepped, so whatever is asserted must
 * be complete when that call returns. Results are read from the tree itself or from the fields in
 * which an action stores its answer. Names and sibling order are the real input here, so renaming
 * or reordering a child changes what a test means.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Actions;

/// <summary>Small actions that hand children on, or decide by their names.</summary>
public sealed class SmallHierarchyTests : MovingTest
{
    private static SceneObject Holder(string name, params string[] children)
    {
        var holder = new SceneObject(name);
        foreach (var child in children) Child(holder, child);
        return holder;
    }

    /// <summary>
    /// Lists direct children in sibling order, so one comparison covers their number, names and
    /// order. Deeper descendants do not show.
    /// </summary>
    private static string Names(SceneObject holder) => string.Join(' ', holder.Transform.Children.Select(child => child.Name));

    [Fact]
    public void All_children_move_over_in_their_order()
    {
        // Three children are needed to catch a loop that counts upwards while the list shrinks: it
        // would take A and C and leave B behind.
        var from = Holder("Three", "A", "B", "C");
        var to = Holder("Saucer");
        new XJ_COSMOPORT_REPARENTALLCHILDREN
        {
            ChildrenOwner = from,
            TargetOwner = to,
            localPosition = new Vector3(1, 2, 3),
            changeOwnerName = true,
        }.Enter();
        Assert.Equal(("", "A B C", "Three"), (Names(from), Names(to), to.Name));
        Assert.All(to.Transform.Children, child => Assert.Equal(new(1, 2, 3), child.LocalPosition));
    }

    [Fact]
    public void Foods_fill_the_active_slots_while_they_last()
    {
        var slots = Holder("Slots", "1", "2", "3", "4");
        var foods = Holder("Foods", "A", "B");
        // With the second slot off, A goes to the first and B to the third. The fourth stays empty
        // because the foods have run out.
        slots.Transform.GetChild(1).SceneObject.SetActive(false);
        new JW_SPA_CountControlo { Owner = slots, foodBuffer = foods }.Enter();
        Assert.Equal(["A", "", "B", ""], slots.Transform.Children.Select(slot => Names(slot.SceneObject)));
        var food = slots.Transform.Find("3/B")!;
        Assert.Equal((new Vector3(0, 0, -10), new Vector3(0.1f, 0.1f, 0.1f)), (food.LocalPosition, food.LocalScale));
    }

    [Theory]
    [InlineData(0, 0, "Hat Cap")]
    [InlineData(0, 2, "Hat Cap Boots Shoes")]
    [InlineData(2, 9, "Glasses")]
    public void Shelves_are_emptied_into_the_wardrobe_up_to_the_footwear(int first, int last, string expected)
    {
        var shelves = Holder("Shelves");
        var wardrobe = Holder("Wardrobe");
        var footwear = Holder("OBUV");
        // Footwear lies one level deeper than other clothes. The shoes themselves must arrive in
        // the wardrobe, not the Pairs object that holds them.
        Holder("Pairs", "Boots", "Shoes").Transform.SetParent(footwear.Transform);
        foreach (var shelf in (SceneObject[])[Holder("Hats", "Hat", "Cap"), footwear, Holder("Eyes", "Glasses")])
            shelf.Transform.SetParent(shelves.Transform);
        // The end index is inclusive: 0 to 0 empties the first shelf. With 0 to 2 the walk still
        // stops after OBUV, so the glasses stay, and an end of 9 with three shelves does no harm.
        new JW_CRE_dressChooser { Owner = shelves, dresParent = wardrobe, startIndex = first, endIndex = last }.Enter();
        Assert.Equal(expected, Names(wardrobe));
    }

    [Theory]
    [InlineData("SHL_boots", 103)]
    [InlineData("SHL_1", 102)]
    [InlineData("BOOT", 101)]
    public void Each_kind_of_clothing_has_its_height(string item, float y)
    {
        var shelf = Holder("Shelf", item);
        shelf.Transform.Position = new(0, 0, 4);
        var place = new JW_CRE_setCustomYPos
        {
            Owner = shelf,
            parent = shelf,
            Y = 100f,
            NormalAdd = 1,
            SHLAdd = 2,
            BOOTSAdd = 3,
            DistanceBetweenDressAndPar = 2f,
            storeResultY = 0f,
            storeResultZ = 0f,
        };
        place.Enter();
        // The height is 100 plus the addition for the kind. "SHL_boots" fits two kinds and gets
        // the 3 for boots, while "BOOT" fits neither and gets the normal 1. The depth is 12 in all
        // three cases, so the kind has no say in it.
        Assert.Equal((y, 12), (place.storeResultY.Value, place.storeResultZ.Value));
    }

    [Theory]
    [InlineData("red_OCH", "OCHKI")]
    [InlineData("SHL_boot", "Feet")]
    [InlineData("Scarf", null)]
    public void Clothing_finds_its_slot_by_three_letters(string item, string? slot)
    {
        var figure = Holder("Figure", "Body");
        var finger = Holder("Finger", "Held");
        // Head comes before Slots under the body, so the search has to get past a child that holds
        // no slots.
        figure.Transform.GetChild(0).AddChild("Head");
        Holder("Slots", "SHLAPA", "OCHKI", "Feet").Transform.SetParent(figure.Transform.GetChild(0));
        finger.Transform.GetChild(0).AddChild(item);
        var search = new JW_CRE_getDresControl { Owner = figure, underFG = finger, dressParent = new(null) };
        search.Enter();
        // Boots win over the SHL prefix here too. An item that fits no slot leaves the result
        // null.
        Assert.Equal(slot, search.dressParent.Value?.Name);
    }

    [Theory]
    [InlineData(true, 5, 70)]
    [InlineData(true, 0, 130)]
    [InlineData(false, 5, 90)]
    public void A_cut_piece_moves_to_the_side_of_its_half(bool hasChild, float y, float x)
    {
        var piece = hasChild ? Holder("Piece", "Rest") : Holder("Piece");
        piece.Transform.Position = new(100, y);
        var step = new JW_COO_SetDirectionMoveTo { Owner = piece, delta = 10f, k = 3f, outDelta = 0f };
        step.Enter();
        // With a child the way is delta times k, 30, to the left above y 0 and to the right at 0.
        // Without one it is the bare delta: 100 - 10 = 90.
        Assert.Equal(x, step.outDelta.Value);
    }

    [Fact]
    public void Eye_places_are_copied_until_the_rigs_differ()
    {
        var good = Holder("Good", "PEAR_1", "PLUM_1", "FIG_1");
        var bad = Holder("Bad", "PEAR", "LIME", "FIG");
        foreach (var food in good.Transform.Children)
            foreach (var part in (string[])["EYE_L", "NOSE", "EYE_R"]) food.AddChild(part).LocalPosition = Vector3.One;
        foreach (var food in bad.Transform.Children)
            foreach (var part in (string[])["EYE", "MOUTH", "EYE"]) food.AddChild(part);
        good.AddComponent<FixEyes>(fix =>
        {
            fix.parentTrue = good.Transform;
            fix.paretnFalse = bad.Transform;
        }).Fix();
        // The first eye of PEAR is copied, then NOSE meets MOUTH and the copying ends for good.
        // The second eye stays at 0, and so does FIG, although its name would match again.
        Assert.Equal([1, 0, 0, 0, 0, 0, 0, 0, 0], bad.Transform.Children.SelectMany(food => food.Children).Select(p => p.LocalPosition.x));
    }

    [Theory]
    [InlineData(0, 2, 0.6f)]
    [InlineData(10, 1, 0.4f)]
    public void Higher_numbers_come_faster_and_are_right_less_often(int number, float wait, float chance)
    {
        Rng.Seed(7);
        var draw = new ChangerToCorrectNum { Owner = Holder("Numbers", "0_NUM", "10_NUM"), CorrectNumber = number, TimeForWait = 0f };
        List<SceneObject?> drawn = [];
        while (drawn.Count < 2000)
        {
            // A new empty result for each draw, since a wrong draw yields no object and an earlier
            // hit would otherwise be counted twice.
            draw.storeResult = new(null);
            draw.Enter();
            drawn.Add(draw.storeResult.Value);
            Assert.InRange(draw.TimeForWait.Value, 0.8f * wait, 1.2f * wait);
        }
        Assert.Equal($"{number}_NUM", drawn[0]?.Name);
        // Over 2000 draws the share scatters by about 0.011, so a tolerance of 0.04 is more than
        // three times that and still tells 0.6 from 0.4.
        Assert.Equal(chance, drawn.Count(right => right) / 2000f, 0.04f);
    }

    [Fact]
    public void The_rolling_pin_falls_silent_after_forty_visits_at_rest()
    {
        var pin = Holder("Pin");
        var sound = Holder("KATAET").AddComponent<AudioSource>();
        var roll = new JD1_Tile { Owner = pin };
        // The pin does not move, so the visits add up across the Enter calls of one action object.
        // The sound stays on up to the 39th and goes off at the 40th.
        for (var visit = 1; visit <= 40; visit++)
        {
            roll.Enter();
            Assert.Equal(visit < 40, sound.Enabled);
        }
        // A move of 5 ends the rest: the next visit switches the sound on again, at volume 0.5.
        pin.Transform.Position = new(0, 5);
        roll.Enter();
        Assert.Equal((true, 0.5f), (sound.Enabled, sound.Volume));
    }
}
