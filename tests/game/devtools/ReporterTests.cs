/*
 * Drives the bug reporter through its forms while a local server plays both the issue tracker and
 * the web app that lists the team. LogIn and OpenForm bring a test to the form it needs, and
 * Answer records each accepted request in taken, where the tests look for what was sent. Setting
 * refuses turns the server's replies into errors from then on. Both fields are shared between the
 * test and the server's thread.
 */
using System.Collections.Concurrent;
using System.IO.Compression;
using System.Net;
using System.Text;
using System.Text.Json.Nodes;
using Kelvo.Engine;
using Kelvo.Engine.Tests;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.DevTools;

namespace JollyDish.Tests.DevTools;

public sealed class ReporterTests : GameTest
{
    private const string Token = "open-sesame";
    /// <summary>
    /// Offers a wrong choice before each right one: a subtask that is also named Bug, and a version
    /// that is already released. A report has to pick type 4 and version 2.
    /// </summary>
    private const string Project = """
        { "name": "Dish", "issueTypes": [{ "id": "9", "name": "Bug", "subtask": true }, { "id": "4", "name": "Bug", "subtask": false }],
          "versions": [{ "id": "1", "name": "old", "released": true }, { "id": "2", "name": "new", "released": false }] }
        """;

    private readonly ConcurrentQueue<(string Path, string? Login, string Body)> taken = [];
    private readonly LocalServer tracker;
    private volatile bool refuses;

    public ReporterTests()
    {
        Network.Setting = Reach.Local;
        tracker = new(Answer);
    }

    public override void Dispose()
    {
        tracker.Dispose();
        base.Dispose();
    }

    private void Answer(HttpListenerRequest request, HttpListenerResponse response)
    {
        var path = request.RawUrl!;
        // A refused request gets status 500 and is not recorded, though a body is still sent
        // below.
        if (refuses) response.StatusCode = 500;
        else taken.Enqueue((path, request.Headers["Authorization"], new StreamReader(request.InputStream).ReadToEnd()));
        // Slashes separate people and commas their fields. "broken" has too few fields and must be
        // dropped. The testers come as login, token and name, and anna is already known to Team.
        var answer = path.Contains("getDevelopers") ? "17,Ben/broken" : path.Contains("getTesters") ? "anna,other,Ann/carl,t,Carl"
            : path.Contains("project") ? Project : """{ "key": "DISH-1" }""";
        response.AddHeader("Content-Encoding", "gzip");
        // Disposed when the method ends, which writes the rest of the packed data. Without that,
        // the client would receive a truncated stream.
        using var packed = new GZipStream(response.OutputStream, CompressionLevel.Fastest);
        packed.Write(Encoding.UTF8.GetBytes(answer));
    }

    private SettingsData Team(string? site = null) => new()
    {
        BaseRestUrl = site ?? tracker.Address,
        ProjectKeyCode = "DISH",
        NormalLogEnabled = true,
        Testers = [new() { Login = "anna", DisplayName = "Anna", Token = Token }],
    };

    /// <summary>
    /// Returns right after the tap on Enter, before the server has replied, so callers have to wait
    /// for the form or the message they expect.
    /// </summary>
    private EJController LogIn(SettingsData settings)
    {
        var reporter = EngineObject.Clone(EJDataContainer.Load()!.controllerTemplate!).GetComponent<EJController>()!;
        reporter.Init(settings);
        reporter.LoginUI.Show();
        Host.Step(2);
        Host.Tap("Enter");
        return reporter;
    }

    private EJController OpenForm()
    {
        var reporter = LogIn(Team());
        WaitUntil(() => reporter.ReportUI.SceneObject.ActiveSelf);
        Host.Step(2);
        // The quotes and the line break would spoil the JSON of the report if they were not
        // escaped.
        reporter.ReportUI.TitleInput.Text = "A \"soup\"\nfell";
        return reporter;
    }

    [Fact]
    public void A_report_reaches_the_tracker_with_logs_that_hold_no_secret()
    {
        var form = OpenForm().ReportUI;
        form.EngineLogToggle.IsOn = form.RemotesLogToggle.IsOn = true;
        EngineConsole.Log("the pot boils");
        // The secret goes into the console log here and into the saved settings below, each time
        // beside something harmless that must still arrive.
        EngineConsole.Log($"password is {Token}");
        Settings.SetText("child", "Mia");
        Settings.SetText("push_token", Token);

        Host.Tap("Send");
        // All three attachments must be in before the bodies are searched, or the search for the
        // secret could pass on an incomplete set.
        WaitUntil(() => taken.Count(request => request.Path == "/rest/api/2/issue/DISH-1/attachments") == 3);

        var fields = JsonNode.Parse(taken.Single(request => request.Path == "/rest/api/2/issue").Body)!["fields"]!;
        JsonNode?[] sent = [fields["project"]!["key"], fields["summary"], fields["issuetype"]!["id"], fields["versions"]![0]!["id"]];
        Assert.Equal(["DISH", "A \"soup\"\nfell", "4", "2"], sent.Select(field => $"{field}"));
        Assert.All(taken, request => Assert.Equal("Basic YW5uYTpvcGVuLXNlc2FtZQ==", request.Login));
        var all = string.Concat(taken.Select(request => request.Body));
        Assert.Contains("the pot boils", all);
        Assert.Contains("Mia", all);
        Assert.DoesNotContain(Token, all);
    }

    /// <summary>
    /// The first message has the word "tokens" but no secret and must stay readable. The second is
    /// hidden, yet its kind and its stack remain in the log.
    /// </summary>
    [Theory]
    [InlineData("The input does not contain any JSON tokens.", true)]
    [InlineData("The token open-sesame has expired.", false)]
    public void The_log_has_every_exception_and_hides_only_secrets(string message, bool isShown)
    {
        using var log = new EJEngineLog(new());
        EngineConsole.Write(LineKind.Exception, message, stack: "at Soup.Boil()");
        var text = $"{log}";
        Assert.Contains("[EXC] >>> ", text);
        Assert.Contains("at Soup.Boil()", text);
        Assert.Equal(isShown, text.Contains(message));
    }

    [Fact]
    public void A_long_description_stays_inside_its_field()
    {
        var caption = OpenForm().ReportUI.DescriptionInput.Caption!;
        caption.Text = string.Join(' ', Enumerable.Repeat("The guest takes the cup, and nothing happens.", 8));
        // The lower limit of 1 rules out a caption that fits merely because nothing is rendered.
        Assert.InRange(caption.RenderedHeight, 1, caption.Area.height);
    }

    [Fact]
    public void A_refused_report_says_so_and_comes_back_as_it_was_typed()
    {
        var reporter = OpenForm();
        // Set after the form has opened, because the login before it needs proper replies.
        refuses = true;
        Host.Tap("Send");
        WaitUntil(() => reporter.MessageUI.MessageText.Text == "Error sending report!");
        // Long enough for the error message to go away and the form to return.
        Host.StepSeconds(3.1f);
        Assert.Equal((true, "A \"soup\"\nfell"), (reporter.ReportUI.SceneObject.ActiveSelf, reporter.ReportUI.TitleInput.Text));
    }

    [Fact]
    public void A_failed_login_leads_back_to_the_login()
    {
        refuses = true;
        var reporter = LogIn(Team());
        WaitUntil(() => reporter.MessageUI.MessageText.Text == "Error fetching data!");
        Host.StepSeconds(3.1f);
        Assert.Equal((true, false), (reporter.LoginUI.SceneObject.ActiveSelf, reporter.ReportUI.SceneObject.ActiveSelf));
    }

    /// <summary>
    /// A null request means that nothing can be sent. Reach.Local, which the constructor sets, must
    /// not open the way for plain http to a named host.
    /// </summary>
    [Theory]
    [InlineData("https://tracker.example", true)]
    [InlineData("http://tracker.example", false)]
    [InlineData("", false)]
    public void The_password_never_crosses_a_network_in_the_clear(string site, bool asks) =>
        Assert.Equal(asks, new TrackerSettings(site, "anna", Token, "DISH").Request("issue") != null);

    [Fact]
    public void Touches_and_keys_on_a_form_do_not_reach_the_game_behind_it()
    {
        var wall = Card("Wall", 0, 0, 1000, 1000);
        wall.AddComponent<BoxCollider>().Size = new(1000, 1000, 1);
        AddCamera();
        wall.AddComponent<HoveringPointer>();
        var reporter = EngineObject.Clone(EJDataContainer.Load()!.controllerTemplate!).GetComponent<EJController>()!;
        reporter.Init(Team());
        reporter.LoginUI.Show();
        Host.Step(2);
        Host.Tap(wall);
        Assert.Null(InputMT.LastPressed);
        Assert.Equal((false, false), (FeelsFinger(), FeelsEscape()));
        Host.Tap("Cancel");
        // The tap that closes the form must not leave its release behind for the game.
        Assert.False(Input.AnyReleased);
        // The same tap now arrives, which shows that the wall could be hit and that the form was
        // what held it off.
        Host.Tap(wall);
        Assert.Equal(wall, InputMT.LastPressed);
        Assert.Equal((true, true), (FeelsFinger(), FeelsEscape()));

        bool FeelsFinger()
        {
            Host.TouchDown(1, Host.PixelOf(wall));
            Host.Step();
            // Read while the finger is still down. The steps after the release keep this touch out
            // of the next check.
            var felt = InputMT.GetMouseButton() || Input.TouchCount > 0;
            Host.TouchUp(1, Host.PixelOf(wall));
            Host.Step(2);
            return felt;
        }

        bool FeelsEscape()
        {
            Host.Hold(Keys.Escape);
            Host.Step();
            var felt = Input.KeyPressed(Keys.Escape);
            Host.Release(Keys.Escape);
            Host.Step(2);
            return felt;
        }
    }

    [Fact]
    public void A_tap_closes_an_ad_that_lies_over_a_form()
    {
        var ad = new AdCard("unit");
        ad.Load();
        Host.StepUntil(() => ad.IsLoaded);
        // Puts the input into the state in which the game gets no touches, without opening a form.
        // The ad has to receive its tap all the same.
        Input.IsForInterfaceOnly = true;
        ad.Show();
        Host.Step(2);
        Host.Tap(10, 10);
        Assert.False(AdCard.IsAnyOpen);
    }

    [Fact]
    public void The_web_app_adds_the_people_who_are_not_known_yet()
    {
        var team = new EjRemoteSettings(tracker.Address, Team(), TeamIdentifier.JollyDish).GetRemoteSettings();
        Assert.Equal(["17 Ben"], team.Developers.Select(developer => $"{developer.AccountID} {developer.DisplayName}"));
        // Anna keeps the name and token from the local settings, although the web app sends others
        // for the same login. Carl is new and is added.
        Assert.Equal([$"Anna {Token}", "Carl t"], team.Testers.Select(tester => $"{tester.DisplayName} {tester.Token}"));
    }
}
