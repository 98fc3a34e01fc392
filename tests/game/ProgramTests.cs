using System.Diagnostics;
using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests;

/// <summary>The real program in a process of its own, with a window in memory and this test's folder as the player's home.</summary>
public sealed class ProgramTests : GameTest
{
    [SkippableFact]
    public void A_second_start_leaves_the_stage_to_the_first_and_a_killed_game_has_saved_and_said_nothing()
    {
        Skip.IfNot(OperatingSystem.IsLinux() && HeadlessHost.CanDraw, "this needs OpenGL and a home that the environment can move");
        using var first = Start();
        try
        {
            // The start screen counts its visits and never asks for a save.
            Assert.True(SpinWait.SpinUntil(() => Stored().Contains("metting_StartCount"), Patience));
            using var second = Start();
            try { Assert.True(second.WaitForExit(Patience)); }
            finally { second.Kill(); }
            Assert.Equal((0, ""), (second.ExitCode, second.StandardError.ReadToEnd()));
        }
        finally { first.Kill(); }
        Assert.Equal("", first.StandardError.ReadToEnd());
    }

    private static string Stored()
    {
        // It is asked for again and again, and the game needs the processor meanwhile.
        Thread.Sleep(50);
        return string.Concat(Directory.GetFiles(Folders.Persistent, "settings.json", SearchOption.AllDirectories).Select(File.ReadAllText));
    }

    private static Process Start() => Process.Start(
        new ProcessStartInfo("dotnet", [typeof(ProjectContext).Assembly.Location, "--scene", "Platform_MainScreen", "--size", "640x480"])
        {
            Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen", ["XDG_DATA_HOME"] = Folders.Persistent },
            RedirectStandardError = true,
        })!;
}
