/*
 * Exercises camera fitters, sliding menus, draggable pillows, contacts, taps and particle drains
 * as parts of a running scene. A test describes its objects in inline text for Make, Run or
 * Author, moves the host on by frames, feeds it pointer, touch or key input, and then compares the
 * resulting state. Time passes only through the Host calls, so a check made too early sees a slide
 * or a contact half done. Window size, gravity and the pointer belong to the scene and not to one
 * object, which is why tests set the window size before they build what depends on it.
 */
using JD2;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests;

public sealed class SceneBehaviourTests : MovingTest
{
    // The pointer follows the mouse only from its first use on.
    public SceneBehaviourTests() => InputMT.GetMouseButton();

    /// <summary>
    /// The height is 900 throughout, so the width picks the aspect: 1200 is 1.33, 1350 is 1.5, 1600
    /// is 1.78 and 1755 is 1.95. XcamSize and XcamPosY beat the shift in the JD1 kind, while JD2 is
    /// given the same values and ignores them. Of the overrides, the one for 1.5 applies at 1.78,
    /// not the one for 0; if it names no size, the size is 768.
    /// </summary>
    [Theory]
    [InlineData("XQ_CorrectCamera: {}", 1600, 681, -82)]
    [InlineData("XQ_CorrectCamera: {}", 1200, 786, 0)]
    [InlineData("JD1_CorrectCameraSizeAndPos: { XcamSize: 600, XcamPosY: 9, CameraYShift: -40 }", 1755, 600, 9)]
    [InlineData("JD1_CorrectCameraSizeAndPos: { CameraYShift: -40 }", 1755, 681, -40)]
    [InlineData("JD2_CorrectCameraSizeAndPos: { XcamSize: 600, XcamPosY: 9, CameraYShift: -40 }", 1755, 681, -40)]
    [InlineData("JD3_CorrectCameraSizeAndPos: { CameraYShift: -40 }", 1755, 620, -40)]
    [InlineData("JD3_CorrectCameraSizeAndPos: { CameraYShift: -40 }", 1350, 683, -40)]
    [InlineData("JD3_CorrectCameraSizeAndPos: { CameraYShift: -40 }", 1200, 768, 0)]
    [InlineData("JD3_CorrectCameraSizeAndPos: { OverrideData: [{ Aspect: 0, OrtographicSize: 9 }, "
        + "{ Aspect: 1.5, OrtographicSize: 500, Shift: [0, 3] }] }", 1600, 500, 3)]
    [InlineData("JD3_CorrectCameraSizeAndPos: { OverrideData: [{ Aspect: 1.5, Shift: [0, 3] }] }", 1600, 768, 3)]
    public void Cameras_fit_the_window_whatever_it_was_before(string fitter, int width, float size, float y)
    {
        var camera = Make($$"""{ at: [0, 0, -1000], with: { Camera: {}, {{fitter}} } }""").GetComponent<Camera>()!;
        // The window is first made wider and narrower, so a fitter that builds on its last result
        // instead of its starting values ends up with a wrong size or height.
        foreach (var each in new[] { 2000, 1000, 1500, width })
        {
            Host.Resize(each, 900);
            Host.Step();
        }
        Assert.Equal((size, new Vector3(0, y, -1000)), (camera.Size, camera.Transform.Position));
    }

    [Theory]
    [InlineData("JD1_")]
    [InlineData("JD3_")]
    public void A_camera_that_the_game_has_moved_stays_there_when_the_window_changes(string edition)
    {
        Host.Resize(1200, 900);
        var camera = Make($$"""{ at: [7, 5, -1000], with: { Camera: {}, {{edition}}CorrectCameraSizeAndPos: {} } }""").Transform;
        Host.Step();
        // The first fit replaces the authored 7 and 5 by 0 but leaves the depth alone. After that
        // the position belongs to the game.
        Assert.Equal(new Vector3(0, 0, -1000), camera.Position);
        camera.Position = new(3000, 0, -1000);
        Host.Resize(1100, 900);
        Host.Step();
        Assert.Equal(new Vector3(3000, 0, -1000), camera.Position);
    }

    [Theory]
    [InlineData("FittedCamera: {}")]
    [InlineData("CameraAdaptation: { aspects: [{ ratio: [1.5, 2], position: [0, 0, -1000], orthographicSize: 681 }] }")]
    public void A_button_in_the_corner_of_a_fitted_view_is_in_view_from_the_start(string fitter)
    {
        Host.Resize(1600, 900);
        // The button stands before the camera in the scene, and the camera's own size is 768. The
        // button must still be placed by the fitted size.
        Author("scenes/Corner.yaml", $$"""
            - name: Button
              with:
                BoxCollider: { size: [100, 100, 1] }
                StateMachine: { states: { Go: { do: [ WJ_PositionGUIElements: {} ] } } }
            - { name: View, tag: MainCamera, at: [0, 0, -1000], with: { Camera: { size: 768 }, {{fitter}} } }
            """);
        Scenes.Load("Corner");
        Host.Step(2);
        // Half the view's height less half the button's 100 gives 631. With the unfitted 768 it
        // would be 718.
        Assert.Equal(681 - 50, Search.Find("Button")!.Transform.Position.y);
    }

    [Fact]
    public void A_press_that_is_broken_off_opens_no_menu()
    {
        var panel = Make("with: { BoxCollider2D: { size: [100, 100] }, "
            + "MenuSlider: { openedPosition: [200, 0], noReturnPercentToOpen: 0.5, attractionSpeed: 1200, startScale: [1, 1, 1] } }");
        Host.Step();
        Host.TouchDown(1, Pixel(0, 0));
        Host.Step(3);
        // Focus is lost while the finger is still down on the menu. A finished tap would open it,
        // so the press has to be dropped and not treated as a release.
        Host.Focus(false);
        Host.StepSeconds(1);
        Assert.Equal((SlideStates.Closed, 0f), (panel.GetComponent<MenuSlider>()!.State, panel.Transform.Position.x));
    }

    [Fact]
    public void A_flick_that_ends_beside_a_menu_opens_it()
    {
        var panel = Make("with: { BoxCollider2D: { size: [100, 100] }, MenuSlider: { openedPosition: [0, 200], "
            + "blockCoordinats: { x: true }, noReturnPercentToOpen: 0.5, attractionSpeed: 1200, startScale: [1, 1, 1] } }");
        Host.Step();
        // The pull runs along x, which is blocked, and ends at 200, far outside a collider that
        // reaches 50 from its centre. The release must still reach the menu that was pressed.
        Host.Drag(Pixel(0, 0), Pixel(200, 0), 5);
        Host.StepSeconds(1);
        Assert.Equal(SlideStates.Opened, panel.GetComponent<MenuSlider>()!.State);
    }

    [Fact]
    public void A_menu_springs_back_from_a_short_pull_opens_on_a_long_one_and_closes_on_a_tap()
    {
        var panel = Make("""
            with:
              BoxCollider2D: { size: [100, 100] }
              MenuSlider:
                { openedPosition: [200, 0], hidePosition: [400, 0], blockCoordinats: { y: true }, noReturnPercentToOpen: 0.5,
                  attractionSpeed: 1200, startScale: [1, 1, 1], destinationScale: [2, 2, 1], timeForScale: 0.1 }
            """);
        var menu = panel.GetComponent<MenuSlider>()!;
        var told = "";
        menu.blockEvent.Add(() => told += "+");
        menu.unblockEvent.Add(() => told += "-");
        Host.Step();

        // The threshold is half of the way to 200, so a pull of 80 springs back and the next one,
        // of 120, opens. The first pull blocks and unblocks again (+-), the second blocks and
        // stays so while the menu is open (+-+), and the closing tap adds the last minus. The 60
        // along y must leave no trace.
        Host.Drag(Pixel(0, 0), Pixel(80, 60), 30);
        Expect(SlideStates.Closed, 0, 1, "+-");
        Host.Drag(Pixel(0, 0), Pixel(120, 60), 30);
        Expect(SlideStates.Opened, 200, 2, "+-+");
        Host.Tap(panel);
        // Closing goes out by way of hidePosition at 400 before the menu is back at 0, so the test
        // has to catch it there on the way.
        Host.StepUntil(() => panel.Transform.Position.x == 400);
        Expect(SlideStates.Closed, 0, 1, "+-+-");

        void Expect(SlideStates state, float x, float scale, string events)
        {
            Host.StepSeconds(1);
            Assert.Equal((state, new Vector3(x, 0), scale, events),
                (menu.State, panel.Transform.Position, panel.Transform.LocalScale.x, told));
        }
    }

    [Fact]
    public void A_menu_has_its_border_only_while_it_is_open_and_comes_back_closed_when_it_was_switched_off()
    {
        var border = new SceneObject("Border").AddComponent<MeshRenderer>(part => part.SharedMaterial = new(Shaders.Picture));
        var panel = Make("with: { BoxCollider2D: { size: [100, 100] }, MenuSlider: { openedPosition: [200, 0], attractionSpeed: 1200, "
            + "startScale: [1, 1, 1], destinationScale: [1, 1, 1] } }");
        var menu = panel.GetComponent<MenuSlider>()!;
        menu.border = border.SceneObject;
        Host.Step();
        Assert.Equal(0, border.Material!.Color.a);
        Host.Tap(panel);
        Host.StepSeconds(1);
        Assert.Equal((SlideStates.Opened, 1f), (menu.State, border.Material!.Color.a));

        // No frame passes between the two calls, and a single one follows. That is too short for a
        // slide back, so the menu must be reset at once.
        panel.SetActive(false);
        panel.SetActive(true);
        Host.Step();
        Assert.Equal((SlideStates.Closed, 0f), (menu.State, border.Material!.Color.a));
    }

    [Fact]
    public void A_pillow_stops_on_one_axis_and_follows_on_the_other()
    {
        var pillow = Make("with: { BoxCollider2D: { size: [99, 99] }, "
            + "PillowMove: { _minPositionX: -50, _maxPositionX: 55 } }");
        // Ten steps of 10 along x and 20 along y. The step to 60 would pass the limit of 55 and is
        // not taken, so x rests at 50 instead of being clamped to 55, while y runs on to 200.
        Host.Drag(Pixel(0, 0), Pixel(100, 200), 10);
        AssertNear(new(50, 200), pillow.Transform.Position);
    }

    [Fact]
    public void A_heavy_pillow_that_was_held_for_long_falls_from_rest()
    {
        var pillow = Make("with: { BoxCollider2D: { size: [99, 99] }, Body: { gravityScale: 100 }, PillowMove: {} }");
        Host.Step();
        Host.Pointer.Press(Pixel(0, 0));
        Host.StepSeconds(1);
        Host.Pointer.Release();
        Host.Step(6);
        // Six frames are 0.1 seconds, in which a fall from rest at 100 times gravity covers about
        // 5 units. Had speed built up during the second of holding, it would be near 100.
        Assert.InRange(pillow.Transform.Position.y, -10, 0);
    }

    [Fact]
    public void A_firecracker_goes_off_once_at_full_volume()
    {
        Author("resources/Sounds/bang.ogg", GameSound("JUMP"));
        var firecracker = Make("with: { BoxCollider2D: { size: [99, 99] }, WJ_FirecrackerExploser: { soundName: bang } }");
        Host.Step();
        Host.Tap(firecracker);
        Host.Tap(firecracker);
        // One entry means that the second tap started no further sound.
        Assert.Equal([1], PlayingSounds.Named("bang").Select(source => source.Volume));
    }

    [Theory]
    [InlineData("TrigerEnter2D", "Ball", "Done")]
    [InlineData("TrigerEnter2D", "none", "Go")]
    [InlineData("TrigerEnter2D", "Box", "Go")]
    [InlineData("CollisionEnter2D", "Ball", "Go")]
    public void A_contact_counts_by_kind_and_tag(string kind, string tag, string state)
    {
        var o = Run($$"""XQ_TriggerEvent: { reactionType: {{kind}}, collideTag: {{tag}}, sendEvent: DONE }""");
        // A trigger reports its overlap as a trigger contact, so the case that waits for
        // CollisionEnter2D stays in Go even though the tag fits.
        o.AddComponent<BoxCollider2D>().IsTrigger = true;
        Make("{ tag: Ball, with: { Body: {}, BoxCollider2D: { size: [9, 9] } } }");
        Host.Step(5);
        Assert.Equal(state, StateOf(o));
    }

    [Fact]
    public void A_state_can_wait_for_contacts_with_different_things()
    {
        // Two actions of one type share the state. The later one, for Bomb, must not take the
        // place of the one for Ball.
        var o = Run("XQ_TriggerEvent: { reactionType: TrigerEnter2D, collideTag: Ball, sendEvent: DONE }, "
            + "XQ_TriggerEvent: { reactionType: TrigerEnter2D, collideTag: Bomb, sendEvent: LOST }");
        o.AddComponent<BoxCollider2D>().IsTrigger = true;
        Make("{ tag: Ball, with: { Body: {}, BoxCollider2D: { size: [9, 9] } } }");
        Host.Step(5);
        Assert.Equal("Done", StateOf(o));
    }

    [Fact]
    public void One_contact_leads_to_the_next_state_and_not_through_it()
    {
        const string ball = "XQ_TriggerEvent: { reactionType: TrigerEnter2D, collideTag: Ball, sendEvent: HIT }";
        const string bomb = "XQ_TriggerEvent: { reactionType: TrigerEnter2D, collideTag: Bomb, sendEvent: LOST }";
        var target = Make($$"""
            with:
              BoxCollider2D: { size: [50, 50], isTrigger: true }
              StateMachine:
                states:
                  Whole: { do: [ {{ball}} ], on: { HIT: Cracked } }
                  Cracked: { do: [ {{bomb}}, {{ball}} ], on: { HIT: Broken } }
                  Broken: {}
            """);
        Host.Step();
        // Each ball may move the machine by one state. Both states listen for Ball, so a contact
        // handed on to the state just entered would show Broken already in the first round.
        foreach (var state in new[] { "Cracked", "Broken" })
        {
            Make("{ tag: Ball, with: { Body: {}, BoxCollider2D: { size: [9, 9] } } }");
            Host.Step(5);
            Assert.Equal(state, StateOf(target));
        }
    }

    [Fact]
    public void Tilting_turns_gravity_only_while_the_scene_lasts()
    {
        var o = Make("with: { Gravity2dFromAcc: {} }");
        Host.Hold(Keys.Right);
        Host.StepSeconds(1);
        Assert.Equal(9, Physics.Gravity.Magnitude, 0.01f);
        Assert.True(Physics.Gravity is { x: > 4, y: < -4 });
        // Destroyed at once and with no frame after it, so gravity has to be restored by the
        // destruction itself.
        EngineObject.DestroyNow(o);
        Assert.Equal(new Vector2(0, -9.81f), Physics.Gravity);
    }

    [Theory]
    [InlineData("JD2_QZ_DontDestroyOnLoad", "ok", false)]
    [InlineData("JD1_QZ_DontDestroyOnLoad", "first", false)]
    [InlineData("JD1_QZ_DontDestroyOnLoad", "ok", true)]
    public void Only_the_first_of_a_kind_is_kept(string keeper, string name, bool secondLives)
    {
        var first = Make($$"""with: { {{keeper}}: {} }""");
        // The name is set before the second object exists, and for the JD1 kind it decides: with
        // "ok" the second lives, with "first" it goes. The JD2 kind removes the second even with
        // "ok".
        first.Name = name;
        var second = Make($$"""with: { {{keeper}}: {} }""");
        Host.Step();
        Assert.Equal((true, secondLives), (Scenes.IsKept(first), second.Alive));
    }

    /// <summary>
    /// The collider is 50 wide, so a tap at 0 hits the object and one at 200 misses it. The first
    /// action answers to misses alone, and the spy with button None answers to neither.
    /// </summary>
    [Theory]
    [InlineData("ZX_MouseMTDownOnOtherObject: { mouseDownEvent: DONE }", 0, "Go")]
    [InlineData("ZX_MouseMTDownOnOtherObject: { mouseDownEvent: DONE }", 200, "Done")]
    [InlineData("WJ_GetMouseButtonUp: { sendEvent: DONE }", 200, "Done")]
    [InlineData("JD2_WJ_OnMouseButtonSpy: { OnMouseButtonDown: DONE }", 200, "Done")]
    [InlineData("WJ_OnMouseButtonSpy: { button: None, OnMouseButtonDown: DONE }", 200, "Go")]
    public void Taps_become_events(string action, float x, string state)
    {
        var o = Run(action);
        o.AddComponent<BoxCollider2D>().Size = new(50, 50);
        Host.Tap(Pixel(x, 0));
        Assert.Equal(state, StateOf(o));
    }

    [Theory]
    [InlineData("WJ_OnMouseButtonSpy: { OnMouseButtonDown: PRESSED }")]
    [InlineData("WJ_OnMouseButtonSpy: { OnMouseButtonDown: OTHER }, WJ_OnMouseButtonSpy: { OnMouseButtonDown: PRESSED }")]
    [InlineData("SendOnPress: { sendEvent: PRESSED, inUpdateOnly: false }")]
    public void A_graph_can_count_presses(string actions)
    {
        // Count finishes at once and leads back to Wait, where the same press could be seen again.
        // Three taps must therefore give exactly 3. An event without a transition, such as OTHER,
        // must not use up the press.
        var o = Make($$"""
            with:
              StateMachine:
                variables: { presses: 0 }
                states:
                  Wait: { do: [ {{actions}} ], on: { PRESSED: Count } }
                  Count: { do: [ Calculate: { store: $presses, left: $presses, add: 1 } ], on: { FINISHED: Wait } }
            """);
        Host.Step();
        for (var tap = 0; tap < 3; tap++) Host.Tap(Pixel(0, 0));
        Assert.Equal(3, o.GetComponent<StateMachine>()!.Get<int>("presses"));
        AssertSilent();
    }

    [Fact]
    public void No_touch_may_begin_while_a_button_is_held()
    {
        const string check = "QZ_CheckCountTouchInProcess: { isTrue: DONE }";
        Make("with: { BoxCollider2D: { size: [100, 100] }, ButtonWidget: {} }");
        // The check gives its answer on entry, so a new machine is run before and after the touch.
        // While the button is held it sends nothing, and the state ends by FINISHED instead.
        Assert.Equal("Done", StateOf(Run(check)));
        Host.TouchDown(0, Pixel(0, 0));
        Host.Step(2);
        Assert.Equal("Finished", StateOf(Run(check)));
    }

    [Fact]
    public void Copies_for_the_finger_and_their_source_have_no_machines()
    {
        var source = Run("Delay: { seconds: 9 }");
        // The action looks the source up by this name, so it must be set before the next Run.
        source.Name = "Source";
        Run("WJ_CreateUnderfinger: { sceneObject: /Source, newObjectCount: 3, tag: Copy }");
        Assert.Equal(3, Search.AllByTag("Copy").Length);
        Assert.All(Search.AllByTag("Copy").Append(source), o => Assert.Null(o.GetComponent<StateMachine>()));
    }

    [Theory]
    [InlineData(-10, 2)]
    [InlineData(0, 5)]
    public void A_drain_takes_the_particles_that_came_after_the_start(float height, int left)
    {
        var effect = new SceneObject("Effect").AddComponent<Particles>(particles => particles.Emits = false);
        effect.Emit(new EmitValues { position = new(0, 5), velocity = default(Vector3) });
        effect.Emit(new EmitValues { position = new(0, 5), velocity = default(Vector3) });
        var drain = Make($"{{ at: [0, {height}] }}").AddComponent<Dirka>(hole => hole.PS = effect.SceneObject);
        Host.Step();
        // The two earlier particles were there at the drain's first frame, and these three were
        // not. At height -10 the drain takes the three and leaves 2; at 0 it takes none, and 5
        // remain.
        effect.Emit(3);
        drain.SceneObject.SendMessage("OnParticleHit", effect.SceneObject);
        Host.Step();
        Assert.Equal(left, effect.Count);
    }
}
