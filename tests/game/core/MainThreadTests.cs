/*
 * Checks when queued actions run on the main thread and how callbacks learn the outcome of a
 * dependency check. The tests append to the list done and compare it before and after Host.Step,
 * which moves the game on by frames. OnThread plays the other thread and joins it, so whatever it
 * queues is there before the next step.
 */
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class MainThreadTests : GameTest
{
    private readonly List<string> done = [];

    internal static void OnThread(Action action)
    {
        var thread = new Thread(() => action());
        thread.Start();
        thread.Join();
    }

    [Fact]
    public void Posted_actions_run_in_order_in_the_next_frame_whatever_fails()
    {
        MainThreadQueue.Initialize();
        // A null entry and a throwing action sit between the two that must run, so "b" shows that
        // neither stops the batch.
        OnThread(() => MainThreadQueue.Dispatch(
        [
            () => done.Add("a"),
            null,
            () => throw new InvalidOperationException("broken"),
            () => MainThreadQueue.Dispatch(() => done.Add("later")),
            () => done.Add("b"),
        ]));
        Assert.Empty(done);
        Host.Step();
        Assert.Equal(["a", "b"], done);
        Assert.Contains("broken", Assert.Single(Host.Console).Text);
        // An action dispatched while the queue is running waits for a later frame.
        Host.Step(2);
        Assert.Equal(["a", "b", "later"], done);
    }

    [Fact]
    public void Execute_runs_at_once_on_the_main_thread_only()
    {
        MainThreadQueue.Instance.Execute(() => done.Add("now"));
        OnThread(() => MainThreadQueue.Run(() => done.Add("next frame")));
        Assert.Equal(["now"], done);
        Host.Step();
        Assert.Equal(["now", "next frame"], done);
    }

    [Theory]
    [InlineData(false, "Available")]
    [InlineData(true, "Unavailable")]
    public void Everyone_learns_how_the_cloud_check_went(bool fails, string status)
    {
        var check = new TaskCompletionSource<DependencyStatus>();
        CloudBootstrap.CheckDependencies = () => check.Task;
        CloudBootstrap.RegisterCallback(_ => throw new InvalidOperationException());
        CloudBootstrap.RegisterCallback(result => done.Add("early " + result));
        CloudBootstrap.Configure();
        Host.Step();
        Assert.Empty(done);

        if (fails)
            check.SetException(new IOException());
        else
            check.SetResult(DependencyStatus.Available);
        Host.Step();
        // The outcome is already known here, so the callback runs during registration, with no
        // further step.
        CloudBootstrap.RegisterCallback(result => done.Add("late " + result));
        Assert.Equal(["early " + status, "late " + status], done);
    }
}
