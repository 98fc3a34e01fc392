/*
 * Checks the delay of a debug tooltip by comparing whole frames, taken before the pointer reaches
 * a box and after it has rested there for a shorter and a longer time.
 */
namespace Kelvo.Engine.Tests;

public sealed class DebugTooltipTests : DrawingTest
{
    [SkippableFact]
    public void A_tooltip_waits_until_the_pointer_has_rested_on_its_control()
    {
        new SceneObject("Panel").AddComponent<Panel>();
        var away = PictureAfter(seconds: 2);
        Host.Pointer.Move(new(5, Height - 10));
        Assert.Equal(away, PictureAfter(seconds: 0.3f));
        // The pointer has now rested for 0.3 + 0.5 = 0.8 seconds, past the delay of 0.5; the
        // earlier 0.3 was too short.
        Assert.NotEqual(away, PictureAfter(seconds: 0.5f));
    }

    private Color32[] PictureAfter(float seconds)
    {
        Host.StepSeconds(seconds);
        return Graphics.Read(null, 0, 0, Width, Height);
    }

    public sealed class Panel : Script
    {
        protected override void OnDebugWindows() => DebugWindows.Window("panel", new(0, 0, Width, Height), "", () =>
        {
            foreach (var name in (string[])["A", "B"])
            {
                DebugWindows.Box(name, new(20, 20));
                DebugWindows.Tooltip("About " + name, delay: 0.5f);
            }
        });
    }
}
