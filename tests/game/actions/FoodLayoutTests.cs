/*
 * Checks the actions that arrange a group of foods in rows, on plates and in fans. Group builds
 * the foods and Mask the windows they go into; a test sets both on an action, calls Enter
 * directly, with no state machine around it, and reads the local places back through Each. Many
 * tests call Enter twice or change a food first, because a layout must give the same places and
 * sizes when it starts from foods that are already scaled, mirrored or bouncing.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Actions;

public sealed class FoodLayoutTests : GameTest
{
    /// <summary>
    /// Places the child relative to its parent and returns it, so that calls can be nested into a
    /// chain.
    /// </summary>
    private static SceneObject Below(SceneObject parent, string name, float x = 0, float y = 0)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform, keepWorld: false);
        child.Transform.LocalPosition = new(x, y);
        return child;
    }

    /// <summary>Windows 100 apart, the first row at height 0 and the second at 80.</summary>
    private static SceneObject Mask(float lift = 0)
    {
        var mask = new SceneObject("Mask");
        // Five windows to a row: the remainder gives x from -200 to 200, the whole division gives
        // the row. Window 7 is at x 0 and height 80, plus the lift.
        for (var i = 0; i < 10; i++) Below(mask, "Window", i % 5 * 100 - 200, i / 5 * 80 + lift);
        return mask;
    }

    /// <summary>Foods of 300 by 200.</summary>
    private static SceneObject Group(int count, bool slots, string name = "Group")
    {
        // The two parents matter: some tests give the platform a collider through Parent, others
        // scale the planet through Root.
        var group = Below(Below(new("Planet"), "Platform"), name);
        for (var i = 0; i < count; i++)
        {
            // With slots the children of the group are the slots, and each food is one level
            // further down. Otherwise the foods are the children themselves.
            var food = Below(slots ? Below(group, "Slot") : group, "PEAR(Clone)");
            var head = Below(Below(food, "BODY"), "HEAD");
            var mesh = Mesh.Quad(300, 200);
            // The same mesh is on the food and on its head two levels below, but only the head has
            // a renderer.
            food.AddComponent<MeshFilter>().SharedMesh = mesh;
            head.AddComponent<MeshFilter>().SharedMesh = mesh;
            head.AddComponent<MeshRenderer>();
            food.AddComponent<BoxCollider>();
        }
        return group;
    }

    /// <summary>
    /// Reads the direct children, so slots or foods depending on how the group was built. Rounding
    /// to one decimal lets floats be compared exactly.
    /// </summary>
    private static float[] Each(SceneObject group, Func<Vector3, float> axis) =>
        [.. group.Transform.Children.Select(item => MathF.Round(axis(item.LocalPosition), 1))];

    /// <summary>
    /// Up to four foods stand in one row, six split into 3 and 3, seven into 4 and 3, nine into 5
    /// and 4. Each row is centred on 0, so four foods start at -150 and three at -100.
    /// </summary>
    [Theory]
    [InlineData(3, new[] { -100f, 0, 100 })]
    [InlineData(4, new[] { -150f, -50, 50, 150 })]
    [InlineData(3, new[] { -100f, 0, 100, -100, 0, 100 })]
    [InlineData(4, new[] { -150f, -50, 50, 150, -100, 0, 100 })]
    [InlineData(5, new[] { -200f, -100, 0, 100, 200, -150, -50, 50, 150 })]
    public void Each_row_is_centred_and_its_foods_fit(int inFirstRow, float[] x)
    {
        var group = Group(x.Length, slots: true);
        var box = group.AddComponent<BoxCollider>();
        new XJ_LIFT_COMPOSE_MASK { Owner = group, ComposeMask = Mask(), resetScale = true, makeBoxCollider = true }.Enter();
        Assert.Equal(x, Each(group, p => p.x));
        Assert.Equal(x.Select((_, i) => i < inFirstRow ? 0f : 80), Each(group, p => p.y));
        var food = group.Transform.GetChild(x.Length - 1).GetChild(0);
        // Looks at the last food, which is in the second row if there is one. The layout has also
        // taken "(Clone)" off its name.
        Assert.Equal(("PEAR", new Vector3(0.5f, 0.5f, 0.01f)), (food.SceneObject.Name, food.LocalScale));
        // The collider goes by the unscaled foods, 300 for each in the first row and 200 for each
        // row: seven foods make 1200 by 400.
        Assert.Equal(new Vector3(300 * inFirstRow, x.Length > 5 ? 400 : 200, 1), box.Size);
    }

    [Fact]
    public void Foods_keep_their_size_when_the_rest_closes_ranks_and_one_faces_left()
    {
        var group = Group(4, slots: true);
        var layout = new XJ_CON_FoodCompose { Owner = group, ComposeMask = Mask() };
        layout.Enter();
        // The discarded slot must no longer count in the second layout, so three foods are centred
        // anew.
        group.Transform.GetChild(3).Discard();
        var first = group.Transform.FirstBelow(2)!;
        // Mirrors a food that is already scaled to 0.5. A second layout that multiplied the old
        // scale would bring it to 0.25, and one that took the sign along could turn it over.
        first.LocalScale = Vector3.Scale(first.LocalScale, new(-1, 1, 1));
        layout.Enter();
        Assert.Equal([-100, 0, 100], Each(group, p => p.x));
        Assert.All(group.Transform.Children, slot => Assert.Equal(0.5f, slot.GetChild(0).LocalScale.y));
    }

    [Fact]
    public void A_food_that_is_still_hidden_fits_its_window_too()
    {
        var group = Group(1, slots: true);
        // Hides the slot and with it the food, so the layout has to measure meshes that are not
        // active.
        group.Transform.GetChild(0).SceneObject.SetActive(false);
        new XJ_LIFT_COMPOSE_MASK { Owner = group, ComposeMask = Mask(), resetScale = true }.Enter();
        Assert.Equal(0.5f, group.Transform.GetChild(0).GetChild(0).LocalScale.x);
    }

    [Fact]
    public void Foods_in_a_mirrored_scene_stand_upright()
    {
        var group = Group(3, slots: true);
        var mask = Mask();
        // Both the group's root and the mask are mirrored, so the local places are the same as in
        // a plain scene, and the foods' height must stay positive.
        group.Transform.Root.LocalScale = new(-1, 1, 1);
        mask.Transform.LocalScale = new(-1, 1, 1);
        new XJ_CON_FoodCompose { Owner = group, ComposeMask = mask }.Enter();
        Assert.Equal([-100, 0, 100], Each(group, p => p.x));
        Assert.All(group.Transform.Children, slot => Assert.Equal(0.5f, slot.GetChild(0).LocalScale.y));
    }

    [Fact]
    public void The_collider_of_a_mirrored_group_is_as_wide_as_its_foods()
    {
        var group = Group(3, slots: false);
        var mask = Mask();
        group.Transform.Root.LocalScale = new(-1, 1, 1);
        mask.Transform.LocalScale = new(-1, 1, 1);
        new XJ_HELI_MakeFoodGroups { Owner = group, ComposeMask = mask, makeBoxCollider = true }.Enter();
        // The same width as for the three foods of a group that is not mirrored. A negative scale
        // must not turn or shrink it.
        Assert.Equal(599, group.GetComponent<BoxCollider>()!.Size.x);
    }

    [Fact]
    public void Foods_that_face_left_take_the_same_places()
    {
        var onPlate = Group(4, slots: false);
        var plate = Below(new("Table"), "Plate");
        // Four foods of 300 do not fit side by side on 1000, so they stand only about 236 apart.
        plate.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(1000, 300);
        // A mirrored food has a negative scale. Its width must still count as positive, or the
        // places after it would shift.
        onPlate.Transform.GetChild(0).LocalScale = new(-1, 1, 1);
        new XJ_Composition { Owner = onPlate, plate2 = plate }.Enter();
        Assert.Equal([-354.2f, -118.1f, 118.1f, 354.2f], Each(onPlate, p => p.x));
        Assert.Equal(81, onPlate.Transform.GetChild(0).LocalPosition.y, 0.01f);

        var onPlatform = Group(7, slots: true);
        onPlatform.Transform.Parent!.SceneObject.AddComponent<BoxCollider>().Size = new(400, 1, 1);
        onPlatform.Transform.FirstBelow(2)!.LocalScale = new(-1, 1, 1);
        var places = new ArrayVar<Vector3>([]);
        new XJ_Cosmoport_Food_Compose { Owner = onPlatform, vectorArray = places }.Enter();
        // The last place is in the second row, at the full height of a food although the first one
        // is mirrored.
        Assert.Equal(200, places.Items[^1].y);
    }

    /// <summary>
    /// A single row is 28 higher and its foods are scaled to a width of 110. With two rows the
    /// width is 100 and the heights are those of the windows.
    /// </summary>
    [Theory]
    [InlineData(3, 110f / 300, new[] { 28f, 28, 28 })]
    [InlineData(6, 100f / 300, new[] { 0f, 0, 0, 80, 80, 80 })]
    public void The_shop_lifts_and_enlarges_a_single_row(int count, float scale, float[] y)
    {
        var group = Group(count, slots: true);
        new JZ_SHOP3_FoodMaskCompose { Owner = group, ComposeMask = Mask(), Count = count }.Enter();
        Assert.Equal(y, Each(group, p => p.y));
        Assert.Equal(scale, group.Transform.GetChild(0).GetChild(0).LocalScale.x, 0.001f);
    }

    [Fact]
    public void Foods_that_the_graph_has_not_counted_continue_the_row()
    {
        var group = Group(3, slots: true);
        new JZ_SHOP3_FoodMaskCompose { Owner = group, ComposeMask = Mask(), Count = 2 }.Enter();
        // The row is centred for the two counted foods, at -50 and 50, and the third goes on at
        // the same distance.
        Assert.Equal([-50f, 50, 150], Each(group, p => p.x));
    }

    [Fact]
    public void A_layout_without_a_number_counts_the_foods_itself()
    {
        var slots = Group(3, slots: true);
        new JZ_SHOP3_FoodMaskCompose { Owner = slots, ComposeMask = Mask() }.Enter();
        Assert.Equal([-100, 0, 100], Each(slots, p => p.x));

        var foods = Group(3, slots: false);
        var plate = Below(new("Table"), "Plate");
        // This plate is wide enough for the foods to stand a full width of 300 apart.
        plate.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(3000, 300);
        new XJ_Composition { Owner = foods, plate2 = plate }.Enter();
        Assert.Equal([-300, 0, 300], Each(foods, p => p.x));
    }

    /// <summary>
    /// Ten foods split into 5 and 5, thirteen into 6 and 7. The first row rises towards its middle
    /// and the second sinks.
    /// </summary>
    [Theory]
    [InlineData(new[] { 180, 202.5f, 227.8f, 206.5f, 181.1f, 70, 50, 34.3f, 50, 67 })]
    [InlineData(new[] { 180, 202.5f, 227.8f, 227.8f, 197.8f, 150.4f, 70, 50, 34.3f, 19.8f, 34.3f, 47.6f, 62.1f })]
    public void The_flatter_plate_bends_less_with_every_step(float[] heights)
    {
        var group = Group(heights.Length, slots: false);
        var plate = Below(new("Table"), "Plate");
        plate.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(3000, 300);
        new XJ_Composition_TESTSCENE { Owner = group, plate2 = plate, foodCount = heights.Length }.Enter();
        Assert.Equal(heights, Each(group, p => p.y));
    }

    [Fact]
    public void Saved_places_are_appended_and_even_groups_take_the_parity_mask()
    {
        var group = Group(6, slots: true);
        // Starts with one place in the list to show that the layout adds to it and does not clear
        // it.
        var saved = new ArrayVar<Vector3>([Vector3.One]);
        new XJ_LIFT_COMPOSE_MASK
        {
            Owner = group,
            ComposeMask = Mask(),
            ParityComposeMask = Mask(lift: 7),
            useParityMask = true,
            SaveVectorArray = saved,
        }.Enter();
        // The first 1 is the old entry. Heights of 7 and 87 come from the lifted parity mask; the
        // ordinary one would give 0 and 80.
        Assert.Equal([1, 7, 7, 7, 87, 87, 87], saved.Items.Select(place => place.y));
        // The places are only saved, so the slots themselves have not moved.
        Assert.All(Each(group, p => p.Magnitude), moved => Assert.Equal(0, moved));
    }

    [Theory, InlineData(false, 1f), InlineData(true, 1.1f)]
    public void Foods_whose_places_are_only_saved_gather_in_the_middle(bool wide, float spread)
    {
        var group = Group(3, slots: false);
        // Moves the foods away from the middle first, so that the zero at the end shows the layout
        // has put them there.
        foreach (var food in group.Transform.Children) food.Position = new(50, 60);
        CurvedWindowLayout layout = wide ? new JW_SPA_FoodMaskCompose_V2() : new testFoodMaskComposeV3();
        layout.Owner = group;
        layout.ComposeMask = Mask();
        layout.SaveVectorArray = new([]);
        layout.Enter();
        // The wide layout stretches the windows by 1.1, so its places are -110, 0 and 110.
        Assert.Equal([-100 * spread, 0, 100 * spread], layout.SaveVectorArray.Items.Select(place => place.x));
        Assert.All(group.Transform.Children, food => Assert.Equal(Vector3.Zero, food.Position));
    }

    [Theory]
    [InlineData(new[] { 1f, 0, 1 })]
    [InlineData(new[] { 2f, 0, 0, 2 })]
    [InlineData(new[] { 3f, 2, 3, 3, 2, 3 })]
    [InlineData(new[] { 4f, 3, 2, 3, 4, 4, 3, 3, 4 })]
    [InlineData(new[] { 5f, 4, 3, 4, 5, 5, 4, 3, 4, 5 })]
    public void Curving_lowers_the_ends_of_the_rows(float[] lowered)
    {
        var group = Group(lowered.Length, slots: false);
        FoodShapes.curveChecker(1, group.Transform);
        // The sign is turned, so the numbers tell how far each food went down. Of nine foods the
        // first five go down by 4, 3, 2, 3, 4 and the other four by 4, 3, 3, 4.
        Assert.Equal(lowered, Each(group, p => -p.y));
    }

    [Fact]
    public void Ten_foods_enlarge_a_small_planet_and_are_laid_out_only_once()
    {
        var group = Group(10, slots: false);
        var planet = group.Transform.Root;
        var box = group.AddComponent<BoxCollider2D>();
        planet.LocalScale = Vector3.One / 2;
        foreach (var food in group.Transform.Children) food.LocalScale = Vector3.One * 2;
        var layout = new testFoodMaskComposeV3 { Owner = group, ComposeMask = Mask(), resetScale = true, resize = false };
        layout.Enter();
        // The planet grows from 0.5 to 0.7, and resize, given as false, comes back as true.
        Assert.Equal((true, 0.7f, 100, -70), (layout.resize.Value, planet.LocalScale.x, box.Offset.y, group.Transform.LocalPosition.y));
        Assert.Equal(10, group.Transform.Children.Count(food => food.SceneObject.Name.StartsWith("PEAR")));
        layout.Enter();
        // The planet has its new size already, so resize turns false again and tells only of the
        // latest Enter.
        Assert.False(layout.resize.Value);
    }

    [Fact]
    public void Foods_follow_the_curve_of_their_seat_and_keep_one_collider()
    {
        var group = Group(3, slots: false, "UFOFoodGroup");
        var layout = new XJ_HELI_MakeFoodGroups { Owner = group, ComposeMask = Mask(), makeBoxCollider = true };
        layout.Enter();
        layout.Enter();
        Assert.Equal([100, 90, 80], Each(group, p => p.y));
        // The second Enter must use the collider that the first one added.
        Assert.Equal(new Vector3(599, 300, 100), Assert.Single(group.GetComponents<BoxCollider>()).Size);
    }

    [Theory]
    [InlineData(new[] { 0f, 30, -30 })]
    [InlineData(new[] { -20f, 20, -60, 60 })]
    [InlineData(new[] { 0f, 30, -30, 20, -20, 62, -62 })]
    public void A_fan_goes_left_and_right_in_turn(float[] degrees)
    {
        var group = Group(degrees.Length, slots: false);
        var fan = new JW_SPA_FoodMaskCompose
        {
            Owner = group,
            angle = 30f,
            angleSecond = 31f,
            distance = 200f,
            distanceSecond = 100f,
            minSizeToChangeAngle = 400f,
        };
        fan.Enter();
        fan.Enter();
        // Takes x before y, so 0 degrees points straight up and positive angles go to the right.
        // The second Enter must not add to the first turn.
        Assert.Equal(degrees, Each(group, p => MathF.Atan2(p.x, p.y) * Mathf.Rad2Deg));
        Assert.Equal(1.15f, group.Transform.GetChild(0).LocalScale.x);
    }

    /// <summary>The foods are 300 wide, so each step is 9.5 degrees wider.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_fan_of_wide_foods_stays_as_it_is_when_it_is_laid_out_again(bool isOneTapped)
    {
        var group = Group(3, slots: false);
        var fan =
            new JW_SPA_FoodMaskCompose { Owner = group, scale = 0.5f, angle = 20f, minSizeToChangeAngle = 200f, angleDeltaChanger = 10f };
        fan.Enter();
        // Lets the second layout begin while one food is off its usual size.
        if (isOneTapped) group.Transform.GetChild(0).Bounce();
        Host.Step(5);
        fan.Enter();
        // A width of 300 is above the limit of 200, so 20 becomes 29.5. Measured at scale 0.5 the
        // foods would be 150 wide and fall below that limit, so the scale must not count.
        Assert.Equal([0f, 29.5f, -29.5f], Each(group, p => MathF.Atan2(p.x, p.y) * Mathf.Rad2Deg));
        Assert.Equal(0.5f, group.Transform.GetChild(0).LocalScale.x);
    }

    [Fact]
    public void Seven_foods_stand_in_two_rows_on_a_platform()
    {
        var group = Group(7, slots: true);
        var places = new ArrayVar<Vector3>([]);
        group.Transform.Parent!.SceneObject.AddComponent<BoxCollider>().Size = new(400, 1, 1);
        var box = group.AddComponent<BoxCollider>();
        new XJ_Cosmoport_Food_Compose { Owner = group, vectorArray = places }.Enter();
        // Four foods and then three share the platform's 400, each 100 apart, and the second row
        // is 200 higher.
        Assert.Equal([new(-150, 0), new(-50, 0), new(50, 0), new(150, 0), new(-100, 200), new(0, 200), new(100, 200)], places.Items);
        Assert.Equal((new Vector3(400, 400, 300), 100), (box.Size, box.Center.y));

        // Foods that are laid out again do not grow further, even if one of them was tapped.
        for (var time = 0; time < 2; time++)
        {
            new XJ_Cosmoport_Food_Compose_2 { Owner = group, vectorArray = places }.Enter();
            group.Transform.FirstBelow(2)!.Bounce();
            Host.Step(5);
        }
        new XJ_Cosmoport_Food_Compose_2 { Owner = group, vectorArray = places }.Enter();
        Assert.Equal(0, Vector3.Distance(new(100, 105, 60), places.Items[^1]), 0.01f);
        // A scale that built on the former one would be about 1.16 after three layouts.
        Assert.Equal(1.05f, group.Transform.FirstBelow(2)!.LocalScale.x);
    }
}
