using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;
using Kelvo.Zibzab.Parental;

namespace JollyDish.Tests.Parents;

public sealed class ParentalGateTests : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly List<string> told = [];
    private readonly ParentalGateService gate = new();

    public ParentalGateTests()
    {
        File.WriteAllText(Path.Combine(Folders.Persistent, "remote-values.json"), """{ "app_parental_enabled": "false" }""");
        MainThreadQueue.Initialize();
        EngineRemoteConfigBootstrap.Configure();
        RemoteConfigBootstrap.Configure();
        new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>().Transform.Position = new(300, 0, -1000);
        _ = InputMT.Instance;
        Messenger.Subscribe<bool>(AMEvents.pgShowUIView, shown => told.Add($"shown {shown}"));
        foreach (var name in (string[])[AMEvents.pgSuccess, AMEvents.pgReject, AMEvents.pgClose]) Messenger.Subscribe(name, () => told.Add(name));
        host.Step(2);
    }

    public void Dispose() => host.Dispose();

    private bool Open() => gate.CreateUIView(_ => told.Add("success"), _ => told.Add("reject"), _ => told.Add("close"));

    /// <summary>The buttons with the right answer and with a wrong one.</summary>
    private (SceneObject right, SceneObject wrong) Solve()
    {
        var question = Text(host.Find("questionBanner"));
        var parts = question.Split('+', '-', '=');
        var (a, b) = (int.Parse(parts[0]), int.Parse(parts[1]));
        var answer = question.Contains('+') ? a + b : a - b;
        var buttons = host.Find("buttons").Transform.Children.Select(t => t.SceneObject).ToArray();
        Assert.Equal(3, buttons.Select(Number).Distinct().Count());
        return (buttons.Single(o => Number(o) == answer), buttons.First(o => Number(o) != answer));

        static int Number(SceneObject button) => int.Parse(Text(button.Transform.GetChild(0).SceneObject));
        static string Text(SceneObject o) => o.GetComponent<IText>()!.Text;
    }

    [Fact]
    public void The_right_answer_passes_once_and_the_next_request_works()
    {
        Assert.True(Open());
        Assert.False(Open());
        host.Step(3);
        Assert.False(Open());
        host.Tap(Solve().right);
        host.Step(2);
        Assert.Equal(["shown True", "success", "vn_pgSuccess"], told);
        Assert.False(AppState.instance.isShowParentalGate);
        Assert.False(gate.CloseUIView());
        Assert.True(Open());
        Assert.Empty(host.Errors);
    }

    [Fact]
    public void A_wrong_answer_rejects_and_nothing_in_the_same_frame_adds_a_second_outcome()
    {
        Open();
        host.Step(3);
        var controller = host.Find("parentalGateUIView(Clone)").GetComponent<ParentalGateControllerUni>()!;
        controller.parentalGateRejectEvent += _ => controller.CloseParentalGate();
        host.Tap(Solve().wrong);
        controller.SelectAnswer(ParentalGateControllerUni.Close);
        gate.CloseUIView();
        host.Step(2);
        Assert.Equal(["shown True", "reject", "vn_pgReject"], told);
    }

    [Fact]
    public void Button_back_key_and_service_close_it()
    {
        Open();
        host.Step(20);
        host.Tap("Close");
        host.Step(2);
        Open();
        host.Step(20);
        host.Tap(Keys.Escape);
        host.Step(2);
        Open();
        Assert.True(gate.CloseUIView());
        Assert.Equal(["shown True", "close", "vn_pgClose", "shown True", "close", "vn_pgClose", "shown True", "reject", "vn_pgReject"], told);
    }

    [Fact]
    public void Arrows_and_enter_answer_it()
    {
        Open();
        host.Step(3);
        var menu = host.Find("parentalGateUIView(Clone)").GetComponent<InputMTMenu>()!;
        var right = Solve().right;
        for (var i = 0; i < 6 && menu.Selected != right; i++)
        {
            host.Hold(Keys.Right);
            host.Step(4);
            host.Release(Keys.Right);
            host.Step(4);
        }
        host.Tap(Keys.Enter);
        host.Step(3);
        Assert.Contains("success", told);
    }

    [Fact]
    public void It_covers_the_scene_and_stands_before_the_camera_at_its_zoom()
    {
        Camera.Main!.Size = 384;
        var touched = 0;
        var behind = new SceneObject("Behind");
        behind.AddComponent<BoxCollider>().Size = new(5000, 5000, 1);
        behind.AddComponent<Ear>().Touched = () => touched++;
        host.Tap(20, 20);
        host.Step(2);
        Open();
        host.Step(20);
        host.Tap(20, 20);
        host.Step(2);
        Assert.Equal(1, touched);
        var view = host.Find("parentalGateUIView(Clone)").Transform;
        Assert.Equal((new Vector3(300, 0, -999), new Vector3(0.5f, 0.5f, 1)), (view.Position, view.LocalScale));
    }

    private sealed class Ear : Script
    {
        [NotCopied] public Action Touched = null!;
        private void OnMouseDownMT() => Touched();
    }

    [Theory]
    [InlineData(1024, 768, "standard", "parentalGateUIView (standard)(Clone)")]
    [InlineData(768, 768, "standard", "parentalGateUIView_P (standard)(Clone)")]
    [InlineData(1024, 768, "../../Prefabs/Food", "parentalGateUIView (standard)(Clone)")]
    [InlineData(1024, 768, "unknown", null)]
    public void Screen_and_design_choose_the_view(int width, int height, string design, string? expected)
    {
        host.Resize(width, height);
        Assert.Equal(expected != null, gate.Show(design, _ => { }, _ => { }));
        Assert.Equal([$"shown {expected != null}"], told);
        if (expected != null) host.Find(expected);
    }

    [Fact]
    public void A_failing_listener_leaves_no_dead_gate()
    {
        gate.CreateUIView(_ => throw new InvalidOperationException("broken"));
        host.Step(20);
        host.Tap(Solve().right);
        host.Step(2);
        Assert.False(AppState.instance.isShowParentalGate);
        Assert.Null(Search.Find("parentalGateUIView(Clone)"));
    }

    [Fact]
    public void Switched_off_from_afar_everything_passes_but_a_forced_request()
    {
        var optional = new OptionalParentalGate();
        Assert.False(optional.CreateUIView(_ => told.Add("success"), _ => told.Add("reject")));
        Assert.Equal(["success"], told);
        Assert.True(optional.ForceCreateUIView(_ => { }));
    }

    [Theory]
    [InlineData(1, 0.3f, "success")]
    [InlineData(-1, 0.3f, null)]
    [InlineData(1, 0.02f, null)]
    public void Two_fingers_drawn_down_pass_the_swipe_gate(int way, float share, string? expected)
    {
        var swipe = SwipeGate();
        var step = new Vector2(0, -way * share * Screen.Height / 10);
        Vector2 left = new(400, 400), right = new(600, 400);
        host.TouchDown(1, left);
        host.TouchDown(2, right);
        host.Step(60);
        for (var i = 1; i <= 10; i++)
        {
            host.TouchMove(1, left + step * i);
            host.TouchMove(2, right + step * i);
            host.Step();
        }
        host.TouchUp(1, left + step * 10);
        host.TouchUp(2, right + step * 10);
        host.Step(3);
        Assert.Equal(expected, told.FirstOrDefault());
        Assert.Equal(expected == null, (bool)swipe);
    }

    [Fact]
    public void A_tap_of_one_finger_rejects_the_swipe_gate_and_one_of_two_does_not()
    {
        SwipeGate();
        host.TouchDown(1, new(400, 400));
        host.TouchDown(2, new(600, 400));
        host.Step(3);
        host.TouchUp(1, new(400, 400));
        host.Step();
        host.TouchUp(2, new(600, 400));
        host.Step(3);
        Assert.Empty(told);
        host.TouchDown(1, new(400, 400));
        host.Step(2);
        host.TouchUp(1, new(400, 400));
        host.Step(3);
        Assert.Equal("reject", told[0]);
        Assert.False(Input.MultiTouch);
    }

    private ParentalGateController SwipeGate()
    {
        _ = AppState.instance;
        host.Step(12);
        Input.MultiTouch = false;
        var swipe = new SceneObject("Swipe").AddComponent<ParentalGateController>();
        swipe.parentalGateSuccessEvent += _ => told.Add("success");
        swipe.parentalGateRejectEvent += _ => told.Add("reject");
        host.Step(3);
        return swipe;
    }
}
