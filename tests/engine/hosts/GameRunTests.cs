/*
 * Runs whole games headless through GameRun.Start and checks the exit code: 0 for a script that
 * passes, 1 for one that fails, 2 for options or a scene that cannot be used. The constructor
 * writes the scene YARD; Play writes a script to a file and starts the run on it. GateForTests
 * sits in that scene and gives the scripts something to tap and to break.
 */
namespace Kelvo.Engine.Tests;

public sealed class GameRunTests : HeadlessTest
{
    private readonly string folder;

    public GameRunTests()
    {
        folder = Folders.Persistent;
        // The scene names the gate's script by its class, so the two have to be renamed together.
        Author("scenes/YARD.yaml", """
            - { name: Camera, tag: MainCamera, at: [0, 0, -1000], with: { Camera: { background: "#ff0000" } } }
            - { name: "Garden gate", at: [100, 50], with: { GateForTests: {} } }
            """);
    }

    private int Play(string script, params string[] more)
    {
        var file = Path.Combine(folder, "test.play");
        File.WriteAllText(file, script);
        // Extra options come after the defaults, so a second --scene is expected to win over YARD.
        return GameRun.Start(["--headless", "--scene", "YARD", "--size", "400x300", .. more, "--play", file], new("id", "Test", "1"), () =>
            Assets.Folder = folder);
    }

    [Fact]
    public void A_script_plays_and_takes_pictures()
    {
        var picture = Path.Combine(folder, "a.png");
        Assert.Equal(0, Play($"""
            scene YARD            # the first frame has no scene yet
            expect no Ghost
            tap "Garden gate"
            wait Opened
            drag 50% 50% "Garden gate"
            wait 0.1
            expect Opened
            shot {picture}
            """));
        var shot = Texture.Decode(File.ReadAllBytes(picture))!;
        Assert.Equal((400, 300), (shot.Width, shot.Height));
    }

    /// <summary>
    /// Covers missing objects for wait, expect and tap, an unknown command, and Escape, on which
    /// the gate throws and so leaves an error in the console.
    /// </summary>
    [Theory]
    [InlineData("wait YARD2")]
    [InlineData("scene YARD\nexpect Ghost")]
    [InlineData("scene YARD\ntap Ghost")]
    [InlineData("scene YARD\njump high")]
    [InlineData("scene YARD\nkey Escape")]
    public void A_script_fails_on_what_is_missing_and_on_errors_in_the_console(string script) => Assert.Equal(1, Play(script));

    [Fact]
    public void An_unknown_scene_ends_the_run() => Assert.Equal(2, Play("wait 1", "--scene", "NOPE"));

    /// <summary>
    /// 5000000000 fits neither a signed nor an unsigned 32-bit number.
    /// </summary>
    [Fact]
    public void A_number_that_is_too_large_ends_the_run() => Assert.Equal(2, Play("wait 1", "--seed", "5000000000"));

    [Fact]
    public void The_seed_decides_the_chance()
    {
        int Draw(string seed)
        {
            var drawn = 0;
            GameRun.Start(["--headless", "--scene", "YARD", "--seed", seed, "--shot", Path.Combine(folder, "a.png"), "--after", "0"],
                new("id", "Test", "1"), () =>
                {
                    Assets.Folder = folder;
                    // Drawn in the start callback, so the seed has to be in force before that
                    // runs.
                    drawn = Rng.Range(0, int.MaxValue);
                });
            return drawn;
        }

        Assert.Equal(Draw("7"), Draw("7"));
        Assert.NotEqual(Draw("7"), Draw("8"));
    }

    [Fact]
    public void A_second_start_has_the_running_game_show_itself()
    {
        Assert.False(SecondStart.ShowRunningGame(folder, seconds: 0.1f));
        // Declared first and so disposed last, as the listener may call Set for as long as it
        // lives.
        using var shown = new ManualResetEventSlim();
        using (new SecondStart(folder, shown.Set))
            Assert.True(SecondStart.ShowRunningGame(folder, (float)Patience.TotalSeconds) && shown.Wait(Patience));
    }

    [Fact]
    public void Unknown_options_are_told() => Assert.Equal(2, GameRun.Start(["--sceen", "YARD"], new("id", "Test", "1"), () => { }));
}

/// <summary>Opens when the mouse goes down on it and breaks with the Escape key.</summary>
public sealed class GateForTests : Script
{
    protected override void OnUpdate()
    {
        // The press has to land within 2 pixels of the gate's own point, which also checks where
        // the script aims its tap.
        if (Input.MousePressed() && Vector2.Distance(Input.MousePosition, Pixels.Of(SceneObject)) < 2) _ = new SceneObject("Opened");
        if (Input.KeyPressed(Keys.Escape)) throw new InvalidOperationException("The gate is broken");
    }
}
