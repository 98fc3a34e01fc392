/*
 * Tests the actions behind the WINTER_CANNON game: which kind of thing comes next, how sleds
 * drive, what a shot hits and how foods are scaled and held. Most tests build one action with
 * hand-made objects and call its Enter, Update or LateUpdate themselves, while Host.Step moves the
 * rest of the engine on. The last two start the whole game with a seeded Rng, so that each run
 * sees the same traffic.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class WinterCannonTests : GameTest
{
    private static SceneObject Boxed(float width, float height)
    {
        var thing = new SceneObject("Thing");
        thing.AddComponent<BoxCollider>().Size = new(width, height, 1);
        return thing;
    }

    /// <summary>
    /// Kind 0 already has its 1 of 1. The rows give kind 1 at 0 of 2, then 2, one past the last
    /// kind, when the scene is full, and an untouched -1 when nothing is short or step 2 has no
    /// entry.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1, 1)]
    [InlineData(0, 2, 1, 2)]
    [InlineData(2, 1, 1, -1)]
    [InlineData(0, 1, 2, -1)]
    public void The_next_kind_is_the_first_that_is_short_while_there_is_room(int second, int onScene, int step, int kind)
    {
        var choose = new QX_WRC_BaseParamManager
        {
            changedGameParam = new([1, second]),
            gameStepsParam = [new() { sceneObjectOnSceneParam = new([1, 2]) }],
            gameStep = step,
            objectOnScene = onScene,
            maxObjectOnScene = 2,
            eventNumber = -1,
        };
        choose.Enter();
        Assert.Equal(kind, choose.eventNumber.Value);
    }

    [Fact]
    public void Without_a_limit_there_is_room_for_all_that_the_step_wants()
    {
        // The limit is left unset and must not count as 0, which one object on the scene would
        // already exceed.
        var choose = new QX_WRC_BaseParamManager { changedGameParam = new([1]), gameStep = 1, objectOnScene = 1, eventNumber = -1 };
        choose.gameStepsParam = [new() { sceneObjectOnSceneParam = new([2]) }];
        choose.Enter();
        Assert.Equal(0, choose.eventNumber.Value);
    }

    [Fact]
    public void A_sled_drives_on_to_the_end_of_its_way_when_a_wider_window_moves_the_end()
    {
        var sled = new SceneObject("Sled");
        var end = new SceneObject("End");
        end.Transform.Position = new(-1000, 0, 0);
        // A frame lasts a sixtieth of a second, so this speed covers 1000 units in it: the first
        // Update reaches the old end, and the second must stop at -1600 instead of -2000.
        var drive = new Drive { Owner = sled, toObject = end, speed = 60_000f };
        drive.Enter();
        end.Transform.Position = new(-1600, 0, 0);
        Host.Step();
        drive.Update();
        drive.Update();
        Assert.Equal(-1600, sled.Transform.Position.x);
    }

    [Theory]
    [InlineData(0, 0, 200)]
    [InlineData(5000, 0, 700)]
    [InlineData(0, -3000, 700)]
    public void Traffic_hurries_only_while_no_wanted_sled_is_in_view(float x, float y, float speed)
    {
        AddCamera().Size = 768;
        var parked = new SceneObject();
        var sled = new SceneObject();
        parked.Transform.Position = new(0, -3000);
        sled.Transform.Position = new(x, y);
        // The store starts between both speeds, so either result needs a change. The parked sled
        // lies below the view, which ends at -768, and must not count as seen.
        var pace = new HurryTraffic { wanted = [sled, parked], calm = 200, hurried = 700, store = 400f };
        for (var frame = 0; frame < 30; frame++)
        {
            Host.Step();
            pace.Update();
        }
        Assert.Equal(speed, pace.store.Value);
    }

    [Theory]
    [InlineData(100, 0)]
    [InlineData(101, 1)]
    [InlineData(151, -1)]
    public void A_shot_takes_the_first_box_that_holds_it_edges_included(float x, int hit)
    {
        SceneObject?[] things = [Boxed(100, 100), Boxed(300, 100)];
        // Mirrored and doubled, the first box is 200 wide with its edge at 100; the second ends at
        // 150, and y 50 is the upper edge of both. The negative width must not swap the edges.
        things[0]!.Transform.LocalScale = new(-2, 1, 1);
        var shot = new QX_WRC_CannonShot
        {
            objectsCanTouch = things,
            setTouchPosition = new Vector3(x, 50, 0),
            flag = true,
            touchedSceneObject = new(null),
        };
        shot.Enter();
        Assert.Equal(things.ElementAtOrDefault(hit), shot.touchedSceneObject.Value);
        Assert.Equal(things.Where((_, i) => i != hit), shot.objectsCanTouch.Items);
    }

    [Fact]
    public void A_car_comes_out_of_the_pool_of_its_way()
    {
        var car = new SceneObject("Car");
        var choose = new QX_WRC_WaysAndCars
        {
            waysParam = new([new("WAY_3")]),
            waysAndCars = [new(), new(), new() { cars = new([car]) }],
            car = new(null),
            wayNumber = 0,
        };
        choose.Enter();
        // WAY_3 becomes the zero-based index 2, and the car leaves its pool.
        Assert.Equal((car, 2, 0), (choose.car.Value, choose.wayNumber.Value, choose.waysAndCars[2].cars.Length));
    }

    /// <summary>
    /// A food of 50 could grow by 2 and gets 0.8 of that; one of 90 would get 0.89 and keeps 1; one
    /// of 200 shrinks to the full 0.5. The lowering uses the unscaled height: -(100 - 40) / 2 =
    /// -30.
    /// </summary>
    [Theory]
    [InlineData(50, 50, 1.6f, -25)]
    [InlineData(200, 50, 0.5f, -25)]
    [InlineData(90, 40, 1, -30)]
    [InlineData(90, 100, 1, 0)]
    public void A_food_is_fitted_to_its_place_and_lowered_also_again_and_while_it_bounces(float width, float height, float scale, float y)
    {
        var food = Boxed(width, height);
        var place = new SceneObject("Place");
        place.AddComponent<BoxCollider2D>().Size = new(100, 100);
        // The second visit starts with a food already scaled and bouncing again, and neither may
        // change the result.
        for (var visit = 0; visit < 2; visit++)
        {
            food.Transform.Bounce();
            Host.Step(3);
            new QX_SetFoodScale { currentFood = food, currentPlace = place, multip = 0.8f, fixYPos = true }.Enter();
            Assert.Equal(new Vector3(scale, scale, 1), food.Transform.LocalScale);
            Assert.Equal(y, food.Transform.LocalPosition.y);
        }
    }

    [Fact]
    public void A_heavy_food_that_was_kept_in_view_for_long_falls_from_rest_and_keeps_its_speed_to_the_side()
    {
        AddCamera().Size = 384;
        var food = new SceneObject("Food");
        var body = food.AddComponent<Body>(b => b.GravityScale = 100);
        var keep = new QX_WRC_ClampFoodY { Owner = food };
        keep.Enter();
        body.Velocity = new(60, 0);
        for (var frame = 0; frame < 60; frame++)
        {
            Host.Step();
            keep.LateUpdate();
        }
        Assert.Equal(60, food.Transform.Position.x, 3f);
        // LateUpdate is no longer called, which lets the food go. Six frames from rest make a
        // small fall, while speed gathered during the second before would carry it far lower.
        Host.Step(6);
        Assert.InRange(food.Transform.Position.y, -20, -0.1f);
    }

    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(-0.5f, -1)]
    public void A_factor_scales_or_mirrors_a_thing_also_while_it_bounces(float factor, float width)
    {
        var car = new SceneObject("Car");
        car.Transform.LocalScale = new(2, 2, 1);
        car.Transform.Bounce();
        Host.Step(3);
        // The factor applies to the resting scale of 2, not to what the bounce shows after three
        // frames, and its sign goes to the width alone.
        new QX_WRC_SetScaleMoveObject { Owner = car, getScale = factor }.Enter();
        Host.StepSeconds(1);
        Assert.Equal(new Vector3(width, 1, 1), car.Transform.LocalScale);
    }

    [Fact]
    public void A_letter_that_is_listed_twice_fills_only_its_first_slot()
    {
        var foods = SandwichTests.Stack("ABA").Transform.Children.Select(food => food.SceneObject).ToArray();
        var find = new QX_WRC_GetFoodByFirstLetter { foods = new(foods), lettersChar = new(["B", "A", "B"]), strorefoods = new([]) };
        find.Enter();
        // Of the two foods with A the later one is taken; the second B finds none left and gives
        // null, so the result is as long as the letters.
        Assert.Equal([foods[1], foods[2], null], find.strorefoods.Items);
    }

    [Fact]
    public void Sleds_keep_their_distance_when_the_window_becomes_narrower()
    {
        Rng.Seed(1);
        Host.Resize(1680, 720);
        StartGame("WINTER_CANNON");
        for (var second = 0; second < 30; second++)
        {
            Host.StepSeconds(1);
            if (second == 9) Host.Resize(1024, 768);
            var places = Host.Find("Traffic").Transform.Children.Select(car => car.Position).OrderBy(place => place.x).ToList();
            // GroupBy keeps the order of x, so Zip pairs direct neighbours on one way.
            foreach (var way in places.Where(place => place.y > -1000).GroupBy(place => place.y))
                Assert.All(way.Zip(way.Skip(1)), pair => Assert.True(pair.Second.x - pair.First.x > 450));
        }
    }

    [Fact]
    public void A_snowball_that_comes_after_the_third_right_food_is_no_mistake()
    {
        Rng.Seed(1);
        StartGame("WINTER_CANNON");
        // The wait also ends at the third hit, when there may be no next food; the inner condition
        // then prevents a tap without a target.
        PlayToEnd("""
            repeat until $$WINTER_CANNON/hits = 3
              wait $$WINTER_CANNON/next or $$WINTER_CANNON/hits = 3
              if $$WINTER_CANNON/next
                tap $$WINTER_CANNON/next
                wait 0.3
              end
            end
            expect Game in Build
            """);
        foreach (var sled in Host.Find("Traffic").Transform.Children) StateMachine.Send(sled.SceneObject, "HIT", "Load");
        Host.Step(2);
        Assert.False(Host.Hears("WRONG"));
    }
}
