/*
 * Checks components that scale, move, hide or mark objects in menus: camera-dependent scalers,
 * buttons, bounces, delayed buttons, tabs and language-dependent views. Simple cases add a
 * component to a new object, while those that depend on loading or cloning write a small scene or
 * resource with Author first. Many tests interrupt one change of scale with another and then check
 * that the object ends in its proper size. Camera size, window size and the current language in
 * AppState are the shared inputs that the components react to.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.Shell;

public sealed class BehaviourTests : GameTest
{
    /// <summary>
    /// The camera size of 384 gives a base scale of 0.5, which is multiplied by the factor for the
    /// aspect: 1.6 picks Scale16x10, so 2 * 0.5 = 1. Aspects beyond either end, 1.2 and 2.5, use
    /// the nearest factor. No frame runs before the check, so the scale has to be set by the time
    /// AddComponent returns.
    /// </summary>
    [Theory]
    [InlineData(1.2f, 1)]
    [InlineData(1.3334f, 1)]
    [InlineData(1.6f, 2)]
    [InlineData(1.7778f, 3)]
    [InlineData(2.5f, 4)]
    public void Menus_follow_the_shape_and_size_of_the_camera(float aspect, float factor)
    {
        MakeCamera(384).Aspect = aspect;
        var menu = new SceneObject("Menu").AddComponent<MenuScalerOnCameraParameters>(m =>
{
    m.Scale4x3 = 1;
    m.Scale16x10 = 2;
    m.Scale16x9 = 3;
    m.Scale19x9 = 4;
});
        Assert.Equal(factor * 0.5f, menu.Transform.LocalScale.x, 3);
        // This component gives 0.5 for all five aspects, without a factor.
        Assert.Equal(0.5f, new SceneObject("Other").AddComponent<ChangeScaleDependsOnAspect>().Transform.LocalScale.y);
    }

    [Fact]
    public void What_fits_the_camera_may_stand_before_or_after_it_in_the_scene()
    {
        const string fits = "with: { MenuScalerOnCameraParameters: { defaultCameraSize: 455 } }";
        // With two dollar signs, single braces are plain YAML and double braces insert the
        // constant.
        Author("scenes/Stage.yaml", $$"""
            - { name: Before, {{fits}} }
            - { name: Camera, tag: MainCamera, with: { Camera: { size: 100 }, CameraSizeOnAspectChanger: {} } }
            - { name: After, {{fits}} }
            """);
        Host.Load("Stage");
        Host.Step();
        // A scale of 2 means a camera size of 2 * 455 = 910, not the 100 written in the scene.
        // Both objects must therefore be scaled after CameraSizeOnAspectChanger has run, wherever
        // they stand in the list.
        AssertScales(2);
        Host.Resize(1600, 900);
        // The new window shape brings the camera size to 682, and the objects must follow it
        // without being reloaded.
        AssertScales(682 / 455f);

        void AssertScales(float scale)
        {
            foreach (var name in (string[])["Before", "After"]) Assert.Equal(scale, Host.Find(name).Transform.LocalScale.x, 3);
        }
    }

    /// <summary>
    /// The camera shows 2 * 100 * aspect units across. At 0.75 that is 150 of the 200 wanted, so
    /// the scale is 0.75; at 2 it is 400, and the scale stops at 1.
    /// </summary>
    [Theory]
    [InlineData(0.75f, 0.75f)]
    [InlineData(2, 1)]
    public void A_title_shrinks_in_narrow_windows_only(float aspect, float scale)
    {
        MakeCamera(100).Aspect = aspect;
        Assert.Equal(scale, new SceneObject("Title").AddComponent<NarrowWindowFit>(fit => fit.Width = 200).Transform.LocalScale.x);
    }

    [Fact]
    public void A_button_tells_at_once_and_acts_after_its_wobble()
    {
        MakeCamera(768);
        // Reading the property is the point here, since the value is discarded: the instance has
        // to exist before the touches below.
        _ = InputMT.Instance;
        var button = new SceneObject("Button").AddComponent<CountingButton>();
        button.SceneObject.AddComponent<BoxCollider>().Size = new(200, 200, 10);
        var told = 0;
        button.OnClicked += (_, _) => told++;

        // A touch that is let go far from where it began is no click.
        Host.Drag(new Vector2(512, 384), new Vector2(900, 384));
        Assert.Equal(0, told);
        Host.Tap(button.SceneObject);
        // OnClicked has fired within the tap, but OnClick waits for the wobble, which is over
        // three frames later.
        Assert.Equal((1, 0), (told, button.Acted));
        Host.Step(3);
        Assert.Equal(1, button.Acted);
    }

    [Fact]
    public void A_bounce_that_is_cut_short_leaves_the_object_as_it_was()
    {
        var bounce = new SceneObject("Star").AddComponent<PeriodicalBounce>(b => b.Period = 0.1f);
        // Waiting for a scale other than one makes sure that the object is switched off in the
        // middle of a bounce.
        Host.StepUntil(() => bounce.Transform.LocalScale != Vector3.One);
        bounce.SceneObject.SetActive(false);
        // No frame runs after SetActive, so the deactivation itself has to restore the scale.
        Assert.Equal(Vector3.One, bounce.Transform.LocalScale);
    }

    /// <summary>
    /// The size is changed from outside in mid-bounce. Stopping the bounce must then keep the new
    /// size and not bring back the one from its beginning.
    /// </summary>
    [Fact]
    public void A_bounce_keeps_the_size_that_the_object_gets_meanwhile()
    {
        var bounce = new SceneObject("Star").AddComponent<PeriodicalBounce>(b => b.Period = 0.1f);
        Host.StepUntil(() => bounce.Transform.LocalScale != Vector3.One);
        var larger = new Vector3(2, 2, 1);
        bounce.Transform.LocalScale = larger;
        bounce.Enabled = false;
        Host.StepSeconds(1);
        Assert.Equal(larger, bounce.Transform.LocalScale);
    }

    /// <summary>
    /// Pairs each running change of scale with each answer to a touch. An answer that took the
    /// scale of that moment for the proper one would leave the star too small or too large.
    /// </summary>
    [Theory]
    [InlineData("PeriodicalBounce: { period: 0.1 }", "Drag")]
    [InlineData("PeriodicalBounce: { period: 0.1 }", "Bounce")]
    [InlineData("ShowButtonWithDelay: { appearTime: 0.5 }", "Drag")]
    [InlineData("ShowButtonWithDelay: { appearTime: 0.5 }", "Bounce")]
    public void What_answers_a_touch_while_it_bounces_or_grows_in_has_its_own_size_afterwards(string change, string answer)
    {
        Author("resources/Star.yaml", $$"""
            with:
              {{change}}
              StateMachine: { states: { Wait: { on: { TOUCH: Answer } }, Answer: { do: [ {{answer}}: {} ], on: { LEAVE: Wait } } } }
            """);
        var star = EngineObject.Clone(Assets.Load<SceneObject>("Star")!);
        // Growth starts at 0 and a bounce at 1, so any other value means that the change is under
        // way.
        Host.StepUntil(() => star.Transform.LocalScale.x is not (0 or 1));
        StateMachine.Send(star, "TOUCH");
        // Stops further bounces, which at a period of 0.1 could be running at the final check.
        // Rows without the component skip this.
        star.GetComponent<PeriodicalBounce>()?.Enabled = false;
        Host.StepSeconds(1);
        StateMachine.Send(star, "LEAVE");
        Assert.Equal(Vector3.One, star.Transform.LocalScale);
    }

    /// <summary>
    /// Growing takes just 0.02 seconds, so a single frame may pass its end. Checking each frame
    /// catches a scale above 1 that a check at the end would miss.
    /// </summary>
    [Fact]
    public void A_late_button_never_grows_beyond_its_size()
    {
        Author("resources/Late.yaml", "with: { ShowButtonWithDelay: { delay: 0.1, appearTime: 0.02 } }");
        var button = EngineObject.Clone(Assets.Load<SceneObject>("Late")!).Transform;
        Assert.Equal(Vector3.Zero, button.LocalScale);
        for (var frame = 0; frame < 20; frame++)
        {
            Host.Step();
            Assert.InRange(button.LocalScale.x, 0, 1);
        }
        Assert.Equal(Vector3.One, button.LocalScale);
    }

    [Fact]
    public void A_copy_of_a_late_button_also_appears()
    {
        Author("resources/Late.yaml", "{ scale: 2, with: { ShowButtonWithDelay: { delay: 0.1, appearTime: 0.1 } } }");
        var model = EngineObject.Clone(Assets.Load<SceneObject>("Late")!);
        Host.Step();
        // Cloned while the model is still hidden, so the copy has to grow to the model's intended
        // size and not to the zero scale it was copied with.
        var waiting = EngineObject.Clone(model);
        Host.StepSeconds(0.5f);
        Assert.Equal(model.Transform.LocalScale, waiting.Transform.LocalScale);
        // The model is fully shown by now, so a copy made after this has to take the new scale of
        // 1 and not the 2 from the resource.
        model.Transform.LocalScale = Vector3.One;
        var smaller = EngineObject.Clone(model);
        Host.StepSeconds(0.5f);
        Assert.Equal(Vector3.One, smaller.Transform.LocalScale);
    }

    [Fact]
    public void A_late_button_that_fits_the_camera_is_hidden_at_first_and_grows_to_the_fitting_size()
    {
        Author("scenes/Stage.yaml", """
            - { name: Camera, tag: MainCamera, with: { Camera: { size: 384 } } }
            - { name: Late, with: { ShowButtonWithDelay: { delay: 0.5, appearTime: 0.2 }, MenuScalerOnCameraParameters: {} } }
            """);
        Host.Load("Stage");
        Host.Step(2);
        var button = Host.Find("Late").Transform;
        Assert.Equal(Vector3.Zero, button.LocalScale);
        // Scaling and hiding both want to set the scale. The larger camera asks for 1536 / 768 =
        // 2, but during the delay of 0.5 seconds the button must stay at zero and take the new
        // size when it grows.
        Camera.Main!.Size = 1536;
        Host.Resize(1600, 900);
        Host.Step();
        Assert.Equal(Vector3.Zero, button.LocalScale);
        Host.StepSeconds(1);
        Assert.Equal(new(2, 2, 1), button.LocalScale);
    }

    /// <summary>
    /// Moved has no targetScale and keeps 0.5; Enlarged has no targetPosition and stays at (30,
    /// 40). A missing value must not be read as zero.
    /// </summary>
    [Fact]
    public void A_tab_changes_only_what_is_written_of_an_object()
    {
        Author("scenes/Stage.yaml", """
            - { name: Moved, scale: 0.5 }
            - { name: Enlarged, at: [30, 40] }
            - name: Tab
              with:
                SwitchTabButton:
                  transformationDatas: [{ transform: /Moved, targetPosition: [5, 6, 0] }, { transform: /Enlarged, targetScale: [2, 2, 1] }]
            """);
        Host.Load("Stage");
        Host.Find("Tab").SendMessage("OnMouseUpAsButtonMT");
        Host.Step(3);
        Transform moved = Host.Find("Moved").Transform, enlarged = Host.Find("Enlarged").Transform;
        Assert.Equal((new(5, 6, 0), new Vector3(0.5f, 0.5f, 0.5f)), (moved.LocalPosition, moved.LocalScale));
        Assert.Equal((new(30, 40, 0), new Vector3(2, 2, 1)), (enlarged.LocalPosition, enlarged.LocalScale));
    }

    /// <summary>
    /// The view is created together with a button that is still growing, so the scale at that
    /// moment is not the button's real size. After moving to x = 5 for French and back to 50 for
    /// English it must still be 2.
    /// </summary>
    [Fact]
    public void A_button_that_moves_for_languages_without_reading_modes_comes_back_in_its_full_size()
    {
        AppState.instance.currentLang = VornAppUILang.en;
        Author("resources/View.yaml", """
            children:
              - { name: Button, at: [50, 0], scale: 2, with: { ShowButtonWithDelay: { appearTime: 0.1 } } }
              - with: { ReconstructSettingView: { buttonsToMove: [{ transform: ../Button, targetPosition: [5, 0, 0] }] } }
            """);
        var button = EngineObject.Clone(Assets.Load<SceneObject>("View")!).Transform.Find("Button")!;
        Host.StepSeconds(0.5f);
        AppState.instance.currentLang = VornAppUILang.fr;
        Assert.Equal((5, 2), (button.LocalPosition.x, button.LocalScale.x));
        AppState.instance.currentLang = VornAppUILang.en;
        Assert.Equal((50, 2), (button.LocalPosition.x, button.LocalScale.x));
    }

    /// <summary>
    /// The panel starts with scale 0, where all its children share one world position. Marks placed
    /// then are right later only if they follow their button inside the panel.
    /// </summary>
    [Fact]
    public void The_chosen_language_and_reading_mode_stay_marked_while_their_panel_grows_and_the_language_changes()
    {
        StartGame("TEXT");
        Host.Step();
        Author("resources/Panel.yaml", """
            scale: 0
            children:
              - { name: Marker }
              - { name: Tick }
              - { at: [10, 0], with: { LanguageSetButton: { language: en, switcher: ../Marker } } }
              - { at: [20, 0], with: { LanguageSetButton: { language: ru, switcher: ../Marker } } }
              - { at: [30, 0], with: { SetReadingModeButton: { readingMode: Syllables, tick: ../Tick } } }
              - { at: [40, 0], with: { SetReadingModeButton: { readingMode: Letters, tick: ../Tick } } }
            """);
        // Stored for Russian alone: after the switch the tick goes to the Letters button at 40,
        // while English shows Syllables at 30.
        Settings.SetInt("platform_currentReadingMode_ru", (int)ReadingMode.Letters);
        AppState.instance.currentLang = VornAppUILang.en;
        var panel = EngineObject.Clone(Assets.Load<SceneObject>("Panel")!).Transform;
        Host.Step();
        panel.LocalScale = Vector3.One;
        AssertMarked(10, 30);
        AppState.instance.currentLang = VornAppUILang.ru;
        AssertMarked(20, 40);

        void AssertMarked(float language, float mode)
        {
            Host.Step();
            Assert.Equal((language, mode), (panel.Find("Marker")!.Position.x, panel.Find("Tick")!.Position.x));
        }
    }

    /// <summary>
    /// Of two pairs for the same language the first wins. French has no pair, so the default object
    /// is shown and both others are hidden.
    /// </summary>
    [Fact]
    public void One_object_is_shown_for_each_language()
    {
        SceneObject english = new("English"), second = new("Second"), other = new("Other");
        AppState.instance.currentLang = VornAppUILang.en;
        new SceneObject("Chooser").AddComponent<ChooseObjectDependOnLanguage>(c =>
        {
            c.Pairs = [new() { Language = VornAppUILang.en, SceneObject = english },
                new() { Language = VornAppUILang.en, SceneObject = second }];
            c.defaultObject = other;
        });
        Assert.Equal((true, false, false), (english.ActiveSelf, second.ActiveSelf, other.ActiveSelf));
        AppState.instance.currentLang = VornAppUILang.fr;
        Assert.Equal((false, false, true), (english.ActiveSelf, second.ActiveSelf, other.ActiveSelf));
        Assert.Equal("texts/PL_Menu_ru", new TermByEnum<VornAppUILang>("Menu").GetTerm(VornAppUILang.ru));
    }

    /// <summary>
    /// German has its own entry and gets 30. British English has none and takes the none entry,
    /// which fits the text to a height of 100, rather than the 40 of en.
    /// </summary>
    [Theory]
    [InlineData(VornAppUILang.de, 30)]
    [InlineData(VornAppUILang.enGB, 100)]
    public void A_caption_has_a_size_for_its_language_or_fits_as_any_caption_does(VornAppUILang language, float height)
    {
        AppState.instance.currentLang = language;
        Author("resources/Caption.yaml", """
            with:
              RichText: { text: Hello }
              EditRichTextSettingsByLanguage: { fontSizes: { de: { fontSize: 30 }, en: { fontSize: 40 }, none: { autoSize: true } } }
            """);
        var caption = EngineObject.Clone(Assets.Load<SceneObject>("Caption")!).GetComponent<RichText>()!;
        Host.Step();
        Assert.Equal(height, caption.RenderedSize);
    }

    private static Camera MakeCamera(float size)
    {
        var camera = AddCamera();
        camera.Transform.Position = new(0, 0, -1000);
        camera.Size = size;
        return camera;
    }

    /// <summary>
    /// Counts calls of OnClick, so a test can tell the delayed action from the immediate OnClicked
    /// event.
    /// </summary>
    private sealed class CountingButton : UIButton
    {
        public int Acted;
        protected override void OnClick() => Acted++;
    }
}
