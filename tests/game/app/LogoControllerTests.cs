using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace JollyDish.Tests.App;

public sealed class LogoControllerTests : IDisposable
{
    private readonly HeadlessHost host = new();

    public LogoControllerTests() => Scenes.SetBuildList(["TEXT", "MEADOW"]);

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_clip_plays_on_the_first_visit_only()
    {
        Assert.InRange(FramesToMain(), 180, 190);
        host.Load("TEXT");
        Assert.InRange(FramesToMain(), 60, 70);

        int FramesToMain()
        {
            var logo = new SceneObject("Logo");
            logo.AddComponent<VornLogoController>();
            logo.AddComponent<Animation>(a => a.Clip = new Clip { Name = "SHINE", Length = 2 });
            return host.StepUntil(() => Scenes.Active?.Name == "MEADOW");
        }
    }

    [Fact]
    public void A_tap_ends_the_animated_logo_early()
    {
        new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>().Transform.Position = new(0, 0, -1000);
        var logo = new SceneObject("Logo");
        logo.AddComponent<BoxCollider>().Size = new(100, 100, 1);
        logo.AddComponent<MeshRenderer>();
        var animator = logo.AddComponent<Animator>(a => a.Plan = new()
        {
            States =
            {
                ["Idle"] = new() { On = { ["Start"] = "Shine" } },
                ["Shine"] = new() { Clip = new Clip { Length = 60 }, On = { ["Stop"] = "End" } },
                ["End"] = new(),
            },
        });
        logo.AddComponent<PaxLogoController>();
        host.Step(30);
        host.Tap(logo);
        Assert.Equal((false, "Idle"), (logo.GetComponent<MeshRenderer>()!.Enabled, animator.Current.Name));
        host.Step(40);
        Assert.Equal((true, "Shine"), (logo.GetComponent<MeshRenderer>()!.Enabled, animator.Current.Name));
        host.Tap(logo);
        Assert.InRange(host.StepUntil(() => Scenes.Active?.Name == "MEADOW"), 60, 70);
    }
}
