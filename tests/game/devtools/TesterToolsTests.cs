/*
 * Covers the testers' tools: the debug overlay with its windows, the console, the frame counter,
 * the voice checker and the lists of library versions. Most overlay tests get theirs from Overlay,
 * add windows or texts, and step the host so that they are drawn before a tap. Taps count y from
 * the lower edge while windows count it from the top, hence the subtractions from Screen.Height.
 * Tests of the console and the voice checker start a game scene instead.
 */
using System.Xml.Linq;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.DevTools;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.DevTools;

public sealed class TesterToolsTests : GameTest
{
    public override void Dispose()
    {
        // The flag is static and one test switches it off, so it is set back for the tests that
        // follow.
        Game.DebugBuild = true;
        base.Dispose();
    }

    private DebugGUI Overlay()
    {
        var overlay = new SceneObject("Overlay").AddComponent<DebugGUI>();
        Host.Step();
        return overlay;
    }

    /// <summary>
    /// The first tap is at 500. Going 50 away and coming back to within 10 opens the overlay. Going
    /// just 30 away, coming back only to within 25, or pausing for 1.1 seconds does not.
    /// </summary>
    [Theory]
    [InlineData(550, 510, 0, true)]
    [InlineData(530, 510, 0, false)]
    [InlineData(550, 525, 0, false)]
    [InlineData(550, 510, 1.1f, false)]
    public void Taps_here_there_and_here_again_open_the_overlay(float second, float third, float pause, bool opens)
    {
        var overlay = Overlay();
        Host.Tap(500, 300);
        Host.Tap(second, 300);
        Host.StepSeconds(pause);
        Host.Tap(third, 300);
        Assert.Equal(opens, overlay.wndMain.is_visible);
    }

    [Fact]
    public void A_window_that_lies_outside_a_smaller_screen_comes_back_when_it_is_opened_again()
    {
        var logs = Overlay().wndLogs;
        logs.Show();
        logs.windowRect.Position = new(900, 100);
        logs.Show();
        // Still within the screen, so showing the window again leaves it where it was put.
        Assert.Equal(900, logs.windowRect.x);
        Host.Resize(640, 480);
        logs.Show();
        // Window positions are in scaled units, so the middle of the screen is its width divided
        // by the scale and then by 2.
        Assert.Equal(Screen.Width / DebugGUI.GUIScaleFactor / 2, logs.windowRect.Center.x, tolerance: 0.1f);
    }

    [Fact]
    public void The_taps_of_a_script_do_not_open_the_overlay()
    {
        var overlay = Overlay();
        using var script = new PlayScript("wait 9", "waiting.play");
        script.NextFrame();
        // The same three places open the overlay when no script is running.
        foreach (var x in (float[])[500, 550, 510]) Host.Tap(x, 300);
        Assert.False(overlay.wndMain.is_visible);
    }

    [Fact]
    public void A_click_in_the_console_does_not_reach_the_game_behind_it()
    {
        Host.Tap(Keys.F12);
        Host.TouchDown(1, new(500, 300));
        Host.Step();
        Assert.Equal(0, Input.TouchCount);
        Host.TouchUp(1, new(500, 300));
        Host.Tap(Keys.F12);
        Assert.False(DebugConsole.IsOpen);
    }

    [Fact]
    public void The_overlay_offers_every_scene_once()
    {
        var levels = Overlay().wndMain.Levels;
        Assert.Equal(Scenes.PathOf(1), levels[1]);
        // Sorting both ways of naming the scenes into one order makes a missing scene fail as well
        // as a doubled one.
        Assert.Equal(Scenes.Names, levels.Select(level => level.Split('/')[^1]).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_window_can_have_a_button_that_removes_it()
    {
        var overlay = Overlay();
        void Draw(GuiWindow window)
        {
            // Removes the window from within its own drawing, while the overlay is going through
            // its windows.
            if (DebugWindows.Button("Remove", 80, 40)) overlay.RemoveExtraWindow(window);
        }
        overlay.AddExtraWindow(new(Draw) { title = "Mine", is_visible = true });
        // A second window makes the overlay go on past the removed one.
        overlay.AddExtraWindow(new());
        Host.Step(2);
        Host.Tap(40, Screen.Height - 45);
        Assert.Null(overlay.FindExtraWindow("Mine"));
        AssertSilent();
    }

    [Fact]
    public void The_corner_that_resizes_a_large_window_presses_nothing_under_it()
    {
        var presses = 0;
        void Draw(GuiWindow window)
        {
            // The button is larger than the window, so it lies under each point of it, also under
            // the corner.
            if (DebugWindows.Button("", 900, 900)) presses++;
        }
        var overlay = Overlay();
        DebugGUI.gui_scale_factor = 1;
        overlay.AddExtraWindow(new(Draw) { windowRect = new(0, 0, 200, 200), is_visible = true });
        Host.Step(2);
        // With a window of 200, the taps fall at 170 and 185 from its upper left. The first
        // presses the button, and the second belongs to the resizing corner, so one press is
        // counted.
        foreach (var toCorner in (float[])[30, 15])
        {
            var at = (200 - toCorner) * DebugGUI.GUIScaleFactor;
            Host.Tap(at, Screen.Height - at);
        }
        Assert.Equal(1, presses);
    }

    [Fact]
    public void A_tap_beside_a_short_text_closes_the_window_that_shows_a_line()
    {
        var info = Overlay().wndInfobox;
        info.ShowContent("Soup", Color.White);
        Host.Step(2);
        // The middle of the screen lies beside the short text, and a tap there has to close the
        // window too.
        Host.Tap(Screen.Size / 2);
        Assert.False(info.is_visible);
    }

    [Fact]
    public void The_controls_of_a_grid_stand_in_their_cells()
    {
        var pressed = "";
        void DrawCell(Rect place, int column, int row)
        {
            if (DebugWindows.Button($"{column} {row}")) pressed = $"{column} {row}";
        }
        // The position of the cell is the gap before it, so columns repeat every 10 + 80 = 90
        // units and rows every 10 + 30 = 40.
        Rect area = new(20, 60, 200, 150), cell = new(10, 10, 80, 30);
        var window = new GuiWindow(_ => GUIHelper.GridView(area, scroll: new(), cell, 3, 9, true, true, DrawCell));
        window.windowRect = new(0, 0, 300, 300);
        window.Show();
        Overlay().AddExtraWindow(window);
        Host.Step(2);
        // Column 1 spans 100 to 180 and row 2 spans 90 to 120 within the area, so (115, 100) lies
        // in both.
        var inSecondColumnAndThirdRow = area.Position + new Vector2(90 + 25, 80 + 20);
        Host.Tap(inSecondColumnAndThirdRow with { y = Screen.Height - inSecondColumnAndThirdRow.y });
        Assert.Equal("1 2", pressed);
    }

    [Fact]
    public void A_long_list_can_open_at_its_very_end()
    {
        static void Draw(GuiWindow window)
        {
            for (var i = 0; i < 500; i++) DebugWindows.Label("Soup\nSalt");
        }
        // Infinity asks for the end without knowing how long the list is. Drawing has to bring it
        // down to a real position.
        var window = new GuiWindow(Draw) { is_visible = true, scrollPosition = new(0, float.PositiveInfinity) };
        Overlay().AddExtraWindow(window);
        Host.Step(2);
        var end = window.scrollPosition.y;
        // Pushing further must lead back to the same place, which shows that it was the end.
        window.scrollPosition.y += 1000;
        Host.Step();
        Assert.Equal(window.scrollPosition.y, end, tolerance: 1f);
    }

    [Fact]
    public void The_frame_counter_shows_that_a_machine_is_slow()
    {
        var text = new SceneObject("Frames").AddComponent<RichText>();
        text.SceneObject.AddComponent<JollyDishes.XQ_showFPS>().fpsText = text;
        for (var i = 0; i < 100; i++)
        {
            // The delay alone would allow 50 frames a second. The time of the step itself comes on
            // top, which brings the counter down to 28.
            const double secondsTooLate = 0.02;
            Host.Clock.Advance(secondsTooLate);
            Host.Step();
        }
        Assert.Equal("28", text.Text);
    }

    [Fact]
    public void The_voice_checker_shows_one_kind_of_things_at_a_time()
    {
        StartGame("VOICES");
        Host.StepSeconds(1);
        var checker = Host.Find("Language").GetComponent<JollyDishes.Omnix_CheckerFoodSound>()!;
        checker.FOOD_Loader = new("Loader");
        checker.TextTemplate = EngineObject.Clone(checker.TextTemplate);
        // Template and container are both switched off, so the letters are visible only if Letters
        // switches on the copies and their container.
        checker.TextTemplate.SetActive(false);
        checker.LetterContainer.SetActive(false);

        Host.Find("Kind").GetComponent<Dropdown>()!.Value = 1;
        checker.Letters();
        Assert.Equal(26, checker.LetterContainer.Transform.Children.Count(letter => letter.SceneObject.ActiveInHierarchy));
        Assert.Equal((false, false), (checker.FOOD_Loader.ActiveSelf, checker.FOOD_Container.ActiveSelf));
        checker.FoodLoader();
        Assert.Equal((true, true), (checker.FOOD_Loader.ActiveSelf, checker.FOOD_Container.ActiveSelf));
        Assert.False(checker.LetterContainer.ActiveSelf);
    }

    [Fact]
    public void The_voice_checker_shows_the_letters_of_the_scene_and_tells_it_their_kind()
    {
        // Kept so that the folder can be set back once the extended globals have been read. The
        // scene then starts from the shipped assets.
        var shipped = Assets.Folder;
        var globals = File.ReadAllText(Path.Combine(shipped, "globals.yaml"));
        // B comes before A, and there are just two letters, so neither a built-in alphabet nor
        // sorting could give the expected result.
        Author("globals.yaml", $$"""
            {{globals}}
            Test/TypeSound: ""
            Omnix/OriginalAlphabet: { kind: array of string, value: [B, A] }
            """);
        var kind = Globals.Find("Test/TypeSound")!;
        Assets.Folder = shipped;
        StartGame("VOICES");
        Host.StepSeconds(1);
        var checker = Host.Find("Language").GetComponent<JollyDishes.Omnix_CheckerFoodSound>()!;
        // A template with nothing but a text must be enough for the checker.
        checker.TextTemplate = new("Bare");
        checker.TextTemplate.AddComponent<RichText>();
        Host.Find("Kind").GetComponent<Dropdown>()!.Value = 3;
        Assert.Equal(["B", "A"], checker.LetterContainer.GetComponentsInChildren<RichText>().Select(letter => letter.Text));
        Assert.Equal("_LETTERS_LOVE", kind.Boxed);
    }

    [Theory]
    [InlineData("_LETTERS")]
    [InlineData("_LEVELS")]
    public void The_voice_checker_warns_of_a_language_without_clips(string kind)
    {
        StartGame("VOICES");
        Host.StepSeconds(1);
        Choose("Language", "Japanese");
        // The language alone must not warn. The one warning comes when a kind is chosen for which
        // it has no clips.
        Assert.Empty(Host.Warnings);
        Choose("Kind", kind);
        Assert.Single(Host.Warnings);

        void Choose(string list, string option)
        {
            var dropdown = Host.Find(list).GetComponent<Dropdown>()!;
            // Choosing by text keeps the test independent of the order of the options.
            dropdown.Value = dropdown.Options.IndexOf(option);
        }
    }

    [Fact]
    public void A_tag_marks_one_line_and_filters_the_log()
    {
        var logs = Overlay().wndLogs;
        // The tag goes to the next line only: "salt" uses it up, "sugar" has none, and the filter
        // therefore shows one line.
        DebugGUI.LogTag = logs.filterTag = "soup";
        EngineConsole.Log("salt");
        EngineConsole.Log("sugar");
        Assert.Equal(["salt"], logs.Shown.Select(line => line.logString));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_development_build_has_console_overlay_and_reporter(bool development)
    {
        Game.DebugBuild = development;
        var settings = EJDataContainer.Load()!;
        // Enabled in both cases, so that the kind of build alone decides whether the reporter
        // starts.
        settings.isEnabled = true;
        StartGame("SCENARIO");
        Host.StepSeconds(1);
        var drawn = false;
        var window = new GuiWindow(_ => drawn = true) { is_visible = true };
        // The overlay object exists in both builds. What differs is whether it draws its windows.
        DebugGUI.Instance!.AddExtraWindow(window);
        Host.Step(2);
        Host.Tap(Keys.F12);
        Assert.Equal([development, development, development], (bool[])[DebugConsole.IsOpen, drawn, EJCreator.IsInitialized]);
    }

    [Fact]
    public void Every_page_of_the_console_draws_in_the_running_game()
    {
        StartGame("Platform_MainScreen");
        Host.StepSeconds(2);
        foreach (var page in (ConsolePage[])[new LocalPrefsViewBuilder(), new RemotePrefsViewBuilder(), new ModulesVersionViewBuilder()])
        {
            DebugConsole.Open();
            DebugConsole.Push(page);
            Host.Step(2);
            DebugConsole.Close();
        }
        AssertSilent();
    }

    [Fact]
    public void An_open_menu_leaves_the_log_history_alone()
    {
        StartGame("TEXT");
        // By then, all services have started and logged that.
        Host.StepSeconds(2);
        DebugConsole.Open();
        Host.Step();
        var history = Context.Resolve<ILogHistory>();
        var before = history.LogsWith("").Count();
        // An open console that logged something in each frame would make its own history grow
        // during this second.
        Host.StepSeconds(1);
        Assert.Equal(before, history.LogsWith("").Count());
    }

    [Fact]
    public void The_checks_of_the_connection_find_a_build_without_addresses_healthy()
    {
        StartGame("TEXT");
        Host.StepSeconds(1);
        foreach (var check in DebugConsole.Commands.Where(command => command.Path.StartsWith("Tools/Check") && command.IsListed))
            DebugConsole.Execute(check);
        // The checks report after Execute has returned, so the test waits until both have written
        // their line.
        WaitUntil(() => Host.Console.Count(line => line.Text.Contains("connection status: OK")) == 2);
        AssertSilent();
    }

    [Fact]
    public void The_listed_libraries_have_the_versions_of_the_build()
    {
        var built = XDocument.Load(Path.Combine(Assets.Folder, "..", "Directory.Packages.props")).Descendants("PackageVersion")
            .Select(package => $"{package.Attribute("Include")!.Value} : {package.Attribute("Version")!.Value}");
        // An empty list would pass the next check without proving anything.
        Assert.NotEmpty(VersionCollector.DependencyVersions);
        // One-sided on purpose: a listed package must match the build in name and version, but the
        // build may use packages that are not listed.
        Assert.Empty(VersionCollector.DependencyVersions.Select(package => $"{package}").Except(built));
    }

    /// <summary>
    /// A failed read has to end in an empty list and not in an exception.
    /// </summary>
    [Fact]
    public void A_list_that_may_not_be_read_is_empty()
    {
        // On Linux, this file can only be written, even by the administrator. Other systems do not have it.
        Assert.Empty(new PackagesVersionsFile("/proc/sys/vm/compact_memory").PackageVersions);
    }
}
