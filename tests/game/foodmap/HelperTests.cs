/*
 * Checks single parts of the toolkit without the map around them: the fader, the food loaders, the
 * actions of state machines, the buttons and the fitting of food to a flask. Most tests build
 * scene objects by hand, call a part or send it touch messages, and step frames until the result
 * can be read. The tests of character animations write a clip, an animator plan and a scene as
 * text first, and only then load the scene, which needs all three.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Widgets;
using Button = Kelvo.ToolKit.FoodMap.Button;
using FoodCollider = Kelvo.ToolKit.Actions.FoodCollider;
using Slider = Kelvo.ToolKit.FoodMap.Slider;

namespace JollyDish.Tests.FoodMap;

public sealed class HelperTests : GameTest
{
    [Fact]
    public void A_cover_stays_even_right_after_the_screen_was_uncovered()
    {
        var image = new SceneObject("Image").AddComponent<Image>();
        var fader = new SceneObject("Fader").AddComponent<Fader>(added => added.images = [image]);
        fader.Cover();
        // The screen is covered again five frames into the uncovering. If the earlier fade went
        // on, the image would end up transparent or inactive.
        fader.Hide();
        Host.Step(5);
        fader.Cover();
        Host.StepSeconds(1);
        Assert.Equal((true, 1f), (image.SceneObject.ActiveSelf, image.Color.a));
    }

    [Fact]
    public void Loading_by_count_takes_every_allowed_food_once_and_equips_it_like_the_reference()
    {
        var etalon = new SceneObject("Etalon", typeof(EmptyBehaviour));
        var parent = new SceneObject("Foods");
        etalon.Transform.LocalScale = new(2, 2, 1);
        etalon.AddComponent<Animation>(player => player.Clip = new() { Length = 1, Wrap = WrapMode.Loop });
        string[] rows = ["GRAPES_PURPLE", "TOMATO", "GRAPES_PINK", "BANANA", "LEMON"];
        List<string> excluded = [];
        // Both calls add to the same list. Of the five rows only two remain, in the order of the
        // table.
        FoodException.SetRedFood(excluded);
        FoodException.SetHighFood(excluded);
        var table = new LetterContainer { Letters = [.. rows.Select(id => new Letter { FoodName = id, LetterName = id[..1] })] };
        new LoadByFoodCount(
            new("en", etalon, parent, FoodCollider.BoxCollider, false, false, false, true, table, [], [], excluded, 1)).Load();

        Assert.Equal(["GRAPES_PURPLE", "LEMON"], parent.GetRootChild().Select(food => food.Name));
        var lemon = parent.GetRootChild()[1];
        // The letter comes from the row, where id[..1] turns LEMON into L, and the scale of 2 from
        // the reference. So do the extra component and the running animation, while the collider
        // is the kind asked for.
        Assert.Equal(("L", 2f), (lemon.GetComponent<FoodLangManager>()!.OriginalLetter, lemon.Transform.LocalScale.x));
        Assert.True(lemon.GetComponent<BoxCollider>() && lemon.GetComponent<EmptyBehaviour>() && !lemon.GetComponent<PolygonCollider2D>());
        Assert.True(lemon.GetComponent<Animation>()!.IsPlaying);
        AssertSilent();
    }

    [Fact]
    public void A_chosen_food_grows_itself_and_not_the_reference()
    {
        var etalon = new SceneObject("Etalon");
        var body = Child(etalon, "BODY");
        // The reference scales its own child. Copied as it stands, this link would make a press on
        // the lemon grow the reference's body, so the copy has to point to the lemon's first child
        // instead.
        etalon.AddComponent<ButtonSelectReaction>(reaction => reaction.scaleObj = body);
        Host.Step();
        var parent = new SceneObject("Foods");
        new CopyFoodLoader("en", etalon, parent, "BoxCollider", false, false, false, false, new(), [], ["LEMON"], [], 0, false, [], [], [])
            .Initialize();
        var lemon = parent.FirstChild()!;
        var reaction = lemon.GetComponent<ButtonSelectReaction>()!;
        Assert.Equal((lemon.FirstChild(), lemon), (reaction.scaleObj, reaction.animObj));
    }

    [Fact]
    public void Named_foods_are_loaded_in_spite_of_the_exclusions()
    {
        // The food is the first row of the built-in collection and is passed twice, as a food to
        // load and as one to exclude. The name has to win.
        var id = LetterCollection.GetIt("en", false).Letters[0].FoodName;
        var parent = new SceneObject("Foods");
        new CopyFoodLoader("en", new("Etalon"), parent, "SphereCollider", false, false, false, false, new(), [], [id], [], 0, true, [], [],
            [id])
            .Initialize();
        // Several copies of the food would pass, but another name or an empty parent would not.
        Assert.Equal(id, parent.GetRootChild().Select(food => food.Name).Distinct().Single());
    }

    /// <summary>The tomato had a colour tag in the older editions, but no template. The donut is newer, and has a tag of its own.</summary>
    [Fact]
    public void Foods_take_their_old_names_and_tags_as_far_as_they_have_some()
    {
        var parent = new SceneObject("Foods");
        List<string> foods = ["LEMON", "TOMATO", "DONUT"];
        // The two arguments that are true here and false in the other tests ask for the old names
        // and tags. LEMON shows both changes, while TOMATO and DONUT keep their names and change
        // only their tags.
        new CopyFoodLoader("fr", new("Etalon"), parent, "BoxCollider", true, true, false, false, new(), [], foods, [], 0, false, [], [], [])
            .Initialize();
        string[] expected = ["LEMON_PERS_CONTROL YEL", "TOMATO RED", "DONUT PINK"];
        Assert.Equal(expected, parent.GetRootChild().Select(food => $"{food.Name} {food.Tag}"));
        AssertSilent();
    }

    [Fact]
    public void A_character_animation_is_started_once_more_than_its_loops_at_every_visit()
    {
        Author("resources/Hop.clip.yaml", "length: 1\ntracks: { self at.y: [[0, 0], [1, 1]] }");
        Author("resources/Hero.animator.yaml", "start: Idle\nstates: { Idle: {}, Hop: { clip: Hop } }");
        Author("scenes/Stage.yaml", """
            - name: Hero
              with:
                Animator: { plan: Hero }
                StateMachine:
                  states:
                    Rest: { on: { GO: Hop } }
                    Hop:
                      do: [ CharacterAnimController: { characterObject: self, animationName: Hop, loops: 2, onAnimationFinished: DONE } ]
                      on: { DONE: Rest }
            """);
        Host.Load("Stage");
        var machine = Search.First<StateMachine>()!;
        // The second visit has to last as long as the first, so the count of loops must begin
        // afresh whenever the state is entered. The range fits two passes of the clip: the third
        // start comes with DONE, and the state does not wait for its end.
        for (var visit = 0; visit < 2; visit++)
        {
            machine.RaiseEvent("GO");
            Assert.InRange(Host.StepUntil(() => machine.ActiveState == "Rest"), 120, 126);
        }
        AssertSilent();
    }

    [Fact]
    public void A_slow_character_animation_is_played_to_its_end_before_it_is_repeated()
    {
        Author("resources/Hop.clip.yaml", "length: 1\ntracks: { self at.y: [[0, 0], [1, 1]] }");
        Author("resources/Hero.animator.yaml", "states: { Hop: { clip: Hop, speed: 0.5 } }");
        Author("scenes/Stage.yaml", """
            - name: Hero
              with:
                Animator: { plan: Hero, speed: 0.5 }
                StateMachine:
                  states:
                    Hop: { do: [ CharacterAnimController: { characterObject: self, animationName: Hop, loops: 1 } ] }
            """);
        Host.Load("Stage");
        var hero = Host.Find("Hero").Transform;
        // The speeds of the state and the animator multiply to 0.25, so the clip of one second
        // lasts four. After 3.9 seconds the height is 3.9 / 4, or about 0.98. After 4.3 seconds
        // the repeat has run for 0.3 and the height is about 0.08. A repeat timed by the bare
        // length of the clip would have started too early.
        Host.StepSeconds(3.9f);
        Assert.InRange(hero.LocalPosition.y, 0.9f, 1);
        Host.StepSeconds(0.4f);
        Assert.InRange(hero.LocalPosition.y, 0, 0.2f);
    }

    [Fact]
    public void A_character_that_waits_to_be_animated_still_moves_after_its_state_was_left()
    {
        Author("resources/Hop.clip.yaml", "length: 1\ntracks: { self at.y: [[0, 0], [1, 1]] }");
        Author("resources/Hero.animator.yaml", "states: { Rest: {}, Hop: { clip: Hop } }");
        Author("scenes/Stage.yaml", """
            - name: Hero
              with:
                Animator: { plan: Hero }
                StateMachine:
                  states:
                    Greet:
                      do:
                        - CharacterAnimController: { characterObject: self, animationName: Hop, animationDelay: 0.5, onAnimationFinished: DONE }
                        - SendEvent: { sendEvent: ON }
                      on: { ON: Play }
                    Play: { on: { DONE: End } }
                    End: {}
            """);
        Host.Load("Stage");
        var machine = Search.First<StateMachine>()!;
        // SendEvent leaves the Greet state at once, while the animation still waits for its delay
        // of 0.5 seconds. After one second in all, the clip has run for about half its length,
        // hence a height near 0.5. DONE has reached the Play state by then, so it does not wait
        // for the end of the clip.
        Host.StepSeconds(0.4f);
        Assert.Equal("Play", machine.ActiveState);
        Host.StepSeconds(0.6f);
        Assert.Equal("End", machine.ActiveState);
        Assert.InRange(Host.Find("Hero").Transform.LocalPosition.y, 0.4f, 0.6f);
    }

    [Fact]
    public void Components_can_be_removed_together_with_those_that_they_need()
    {
        var crab = new SceneObject("Crab", typeof(CrabAnimation), typeof(BoxCollider));
        // The type that is passed is the one to keep. The others must go in an order that removes
        // a component before those it needs.
        crab.RemoveAllComponents(typeof(BoxCollider));
        Assert.Equal([typeof(Transform), typeof(BoxCollider)], crab.GetComponents<Component>().Select(component => component.GetType()));
        AssertSilent();
    }

    [Fact]
    public void The_first_of_the_nearest_children_of_the_name_is_found()
    {
        var parent = new SceneObject("Parent");
        SceneObject At(string name, float x) => Child(parent, name).SetPositionX(x);
        // The table is nearest but has the wrong name. The seats at -5 and 5 are equally far away,
        // so the earlier child wins, and the distance is reported without a sign.
        SceneObject[] children = [At("Seat", 9), At("Table", 1), At("Seat", -5), At("Seat", 5)];
        var action = new GetNearestSceneObjectWithName
        {
            Owner = parent,
            parentObjectToSearchIn = parent,
            nameToSearch = "Seat",
            result = new(null),
            resultDistance = 0f,
        };
        action.Enter();
        Assert.Equal((children[2], 5f), (action.result.Value, action.resultDistance.Value));
    }

    [Fact]
    public void Quick_presses_leave_a_button_its_size()
    {
        var button = new SceneObject("Button", typeof(Button));
        // Four pairs of press and release become eight messages, five frames apart, so each
        // animation is cut short by the next.
        foreach (var message in Enumerable.Repeat<string[]>(["OnMouseDownMT", "OnMouseUpMT"], 4).SelectMany(pair => pair))
        {
            button.SendMessage(message);
            Host.Step(5);
        }
        // The button is still smaller than normal, which shows that the last animation was running
        // when the presses ended. It must then return to exactly 1, not to a size picked up on the
        // way.
        Assert.True(button.Transform.LocalScale.x < 1);
        Host.StepSeconds(0.3f);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
    }

    [Fact]
    public void A_mirrored_button_shrinks_on_all_sides_when_it_is_pressed()
    {
        var button = new SceneObject("Next", typeof(Button));
        button.Transform.LocalScale = new(-1, 1, 1);
        button.SendMessage("OnMouseDownMT");
        Host.StepSeconds(0.4f);
        // The scale is multiplied by 0.9, which keeps the sign of the mirrored side. Subtracting
        // 0.1 would give -1.1 there and make the button wider.
        Assert.Equal(new Vector3(-0.9f, 0.9f, 0.9f), button.Transform.LocalScale);
    }

    [Fact]
    public void The_copy_of_a_switch_that_is_on_can_be_switched_off()
    {
        var model = new SceneObject("Switch").AddComponent<Slider>();
        // The model is switched on before it is copied, so the first switch of the copy has to
        // turn it off. This fails if the copy does not take over the state.
        model.SwitchState();
        var copy = SceneObject.Clone(model.SceneObject).GetComponent<Slider>()!;
        copy.SwitchState();
        Assert.False(copy.IsSwitchedOn);
    }

    /// <summary>A scene may hide the button for a finished level in a scale of 0 until the level is over.</summary>
    [Fact]
    public void The_button_for_a_finished_level_keeps_the_size_that_its_scene_has_given_it()
    {
        var button = new SceneObject("Done");
        button.Transform.LocalScale = Vector3.Zero;
        button.AddComponent<NavigationButtonLevelComplete>();
        // The size changes after the component was added. A button that remembered its size at
        // that moment would shrink to 0 after the release.
        button.Transform.LocalScale = Vector3.One;
        foreach (var message in (string[])["OnMouseDownMT", "OnMouseUpMT"])
        {
            button.SendMessage(message);
            Host.StepSeconds(0.4f);
        }
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
    }

    [Fact]
    public void A_button_that_hides_itself_when_it_is_touched_comes_back_in_its_size()
    {
        var button = new SceneObject("Button").AddComponent<CloseButton>().SceneObject;
        // The button is its own element to close, so the second message hides it before the
        // release arrives and cuts its animation off. It must not come back in the pressed size.
        button.GetComponent<CloseButton>()!.SetUiElement(button.GetComponent<CloseButton>()!);
        foreach (var message in (string[])["OnMouseDownMT", "OnMouseUpAsButtonMT", "OnMouseUpMT"]) button.SendMessage(message);
        Host.StepSeconds(0.4f);
        button.SetActive(true);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
    }

    [Fact]
    public void A_place_that_was_hidden_while_it_was_empty_still_fits_its_food_to_the_flask()
    {
        var flask = new SceneObject("Flask").AddComponent<MeshFilter>();
        // The triangle is 100 wide and 100 high, and the food below measures 200 by 200, so the
        // place has to shrink to 100 / 200, or 0.5.
        flask.SharedMesh = new() { Vertices = [new(-50, -50), new(-50, 50), new(50, 50)], Triangles = [0, 1, 2] };
        flask.SceneObject.AddComponent<MeshRenderer>();
        var place = new SceneObject("Place");
        place.AddComponent<CalculateFoodSizeInPlace>(fit => fit.flask = flask.SceneObject);
        Host.Step();
        // The fitting has already begun to wait for food when the place is hidden. The food is
        // added only after the place is shown again, so the wait has to be taken up anew.
        place.SetActive(false);
        place.SetActive(true);
        Child(place, "Food").AddComponent<BoxCollider>().Size = new(200, 200, 1);
        Host.Step(2);
        Assert.Equal(0.5f, place.Transform.LocalScale.x);
    }
}
