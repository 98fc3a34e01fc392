using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.AppFlow;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests;

public sealed class SceneFlowTests : FlowTest
{
    private readonly List<string> heard = [];

    [Theory]
    [InlineData("", "Game JollyDishes/BackEsc")]
    [InlineData("back", "back JollyDishes/Pause, back JollyDishes/BackEsc")]
    [InlineData("back closeButton", "Game JollyDishes/Pause")]
    [InlineData("back TRANSFER_FORM", "TRANSFER_FORM JollyDishes/CloseCross")]
    [InlineData("back RATE_US_START", "CLOSE OK")]
    [InlineData("back parentalGateUIView(Clone)", "")]
    public void In_a_game_the_back_key_goes_to_what_is_open(string objects, string expected)
    {
        Listen(new("Game")).AddComponent<QZ_AndroidBackButtonEvent>();
        foreach (var name in objects.Split(' ')) Listen(Child(Listen(new(name)), "CLOSE"));
        PressBack();
        Assert.Equal(expected, string.Join(", ", heard));
        Assert.Equal(objects == "back", Globals.Get<bool>("JollyDishes/FreezeJD"));
    }

    [Fact]
    public void The_back_key_that_closes_an_ad_does_not_also_leave_the_game()
    {
        Network.Setting = Reach.Local;
        var ad = new AdCard("unit");
        ad.Load();
        Host.StepUntil(() => ad.IsLoaded);
        Listen(new("Game")).AddComponent<QZ_AndroidBackButtonEvent>();
        ad.Show();
        Host.Step(2);
        PressBack();
        Assert.False(AdCard.IsAnyOpen);
        Assert.Empty(heard);
        PressBack();
        Assert.Equal(["Game JollyDishes/BackEsc"], heard);
    }

    [Theory]
    [InlineData("MAP", "Form", false, "CLOSE")]
    [InlineData("MAP", "Other", false, "App")]
    [InlineData("MAP", "Form", true, null)]
    [InlineData("START", "Form", true, "CLOSE")]
    [InlineData("GAME", "Form", false, "App")]
    public void In_the_menus_the_back_key_closes_a_form_or_goes_to_the_app(string scene, string form, bool viewIsOpen, string? hearer)
    {
        Open(scene);
        Listen(Child(new(form), "CLOSE"));
        Globals.Set("Omnix/MigrationObject", Listen(Child(new("Kept"), "App")).Transform.Parent!.SceneObject);
        if (viewIsOpen) Child(Child(Camera.Main!.SceneObject, "UIContainer"), "View");
        Run("QV_SystemBackButton: { StartSceneObjectNames: [Absent, Form], MapSceneObjectNames: [Absent, Form] }");
        PressBack();
        Assert.Equal(hearer == null ? [] : [hearer + " Omnix/SystemCloseForm"], heard);
    }

    [Theory]
    [InlineData("JD1_WJ_LOCK_SCREEN", "JollyDishes/FreezeJD")]
    [InlineData("JD2_WJ_LOCK_SCREEN", "JD2/BlockButtons")]
    public void A_lock_holds_until_it_is_lifted_or_its_scene_is_left(string action, string flag)
    {
        (bool, bool) Locked() => (Camera.Main!.GetComponent<Collider>()!.Enabled, Globals.Get<bool>(flag));
        Open("GAME");
        Run(action + ": { Status: Lock }");
        Assert.Equal((true, true), Locked());
        Run(action + ": { Status: Unlock }");
        Assert.Equal((false, false), Locked());
        Run(action + ": { Status: Lock }", "XQ_RestartLevel: {}");
        Host.Step(2);
        Assert.Equal((false, false), Locked());
    }

    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("file:///run?http://example.org", false)]
    [InlineData("see http://example.org", false)]
    [InlineData("example.org", false)]
    public void Only_a_web_address_is_opened_and_only_behind_the_gate(string link, bool opens)
    {
        var gate = new Gate();
        AppState.CreateParentalGate = () => gate;
        AppState.Run();
        Host.Step();
        Run($"OpenWebPage: {{ URL: \"{link}\" }}");
        Assert.Empty(Host.OpenedLinks);
        gate.Pass();
        Assert.Equal(opens ? [link] : [], Host.OpenedLinks);
    }

    [Theory]
    [InlineData("", "ANGLES_PARTS_AND_WHOLES")]
    [InlineData("COUNT_TO_5", "COUNTING")]
    [InlineData("OTHER", "OTHER")]
    public void A_game_has_a_name_for_analytics(string scene, string expected)
    {
        Open("PICCA");
        Assert.Equal(expected, Run($"WJ_GameNameConverter: {{ targetSceneName: \"{scene}\", gameName: $text }}").Get<string>("text"));
    }

    [Fact]
    public void A_celebration_starts_below_the_screen_even_when_no_place_is_far_enough()
    {
        Open("GAME");
        var place = Run("Omnix_FanfaresControl: { resultPosition: $point, distsance: 1000000 }").Get<Vector3>("point");
        Assert.Equal(-510, place.y, 0.01f);
        Assert.InRange(place.x, -400, 400);
        Assert.InRange(place.z, 2, 15);
    }

    [Fact]
    public void A_celebration_is_set_up_and_tells_the_graph_when_it_is_over()
    {
        Open("GAME");
        var machine = Run("Omnix_fanfares_controller_PM: { createFanContScript: true, randomFanfares: true, finishEvent: A }");
        var celebration = machine.GetComponent<Omnix_fanfares_controller>()!;
        Assert.Equal(("A", true, true), (machine.ActiveState, celebration.randomFanfares, celebration.waitEnd));
    }

    [Theory]
    [InlineData("Near")]
    [InlineData("Far")]
    public void A_template_comes_from_the_resources_or_a_bundle(string name)
    {
        Author("resources/Near.yaml", "tag: Near");
        Author("streaming/AssetBundles/letters/Far.yaml", "tag: Far");
        Run($"QX_LoadTemplateFromBundle: {{ bundleName: letters, translitLetterNames: {name}, instantiate: true }}");
        Assert.NotNull(Search.ByTag(name));
        AssertSilent();
    }

    [Theory]
    [InlineData("Sounds/en/HELLO", true)]
    [InlineData("resources/Sounds/en/HELLO", true)]
    [InlineData("Sounds/de/HELLO", false)]
    public void A_voice_bundle_gives_the_clips_of_the_current_language(string file, bool isFound)
    {
        Author($"streaming/AssetBundles/voice/{file}.ogg", GameSound("POP"));
        Globals.Set("Omnix/AssetBandleSound", ShippedBundles.Open("voice"));
        var action = new Omnix_GetSoundFromBandle { soundName = "Hello", clip = new(null) };
        action.Enter();
        Assert.Equal(isFound, action.clip.Value != null);
    }

    [Fact]
    public void A_tapped_icon_is_counted_from_the_left_edge_of_the_screen()
    {
        Open("GAME");
        var row = new SceneObject("MATH");
        foreach (var x in new[] { -500, -300, 0 }) Child(row, "1S").Transform.Position = new(x, 0, 0);
        var tap = ZX_NotifyAnalyticsWithMinigameTapArgs.Describe(Child(row, "7H").Transform);
        Assert.Equal(new("7H", 2, "MATH"), tap);
    }

    private void PressBack()
    {
        Host.Hold(Keys.Escape);
        Host.Step(5);
        Assert.Empty(heard);
        Host.Release(Keys.Escape);
        Host.Step(5);
    }

    /// <summary>Gives the object a machine that notes each event of the back key.</summary>
    private SceneObject Listen(SceneObject o)
    {
        var graph = new Graph().State("Idle");
        foreach (var name in new[] { "OK", "JollyDishes/CloseCross", "JollyDishes/Pause", "JollyDishes/BackEsc", "Omnix/SystemCloseForm" })
            graph.State(name, _ => new Note(() => heard.Add($"{o.Name} {name}"))).Any(name, name);
        o.AddComponent<StateMachine>(machine => machine.Graph = graph);
        return o;
    }

    private sealed class Note(Action write) : MachineAction
    {
        public override void Enter() => write();
    }
}
