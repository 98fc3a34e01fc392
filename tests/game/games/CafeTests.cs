/*
 * Runs single actions of the café game on small hand-built scenes. Each test fills an action's
 * fields, calls Enter itself (and Update where the action needs it) and reads the result from the
 * same fields or from a transform. Host.Step lets frames pass where a component such as Looker
 * must react. At builds the named objects, and Places lays a whole table with them.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class CafeTests : GameTest
{
    /// <summary>
    /// The count is not simply doubled: 4 guests get 8 places, but 8 get 17 and 5000 get 2520. No
    /// guests give an empty list.
    /// </summary>
    [Theory]
    [InlineData(4, 8)]
    [InlineData(8, 17)]
    [InlineData(0, 0)]
    [InlineData(5000, 2520)]
    public void A_table_has_two_places_for_each_guest_where_they_divide_it(int guests, int places) =>
        Assert.Equal(places, Places(guests).Count);

    /// <summary>
    /// The places span the side points' full 100 in x but half of it in y, with 37.5 at x = 50.
    /// </summary>
    [Fact]
    public void Places_begin_in_the_south_and_go_on_through_the_west() =>
        Assert.Equal([new(0, -50), new(-50, -37.5f), new(-100, 0), new(-50, 37.5f), new(0, 50), new(50, 37.5f)], Places(4)[..6]);

    /// <summary>
    /// Each value is two below the last, and 7 follows 1. Both 9 and -3 lead to 5 as the first
    /// place.
    /// </summary>
    [Theory]
    [InlineData(1, new[] { 1, 7, 5, 3 })]
    [InlineData(9, new[] { 5, 3, 1 })]
    [InlineData(-3, new[] { 5, 3, 1, 7 })]
    public void Guests_take_every_other_place(int first, int[] expected)
    {
        // Just the first slot carries input; the zeros after it set how many places are filled.
        var spread = new XJ_RC_CirclePitResetPos { IntArray = new([first, .. new int[expected.Length - 1]]) };
        spread.Enter();
        Assert.Equal(expected, spread.IntArray.Items);
    }

    /// <summary>
    /// Deep lies 50 away in x and y (30, 40), as does Level, so the reach is inclusive, the earlier
    /// index wins, and the null slot still counts.
    /// </summary>
    [Theory]
    [InlineData(50, 2)]
    [InlineData(49, -1)]
    public void The_first_object_in_reach_is_found_whatever_its_depth(float reach, int index)
    {
        var scan = new XJ_RC_MuliplyGetDistance
        {
            Owner = new("Plate"),
            GOto = new([At("Far", 200, 0), null, At("Deep", 30, 40, 900), At("Level", 50, 0)]),
            targetDistance = reach,
            nearestObjectIndex = -1,
            Once = true,
        };
        scan.Enter();
        scan.Update();
        Assert.Equal((index, true), (scan.nearestObjectIndex.Value, scan.Finished));
    }

    [Fact]
    public void Eyes_that_shall_look_straight_ahead_forget_the_finger()
    {
        var camera = AddCamera();
        var pupil = At("Pupil", -6, 0, -2, new SceneObject("Eye"));
        pupil.AddComponent<Looker>(looker => looker.UseMouseEmulator = false);
        Host.Drag(camera.WorldToScreen(new(200, 0)), camera.WorldToScreen(new(300, 0)));
        // Proves that the drag moved the pupil; without this the reset could pass by doing
        // nothing.
        Assert.True(pupil.Transform.LocalPosition.x > -5.5f);
        new XJ_RC_ResetLooker { Owner = pupil }.Enter();
        Host.Step(2);
        Assert.Equal(new(-6, 0, -2), pupil.Transform.LocalPosition);
    }

    [Fact]
    public void New_eyes_stay_in_their_face_when_they_shall_look_straight_ahead()
    {
        var pupil = At("Pupil", -6, 0, -2, new SceneObject("Eye"));
        pupil.AddComponent<Looker>();
        // Enter comes before any frame has run with the new Looker, yet the pupil must keep -6 and
        // not jump to its parent's centre.
        new XJ_RC_ResetLooker { Owner = pupil }.Enter();
        Host.Step(2);
        Assert.Equal(new(-6, 0, -2), pupil.Transform.LocalPosition);
    }

    [Fact]
    public void A_stack_begins_at_400_and_goes_on_from_its_last_thing()
    {
        var depth = new XJ_RC_CalculateZ { Owner = new("Stack"), addingFloat = -5, newZ = 0 };
        depth.Enter();
        Assert.Equal(400, depth.newZ.Value);
        At("First", 0, 0, 90, depth.Owner);
        At("Last", 0, 0, 70, depth.Owner);
        // The last child's 70 plus -5 gives 65; the first child's 90 plays no part.
        depth.Enter();
        Assert.Equal(65, depth.newZ.Value);
    }

    [Fact]
    public void A_small_table_stands_left_of_the_mouth()
    {
        var holder = At("Holder", 0, 0);
        var control = At("Control", 0, 0, 0, At("Rig", 0, 0, 0, holder));
        var head = At("GOLOVA", 0, 0, 0, control);
        var mouth = At("ROT_CONTROL", 0, 35, 0, control);
        var table = At("Table", 0, 0, 0, control);
        Wide(head, 300);
        Wide(At("ROT_1", 0, 0, 0, At("ROT", 0, 0, 0, mouth)), 100);
        var cup = At("Cup", 0, 0, 0, table);
        // Scaled after everything is placed, so local positions stay as given while world widths
        // halve.
        holder.Transform.LocalScale = new(0.5f, 0.5f, 1);
        new XJ_RC_SetTablePosition { Owner = table }.Enter();
        // Midway between the head's left edge (-150) and the mouth's (-50), at the mouth's height,
        // in unscaled local units.
        Assert.Equal(new(-100, 35, -2000), table.Transform.LocalPosition);
        Assert.InRange(cup.Transform.EulerAngles.z, 9.9f, 25.1f);

        static void Wide(SceneObject part, float width) =>
            part.AddComponent<MeshFilter>().SharedMesh = Kelvo.ToolKit.Content.Snapshot.Quad(new(width, 10), Vector3.Zero, "Part");
    }

    private static List<Vector3> Places(int guests)
    {
        var table = At("Table", 0, 0);
        foreach (var (side, x, y) in new[] { ("west", -100, 0), ("north", 0, 100), ("east", 100, 0), ("south", 0, -100) })
            At($"{side}Point", x, y, 0, table);
        var lay = new XJ_RC_FoodCort { Owner = table, Count = guests, vectorArray = new([]) };
        lay.Enter();
        return lay.vectorArray.Items;
    }

    private static SceneObject At(string name, float x, float y, float z = 0, SceneObject? parent = null)
    {
        var thing = new SceneObject(name);
        // The parent is set first, and x, y and z are then world coordinates.
        thing.Transform.SetParent(parent?.Transform);
        thing.Transform.Position = new(x, y, z);
        return thing;
    }
}
