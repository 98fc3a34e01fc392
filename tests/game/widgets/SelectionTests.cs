/*
 * Checks widgets that answer selection and presses: buttons that darken, reactions that scale,
 * fade or swap objects, and the music and language buttons. The constructor makes one object with
 * a renderer and a material, and tests add the widget they need to it or build further objects.
 * Some tests use a camera, a collider and a real pointer; others send the mouse messages straight
 * to the object through Send, so they need neither. Changes that take time are read after stepping
 * frames, from scale, from the tint's alpha or from the name of the shown texture.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class SelectionTests : GameTest
{
    private readonly SceneObject thing;

    public SelectionTests()
    {
        thing = new("Thing");
        thing.AddComponent<MeshRenderer>().SharedMaterial = new Material("KelvoUber/RGBA/TC/Blend: Alpha");
    }

    /// <summary>
    /// Reads the renderer's own Material and not the shared one, since that is where the tests
    /// expect the tint to show.
    /// </summary>
    private Color Tint => thing.GetComponent<MeshRenderer>()!.Material!.Color;

    private sealed class Answer : BaseSelectedButtonWidget
    {
        public int Given;
        public override void DoAction() => Given++;
    }

    /// <summary>
    /// Builds the full message name, so Down becomes OnMouseDownMT. No collider or camera takes
    /// part.
    /// </summary>
    private void Send(params string[] messages)
    {
        foreach (var message in messages)
            thing.SendMessage($"OnMouse{message}MT");
    }

    /// <summary>
    /// Leaving the button cancels the press for good: in the second round the pointer returns
    /// before the release and there is still no action. Losing focus during a press cancels it too.
    /// The click sound's object must be missing until the real tap, which shows that cancelled
    /// presses stay silent.
    /// </summary>
    [Fact]
    public void A_light_button_darkens_while_pressed_and_acts_only_when_released_over_itself()
    {
        AddCamera();
        _ = InputMT.Instance;
        thing.AddComponent<Picture>().Show("Pictures/Panels/TILE_RED");
        thing.AddComponent<BoxCollider>();
        var answer = thing.AddComponent<Answer>();
        Host.Step();
        foreach (var comesBack in (bool[])[false, true])
        {
            Host.Pointer.Press(Host.PixelOf(thing));
            Host.Step(2);
            Assert.Equal(answer.selectingColor, Tint);
            Host.Pointer.Move(new(5, 5));
            Host.Step(2);
            if (comesBack) Host.Pointer.Move(Host.PixelOf(thing));
            Host.Step(2);
            Host.Pointer.Release();
            Host.Step(2);
            Assert.Equal((0, Color.White), (answer.Given, Tint));
        }
        Host.Pointer.Press(Host.PixelOf(thing));
        Host.Step(2);
        Host.Focus(false);
        Host.Step(2);
        Assert.Equal((0, Color.White), (answer.Given, Tint));
        Host.Focus(true);
        Host.Step(2);
        Assert.Null(Search.Find("_auto_AudioClick"));

        Host.Tap(thing);
        Host.Step(2);
        Assert.Equal((1, Color.White), (answer.Given, Tint));
        Assert.NotNull(Search.Find("_auto_AudioClick"));
    }

    /// <summary>
    /// The widget waits two frames before it takes its material, and it is hidden before the first
    /// of them. If hiding ended the wait for good, the press after showing it again would change no
    /// colour.
    /// </summary>
    [Fact]
    public void A_light_button_that_was_hidden_while_it_waited_for_its_material_darkens_all_the_same()
    {
        var answer = thing.AddComponent<Answer>(a => a.waitFrameBeforeInit = 2);
        thing.SetActive(false);
        Host.Step(3);
        thing.SetActive(true);
        Host.Step(3);
        Send("Down");
        Assert.Equal(answer.selectingColor, Tint);
    }

    /// <summary>
    /// Starting from 2, the full scale is 2 × 1.5 = 3 and the full alpha 0.8. The first case looks
    /// in the middle of the change, the second has no duration and must be complete after one
    /// frame.
    /// </summary>
    [Theory]
    [InlineData(0.15f, 4, 1.2f)]
    [InlineData(0, 1, 1.5f)]
    public void A_selected_thing_grows_brightens_and_comes_back_to_its_own_size(float duration, int frames, float scale)
    {
        thing.Transform.LocalScale = new(2, 2, 1);
        thing.AddComponent<ButtonSelectReaction>(r =>
        {
            r.duration = duration;
            r.scaleAmount = 0.5f;
            r.alphaAmount = 0.8f;
        });
        Assert.Equal(0, Tint.a);
        Send("Enter");
        Host.Step(frames);
        Assert.Equal(scale * 2, thing.Transform.LocalScale.x, 0.05f);
        // Alpha runs in step with scale, and 1.6 is 0.8 / 0.5, the ratio of their amounts: a scale
        // of 1.2 goes with an alpha of 0.32.
        Assert.Equal((scale - 1) * 1.6f, Tint.a, 0.05f);

        // Hiding puts the size back to 2 at once, and showing lets the thing grow again without a
        // new Enter. Three rounds would expose a base taken from the grown size, as 3 would then
        // become 4.5.
        for (var i = 0; i < 3; i++)
        {
            thing.SetActive(false);
            Assert.Equal(2, thing.Transform.LocalScale.x);
            thing.SetActive(true);
            Host.Step(20);
            Assert.Equal(3, thing.Transform.LocalScale.x, 1e-4f);
        }
        Send("Exit");
        Host.Step(20);
        Assert.Equal((2, 0), (thing.Transform.LocalScale.x, Tint.a));
    }

    /// <summary>
    /// The thing is at a tenth of its size when the reaction is added and at full size when it is
    /// selected. The result must be 1.5 and not 0.15, so the base cannot be the size found at the
    /// start.
    /// </summary>
    [Fact]
    public void A_thing_that_has_grown_in_keeps_its_full_size()
    {
        thing.Transform.LocalScale = new(0.1f, 0.1f, 1);
        thing.AddComponent<ButtonSelectReaction>(r => r.scaleAmount = 0.5f);
        Host.Step();
        thing.Transform.LocalScale = Vector3.One;
        Send("Enter");
        Host.Step(20);
        Assert.Equal(1.5f, thing.Transform.LocalScale.x, 1e-4f);
        Send("Exit");
        Host.Step(20);
        Assert.Equal(1, thing.Transform.LocalScale.x, 1e-4f);
    }

    /// <summary>
    /// The second button is entered while the panel is still larger from the first. Taking that
    /// size as the base would leave the panel too big after the last Exit.
    /// </summary>
    [Fact]
    public void A_panel_that_several_things_enlarge_keeps_its_size()
    {
        var panel = new SceneObject("Panel");
        var other = new SceneObject("Other");
        foreach (var button in (SceneObject[])[thing, other])
        {
            button.AddComponent<ButtonSelectReaction>(r =>
            {
                r.scaleObj = panel;
                r.scaleAmount = 0.5f;
            });
        }
        Send("Enter");
        Host.Step(5);
        Send("Exit");
        other.SendMessage("OnMouseEnterMT");
        Host.Step(20);
        other.SendMessage("OnMouseExitMT");
        Host.Step(20);
        Assert.Equal(1, panel.Transform.LocalScale.x, 1e-4f);
    }

    /// <summary>
    /// The second object's renderer is switched on and off as a whole, so it is hidden from the
    /// start and again one frame after Exit, without a fade.
    /// </summary>
    [Fact]
    public void A_list_reacts_together_and_shows_what_cannot_fade_only_while_selected()
    {
        var first = Child(thing, "First");
        var second = Child(thing, "Second");
        first.AddComponent<Animation>().AddClip(new Clip { Name = "POP", Length = 1 });
        var renderer = second.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = new Material("KelvoUber/RGBA/T/Blend: Alpha");
        thing.AddComponent<ButtonSelectReaction2>(r =>
        {
            r.scaleObjects = [first, second];
            r.animObjects = [first];
            r.alphaObjects = [second];
            r.scaleAmount = 1;
            r.alphaAmount = 1;
            r.animEnter = "POP";
        });
        Assert.False(renderer.Enabled);
        Send("Enter");
        // Length divided by pitch is the time it really takes. Something of length 1 has to run
        // about 6.67 times as fast to fit into 0.15 seconds.
        Assert.Equal(0.15f, Audio.FindSound("POP")!.length / Audio.FindSound("POP")!.pitch, 0.001f);
        Host.Step(20);
        Assert.Equal((2, 2, true), (first.Transform.LocalScale.x, second.Transform.LocalScale.x, renderer.Enabled));
        Send("Exit");
        Host.Step();
        Assert.False(renderer.Enabled);
    }

    /// <summary>
    /// Text carries its alpha in the font material, so that is where the test looks.
    /// </summary>
    [Fact]
    public void A_caption_can_be_shown_only_while_its_thing_is_selected()
    {
        var word = Child(thing, "Word").AddComponent<RichText>();
        thing.AddComponent<ButtonSelectReaction>(r =>
        {
            r.alphaObj = word.SceneObject;
            r.alphaAmount = 1;
        });
        Assert.Equal(0, word.SharedFontMaterial.Color.a);
        Send("Enter");
        Host.Step(20);
        Assert.Equal((true, 1), (word.Enabled, word.SharedFontMaterial.Color.a));
    }

    /// <summary>
    /// A single Down swaps the two, with no release needed. The mode shows only in ActiveSelf: with
    /// renderers toggled, the hidden object stays active.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_press_swaps_two_things(bool onlyRenderers)
    {
        var on = Child(thing, "On");
        var off = Child(thing, "Off");
        on.AddComponent<MeshRenderer>();
        off.AddComponent<MeshRenderer>();
        thing.AddComponent<ButtonToggleReaction>(t =>
        {
            t.objOn = on;
            t.objOff = off;
            t.toggleRenderer = onlyRenderers;
        });
        Assert.Equal((false, true), Shown());
        Send("Down");
        Assert.Equal((true, false), Shown());
        Assert.Equal(onlyRenderers, off.ActiveSelf);

        (bool, bool) Shown() => (Visible(on), Visible(off));
        // Asks for both an active object and an enabled renderer, so one check serves both modes.
        static bool Visible(SceneObject o) => o.ActiveSelf && o.GetComponent<MeshRenderer>()!.Enabled;
    }

    /// <summary>
    /// The music begins some time after the first frame. A position between 1 and 2 seconds after a
    /// short pause proves that it went on from where it was, since a fresh start would be at 0.5 at
    /// most, which is what the pause of 16 seconds must give. The last part switches it off, and a
    /// new button after the restart must keep it silent.
    /// </summary>
    [Fact]
    public void The_music_button_remembers_resumes_after_a_short_pause_and_begins_anew_after_a_long_one()
    {
        var button = MusicButton();
        Host.Step();
        Assert.Null(Playing());
        Host.StepSeconds(0.6f);
        Assert.Equal("_duzAuto_BackgroundMusic", Playing()!.Name);

        Host.StepSeconds(1);
        button.Touch();
        Host.StepSeconds(0.5f);
        Assert.Null(Playing());
        Assert.Equal("off", button.GetComponent<MeshRenderer>()!.Material!.MainTexture!.Name);
        button.Touch();
        Host.StepSeconds(0.5f);
        Assert.InRange(Playing()!.Seconds, 1, 2);

        button.Touch();
        Host.StepSeconds(16);
        button.Touch();
        Host.StepSeconds(0.5f);
        Assert.InRange(Playing()!.Seconds, 0, 0.5f);

        button.Touch();
        Host.StepSeconds(0.5f);
        Host.Restart();
        MusicButton();
        Host.StepSeconds(1);
        Assert.Null(Playing());

        // Counts only looping sources, so a short sound that plays once is not taken for the
        // music.
        static AudioSource? Playing() => Search.All<AudioSource>().FirstOrDefault(s => s.Playing && s.Loop);
    }

    /// <summary>
    /// Either button may switch, and both pictures must follow, so the state cannot belong to one
    /// button.
    /// </summary>
    [Fact]
    public void Two_music_buttons_show_and_switch_the_same_music()
    {
        AudioModeButton first = MusicButton(), second = MusicButton();
        Host.StepSeconds(0.6f);
        first.Touch();
        Host.StepSeconds(0.5f);
        Assert.Equal(("off", "off"), (Shown(first), Shown(second)));
        second.Touch();
        Host.StepSeconds(0.5f);
        Assert.Equal(("on", "on"), (Shown(first), Shown(second)));
    }

    /// <summary>
    /// The early touch finds no music and must not be remembered as off. Once the other button's
    /// music plays both show on, and the early button then has power over it.
    /// </summary>
    [Fact]
    public void A_music_button_that_was_touched_before_there_was_music_still_switches_it_off()
    {
        var early = MusicButton(music: "");
        early.Touch();
        Host.StepSeconds(0.5f);
        var late = MusicButton();
        Host.StepSeconds(0.6f);
        Assert.Equal(("on", "on"), (Shown(early), Shown(late)));
        early.Touch();
        Host.StepSeconds(0.5f);
        Assert.Equal(("off", "off"), (Shown(early), Shown(late)));
    }

    /// <summary>
    /// The first touch changes both the app's language and the one used for texts. The second finds
    /// its language already in use and must not even count as a touch.
    /// </summary>
    [Fact]
    public void A_language_button_refuses_its_own_language()
    {
        var button = thing.AddComponent<SelectLangButton>(b => b.lang = VornAppUILang.fr);
        button.Touch();
        Host.StepSeconds(0.5f);
        Assert.Equal(VornAppUILang.fr, AppState.instance.currentLang);
        Assert.Equal("French", Localization.CurrentLanguage);
        button.Touch();
        Assert.False(button.isWidgetTouch);
    }

    private static string Shown(AudioModeButton button) => button.GetComponent<MeshRenderer>()!.Material!.MainTexture!.Name;

    /// <summary>
    /// Makes a new object at each call, so that several buttons can stand side by side. The
    /// textures are named on and off because Shown reads the state from those names.
    /// </summary>
    private static AudioModeButton MusicButton(string music = "UI/BackgroundMusic")
    {
        var home = new SceneObject("Music");
        home.AddComponent<MeshRenderer>().SharedMaterial = new Material("KelvoUber/RGBA/TC/Blend: Alpha");
        return home.AddComponent<AudioModeButton>(b =>
        {
            b.uriAudioObject = music;
            b.on = new(1, 1, "on");
            b.off = new(1, 1, "off");
        });
    }
}
