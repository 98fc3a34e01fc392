/*
 * Logo screens are run frame by frame until the active scene becomes MEADOW, and the number of
 * frames taken shows how long the logo held the player. One test covers a logo with a single clip,
 * the other an animator-driven logo that can be tapped away. The build list set in the constructor
 * gives both controllers MEADOW as the scene after TEXT.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace JollyDish.Tests.App;

public sealed class LogoControllerTests : GameTest
{
    public LogoControllerTests() => Scenes.SetBuildList(["TEXT", "MEADOW"]);

    [Fact]
    public void The_clip_plays_on_the_first_visit_only()
    {
        // The second visit is about 120 frames shorter, which matches skipping the two-second clip
        // at 60 frames a second.
        Assert.InRange(FramesToMain(), 180, 190);
        Host.Load("TEXT");
        Assert.InRange(FramesToMain(), 60, 70);

        int FramesToMain()
        {
            var logo = new SceneObject("Logo");
            logo.AddComponent<VornLogoController>();
            logo.AddComponent<Animation>(a => a.Clip = new Clip { Name = "SHINE", Length = 2 });
            return Host.StepUntil(() => Scenes.Active?.Name == "MEADOW");
        }
    }

    [Fact]
    public void A_tap_ends_the_animated_logo_early()
    {
        AddCamera();
        var logo = new SceneObject("Logo");
        logo.AddComponent<BoxCollider>().Size = new(100, 100, 1);
        logo.AddComponent<MeshRenderer>();
        var glow = logo.Transform.AddChild("Glow").SceneObject.AddComponent<MeshRenderer>();
        glow.Enabled = false;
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
        Host.Step(30);
        Host.Tap(logo);
        // At frame 30 the logo is still hidden and Idle, so this first tap has no effect.
        Assert.Equal((false, "Idle"), (logo.GetComponent<MeshRenderer>()!.Enabled, animator.Current.Name));
        Host.Step(40);
        Assert.Equal((true, "Shine"), (logo.GetComponent<MeshRenderer>()!.Enabled, animator.Current.Name));
        Assert.False(glow.Enabled);
        Host.Tap(logo);
        // Shine lasts 60 seconds, so leaving after 60 to 70 frames can only come from the second
        // tap.
        Assert.InRange(Host.StepUntil(() => Scenes.Active?.Name == "MEADOW"), 60, 70);
    }
}
