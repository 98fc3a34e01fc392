/*
 * Builds small scenes and graphs in code and checks how shell components answer them: views,
 * button bars, the back key, the rating prompt, masks and branching actions. The component tests
 * assemble objects, mostly advance the Host so that the components can run, and then read the
 * objects or AppState. The graph tests pass an action as text to Run and look at the state or the
 * part it leaves behind. Objects that must outlive a change of scene go through Scenes.Keep before
 * Scenes.Load.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.AppFlow;
using Kelvo.ToolKit.CategoryMap;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.CategoryMap;

/// <summary>The components of the older maps that no scene of ours carries.</summary>
public class OlderShellTests : KitTest
{
    [Fact]
    public void A_view_is_placed_before_the_camera_and_an_emptied_container_frees_the_app()
    {
        // The camera stands off centre so that the expected x of 30 can only come from following
        // it; a view left at the origin would show 0.
        AddCamera(x: 30).Size = 1340;
        var container = new SceneObject().AddComponent<QJ_UIContainerState>().SceneObject;
        var view = Child(container, "rateUsUIView");
        // The view is brought to the front, which neither adds nor removes one.
        view.Transform.SiblingIndex = 0;
        AppState.instance.uiViewMode = VornAppUIViewMode.ReviewView;
        Host.Step(3);
        AssertNear(new(30, 0, -998), view.Transform.Position);
        AssertNear(new(2, 2, 0.01f), view.Transform.LocalScale);
        // Both passes end with an empty container, yet only the second clears the flag. The first
        // destroys the view itself and expects isShowUIView to stay true. The second adds a child
        // "Note", gives it three frames to be noticed, destroys it and expects false.
        foreach (var (gone, stillOpen) in new[] { (view, true), (null, false) })
        {
            var removed = gone ?? Child(container, "Note");
            Host.Step(3);
            EngineObject.Destroy(removed);
            Host.Step(3);
            Assert.Equal(stillOpen, AppState.instance.isShowUIView);
        }
    }

    [Fact]
    public void Buttons_are_shown_by_scene_also_while_their_bar_is_hidden()
    {
        foreach (var scene in (string[])["GAME", "ICONS"]) Author($"scenes/{scene}.yaml", "- { name: Floor }");
        var bar = new SceneObject("Bar");
        var button = Child(bar, "Button");
        bar.AddComponent<UIComponentsController>(controller =>
        {
            controller.exceptScenes = ["ICONS"];
            controller.UIButtons = [button];
        });
        // The bar has to survive the loads below, because the same button is read after each of
        // them.
        Scenes.Keep(bar);
        Host.Step(2);
        // The button is hidden before a scene is loaded, so the true expected for GAME must be the
        // work of the load.
        Assert.False(button.ActiveSelf);
        // ICONS comes last in each round, so the round with the hidden bar starts from a hidden
        // button and has to switch it on again. ActiveSelf is the button's own flag and can be
        // true under an inactive bar.
        foreach (var barIsShown in (bool[])[true, false])
        {
            bar.SetActive(barIsShown);
            foreach (var (scene, isShown) in ((string, bool)[])[("GAME", true), ("ICONS", false)])
            {
                Scenes.Load(scene);
                Host.Step(3);
                Assert.Equal(isShown, button.ActiveSelf);
            }
        }
        AssertSilent();
    }

    [Fact]
    public void The_back_key_climbs_the_tree_of_scenes_whose_nodes_choose_the_buttons_and_quits_at_the_top()
    {
        foreach (var scene in (string[])["TOP", "ROOM"]) Author($"scenes/{scene}.yaml", "- { name: Floor }");
        // The object tree mirrors the scenes: a node belongs to the scene of the same name, and
        // its parent names the scene the back key leads to. ROOM under TOP therefore means that
        // Escape in ROOM loads TOP.
        var root = new SceneObject("TOP");
        var buttons = new SceneObject();
        root.AddComponent<WJ_SceneSetting>().buttons = [ButtonsNames.settingsButton];
        Child(root, "ROOM").AddComponent<WJ_SceneSetting>().buttons = [ButtonsNames.backButton, ButtonsNames.repeatButton];
        // The manager finds buttons by name, so there is one child for each enum member, named
        // exactly like it.
        foreach (var name in Enum.GetNames<ButtonsNames>()) Child(buttons, name);
        root.AddComponent<WJ_ButtonsManager>(manager =>
        {
            manager.root = root;
            manager.buttons = buttons;
        });
        root.AddComponent<WJ_EscapeButton>().root = root;
        Scenes.Keep(root);
        Scenes.Keep(buttons);
        // Lists the active buttons in child order, which is the order of Enum.GetNames and not
        // that of a node's own array.
        string Shown() => string.Join(' ', buttons.Transform.Children.Where(button => button.SceneObject.ActiveSelf).Select(b => b.Name));

        Scenes.Load("ROOM");
        Host.Step(2);
        Assert.Equal("backButton repeatButton", Shown());
        Host.Tap(Keys.Escape);
        Host.Step(2);
        // The first Escape changes the scene and the buttons but must not quit; the root has no
        // parent to climb to, so the second one does.
        Assert.Equal(("TOP", "settingsButton", false), (Scenes.Active!.Name, Shown(), Game.Quitting));
        Host.Tap(Keys.Escape);
        Assert.True(Game.Quitting);
    }

    [Fact]
    public void The_back_key_closes_an_open_view_without_quitting_the_game()
    {
        Author("scenes/TOP.yaml", "- { name: Floor }");
        var root = new SceneObject("TOP");
        // With TOP loaded and TOP as the root, Escape would quit the game, as the test above
        // shows. Quitting staying false thus proves that the open view took the key.
        root.AddComponent<WJ_EscapeButton>().root = root;
        Scenes.Keep(root);
        Scenes.Load("TOP");
        Host.Step(2);
        AppState.instance.uiViewMode = VornAppUIViewMode.InfoView;
        var view = new SceneObject("View");
        Child(view, "Close").AddComponent<CloseUIView>(button =>
        {
            // The button names the same mode that AppState was given above, and isHookEsc lets it
            // answer the key as well as a touch.
            button.UIViewMode = VornAppUIViewMode.InfoView;
            button.isHookEsc = true;
        });
        Host.Step(2);
        Host.Tap(Keys.Escape);
        Host.StepSeconds(1);
        // The variable still holds a reference; the cast to bool tells whether the engine object
        // behind it is alive.
        Assert.Equal((false, false), ((bool)view, Game.Quitting));
    }

    [Fact]
    public void A_pressed_button_returns_to_the_size_that_fits_the_camera()
    {
        AddCamera().Size = 768;
        var button = new SceneObject();
        button.AddComponent<WJ_RepeatButton>();
        button.AddComponent<ChangeScaleDependsOnAspect>();
        // Twice the camera size of 768 gives a fitting scale of 1536 / 768 = 2. The press enlarges
        // that to 2.1, and the release must go back to 2, not to the 1 the button was made with.
        Camera.Main!.Size = 1536;
        Host.Resize(1600, 900);
        button.SendMessage("OnMouseDownMT");
        AssertNear(new(2.1f, 2.1f, 1), button.Transform.LocalScale);
        button.SendMessage("OnMouseUpMT");
        AssertNear(new(2, 2, 1), button.Transform.LocalScale);
    }

    [Fact]
    public void A_button_that_was_pressed_while_it_grew_in_has_its_full_size()
    {
        var button = new SceneObject();
        button.AddComponent<WJ_RepeatButton>();
        // The press happens at 0.3 and the growth ends at 1 while the button is held. A release
        // that restored the size seen at the press would leave it at 0.3 for good.
        button.Transform.LocalScale = new(0.3f, 0.3f, 1);
        button.SendMessage("OnMouseDownMT");
        button.Transform.LocalScale = Vector3.One;
        button.SendMessage("OnMouseUpMT");
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
    }

    [Theory]
    [InlineData(RateUsActions.TryShow, false)]
    [InlineData(RateUsActions.ForceShow, true)]
    public void Graphs_hear_when_the_rating_prompt_is_gone_or_was_not_due(RateUsActions action, bool shown)
    {
        StartGame("VIEWS");
        Host.StepSeconds(2);
        // The table only brings a machine that counts; the prompt's view is among the game's own files.
        var shipped = Assets.Folder;
        Run("XQ_IsEditor: {}");
        Assets.Folder = shipped;
        var controller = new SceneObject().AddComponent<RateUsController>();
        var second = new SceneObject().AddComponent<RateUsController>();
        controller.FsmEvent = "PING";
        string Pings() => $"{Part("Plate").GetComponent<StateMachine>()!.Find("pings")}";

        controller.SetRateUsSettings(action);
        Host.Step(2);
        // When no prompt is due the event goes out at once, so one ping is counted; a forced
        // prompt holds it back until it closes. In both cases the second controller is gone,
        // leaving one in charge.
        Assert.Equal((shown ? "0" : "1", false), (Pings(), (bool)second));
        // No view exists in the case that was not due, hence the null check. The count must then
        // stay at 1, so the event is not sent a second time.
        Search.First<RateAppUIView>()?.Close();
        Host.Step(2);
        Assert.Equal("1", Pings());
    }

    /// <summary>
    /// The mask starts at 4 by 2. The first action sets a size and without a scale changes nothing;
    /// the second multiplies by 2 to 8 by 4 or, with big set, divides to 2 by 1.
    /// </summary>
    [Theory]
    [InlineData("OmnixSetScaleMask: { go: Plate, scale: [5, 6] }", 5, 6)]
    [InlineData("OmnixSetScaleMask: { go: Plate }", 4, 2)]
    [InlineData("Omnix_ScaleMask: { go: Plate, scale: 2 }", 8, 4)]
    [InlineData("Omnix_ScaleMask: { go: Plate, scale: 2, big: true }", 2, 1)]
    public void Graphs_give_a_mask_another_size(string action, float width, float height)
    {
        Run(action);
        // The mask is added between Run and Again, so the action meets it just once; two passes
        // would turn 8 by 4 into 16 by 8.
        var mask = Part("Plate").AddComponent<Omnix_MaskSettingsTool>(made => made.PositionSize = new(0, 0, 4, 2));
        Again();
        Assert.Equal((width, height), (mask.PositionSize.z, mask.PositionSize.w));
    }

    /// <summary>
    /// A branch without an event is allowed: with no network and only isTrue given, the action
    /// sends nothing and the graph ends in Done. The platform case ignores the reach.
    /// </summary>
    [Theory]
    [InlineData("ZJ_InternetTest: { Internet: YES, NoInternet: NO }", Reach.Local, "Yes")]
    [InlineData("ZJ_InternetTest: { Internet: YES, NoInternet: NO }", Reach.None, "No")]
    [InlineData("ZJ_InternetConnection: { isTrue: YES, isFalse: NO }", Reach.None, "No")]
    [InlineData("ZJ_InternetConnection: { isTrue: YES }", Reach.None, "Done")]
    [InlineData("ZJ_ComparePlatform: { isAndroid: YES, isIOS: NO }", Reach.None, "Yes")]
    public void Graphs_branch_on_the_network_and_the_platform(string action, Reach reach, string state)
    {
        Network.Setting = reach;
        Run(action);
        Expect(state);
    }
}
