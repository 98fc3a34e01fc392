using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.Shell;

/// <summary>A child drums on glass and keys with all fingers. Nothing breaks, and a parent finds back to the start.</summary>
public sealed class DrummingTests : IDisposable
{
    private static readonly Keys[] Keyboard = [Keys.Escape, Keys.Enter, Keys.Left, Keys.Right, Keys.Up, Keys.Down];
    private readonly HeadlessHost host = new();
    private readonly Random random = new(5);

    public void Dispose() => host.Dispose();

    [Fact]
    public void Whatever_is_touched_the_back_key_leads_to_the_start_screen()
    {
        Launch.OnLoad(MainThreadQueue.Initialize);
        Launch.Project = ProjectContext.Install;
        Launch.Begin(Scenes.PathOf(0));
        host.StepSeconds(1);
        for (var i = 0; i < 400; i++)
        {
            if (random.Next(4) == 0) host.Tap(Keyboard[random.Next(Keyboard.Length)]);
            else Drum(fingers: random.Next(1, 6));
            host.Step(random.Next(1, 50));
        }

        for (var i = 0; i < 8 && !AtStart; i++)
        {
            host.Tap(Keys.Escape);
            host.StepSeconds(1.5f);
        }
        Assert.True(AtStart);
        Assert.Empty(host.Errors);
        Assert.Empty(host.Warnings);
    }

    private static bool AtStart => Scenes.Active!.Name == "Platform_MainScreen" && Context.Resolve<IViewState>().CurrentView == null;

    private void Drum(int fingers)
    {
        for (var finger = 1; finger <= fingers; finger++) host.TouchDown(finger, new(random.Next(Screen.Width), random.Next(Screen.Height)));
        host.Step(random.Next(1, 8));
        for (var finger = 1; finger <= fingers; finger++) host.TouchUp(finger, new(random.Next(Screen.Width), random.Next(Screen.Height)));
    }
}
