/*
 * Builds a banner bundle as text files, shows it and checks by pixel and by tap that its close
 * button stays in reach. Show writes the files, loads them through PromoBundleCheck, makes a
 * PromoBannerOriginal of them and returns a copy whose background animation is already running.
 * The tests then tap at the close button or at the link and look at which objects are left. Time
 * passes without drawing, and AssertWhite turns drawing on when it needs a picture.
 */
using System.Text;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.CrossPromo;

namespace JollyDish.Tests.CrossPromo;

/// <summary>These banners lay something blue and the touch area of their link over the whole screen.</summary>
public sealed class HostileBannerTests() : GameTest(draw: HeadlessHost.CanDraw)
{
    private const string Cover = "Picture: { file: blue }", LateCover = "Picture: { file: blue, material: late }";
    private const string OnTop = "MeshRenderer: { sortingOrder: 2147483647 }";

    private static string Folder => Path.Combine(Folders.Persistent, "dinos");

    /// <summary>
    /// In the last row the collider of the link, 900 wide, is scaled by 1.0e+38. The product lies
    /// far above the largest float, about 3.4e+38.
    /// </summary>
    [Theory]
    // A container with another name is not measured.
    [InlineData("ART")]
    // The link grows and comes nearer after it was measured.
    [InlineData("CTRL", Cover, "at.z: [[0, 0], [0.1, -8]]", "scale.x: [[0, 1], [0.1, 99]]", "scale.y: [[0, 1], [0.1, 99]]")]
    // The cover is drawn as late as possible.
    [InlineData("CTRL", $"{Cover}, {OnTop}")]
    [InlineData("CTRL", $"{LateCover}, {OnTop}")]
    // The measured size is too large for a number.
    [InlineData("CTRL", Cover, "scale.x: [[0, 1.0e+38]]", "scale.z: [[0, 1.0e+38]]")]
    public void A_child_sees_the_close_button_and_can_press_it(string container, string cover = Cover, params string[] movesOfLink)
    {
        var banner = Show(container, cover, movesOfLink);
        var close = Host.Find(CrossConstants.CloseCompObjName);
        AssertWhite(close);
        Host.Tap(close);
        Host.StepSeconds(1);
        // A scene object converts to a bool. False means that the closed banner is gone, although
        // the variable still refers to it.
        Assert.False(banner);
    }

    [Fact]
    public void The_parental_gate_lies_over_the_banner_and_its_close_button()
    {
        var banner = Show("CTRL", $"{LateCover}, {OnTop}");
        AppState.instance.parentalGateSvc = new ParentalGateService();
        Host.Tap(512, 384);
        Host.StepSeconds(1);
        var gate = Search.First<ParentalGateControllerUni>()!;
        // The gate is open now and has to keep this tap from the banner: the gate must still be
        // there a second later, and the banner even at the end of the test.
        Host.Tap(CrossConstants.CloseCompObjName);
        Host.StepSeconds(1);
        Assert.True(gate);
        var close = gate.Transform.FindDescendant("Close")!.SceneObject;
        AssertWhite(close);
        Host.Tap(close);
        Host.StepSeconds(1);
        Assert.Equal((false, true), ((bool)gate, (bool)banner));
    }

    /// <summary>The close button hangs on the root, and would be stretched until nobody sees it.</summary>
    [Fact]
    public void A_banner_that_stretches_its_root_is_refused()
    {
        Write("dinos.yaml", "with: { AdaptToScreenSize: {} }");
        Assert.Throws<InvalidDataException>(Load);
    }

    private SceneObject Show(string container, string cover, params string[] movesOfLink)
    {
        // Values go in at double braces, while single braces belong to the YAML. Nested scales
        // multiply, so the cover is enlarged 9 * 9 = 81 times in width and height, and the link 9
        // times.
        Write("dinos.yaml", $$"""
            children:
              - name: {{container}}
                at: [0, 0, -5]
                scale: [9, 9, 1]
                children:
                  - name: BANNER_CTRL
                    with: { Animation: { clips: [intro, background] } }
                    children:
                      - { name: button_open_app_link, with: { Picture: { file: blue }, BoxCollider: { size: [900, 900, 90000] } } }
                      - { name: Cover_excl, scale: [9, 9, 1], with: { {{cover}} } }
            """);
        Write("blue.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 900 900"><rect width="900" height="900" fill="#00f"/></svg>
            """);
        Write("late.material.yaml", "shader: SVG/Complex/HSV\nqueue: 131071");
        Write("intro.clip.yaml", "length: 0.1");
        var tracks = movesOfLink.Select(move => "button_open_app_link " + move);
        // A move becomes a track such as "button_open_app_link at.z: [[0, 0], [0.1, -8]]", pairs
        // of time and value that bring the link from 0 to -8 in a tenth of a second. Without moves
        // the clip has no tracks.
        Write("background.clip.yaml", $"tracks: {{ {string.Join(", ", tracks)} }}");
        AddCamera();
        var holder = new SceneObject("Banner");
        EngineObject.Clone(Load()!, holder.Transform);
        var original = holder.AddComponent<PromoBannerOriginal>();
        Host.Draws = false;
        // A copy can be taken once the original has finished its preparation, which goes on over
        // several frames.
        Host.StepUntil(() => original.IsReady);
        var banner = original.CreateBannerCopy("").SceneObject;
        // The background animation begins after a pause.
        Host.StepSeconds(9);
        return banner;
    }

    /// <summary>In the middle of a close button is a white cross.</summary>
    private void AssertWhite(SceneObject button)
    {
        // Where nothing can be drawn the colour goes unchecked, and the tests rest on their taps.
        if (!HeadlessHost.CanDraw) return;
        Host.Draws = true;
        Host.Step();
        var pixel = Host.PixelOf(button);
        Assert.Equal(Color.White, Graphics.Capture().GetPixel((int)pixel.x, (int)pixel.y));
    }

    private static SceneObject? Load() => PromoBundleCheck.Load(Bundle.Load(Folder)!, "dinos");

    private static void Write(string name, string text) => Folders.Replace(Path.Combine(Folder, name), Encoding.UTF8.GetBytes(text));
}
