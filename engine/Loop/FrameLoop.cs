namespace Kelvo.Engine;

/// <summary>Runs the steps of a frame, always in the same order.</summary>
public static class FrameLoop
{
    /// <summary>The game seconds that have passed since the last physics step.</summary>
    private static double physicsTime;

    static FrameLoop() => Statics.OnReset(() =>
    {
        physicsTime = 0;
        InputReady = null;
    });

    /// <summary>
    /// Raised before the game sees the input, for services of the engine. They subscribe once for the life of the process, so a reset does
    /// not remove them.
    /// </summary>
    internal static event Action? BeforeGameFrame;

    /// <summary>Raised when the frame's input can be read. Interfaces and gestures handle the touches here.</summary>
    public static event Action? InputReady;

    /// <summary>
    /// Runs one frame. When <paramref name="draw"/> is false, only the work of the GPU is left out. Every step may create objects, which
    /// must start before they are updated and before they are drawn, so RunStarts is called several times.
    /// </summary>
    public static void Run(bool draw)
    {
        // A test may run its frames on different threads.
        MainThread.Adopt();
        Time.NextFrame();
        // There is no splash screen, so it counts as finished from the first frame on.
        Game.SplashFinished = true;
        EngineConsole.Deliver();
        SoundMix.NextFrame();
        InputState.NextFrame();
        BeforeGameFrame.Raise();
        Game.NextFrame();
        Updates.RunStarts();
        InputReady.Raise();
        RunPhysics();
        Updates.RunStarts();
        Updates.RunNormal();
        MainThread.Work();
        Routines.Poll();
        DelayedCalls.Run();
        AnimationStep.Run(Time.Delta);
        Updates.RunStarts();
        Updates.RunLate();
        Updates.RunFollowers();
        Updates.RunStarts();
        AnimationStep.PoseNewClips();
        Routines.Resume(WaitKind.Drawing);
        DrawingStep.Run(draw);
        Routines.Resume(WaitKind.FrameEnd);
        Destruction.Run();
        Scenes.RunChanges();
        DrawingStep.EndFrame(draw);
        AutoSave.NextFrame();
        if (Game.QuitAsked) Game.End();
    }

    private static void RunPhysics()
    {
        physicsTime += Time.Delta;
        if (physicsTime >= Time.PhysicsStep) Physics.BeginSteps();
        while (physicsTime >= Time.PhysicsStep)
        {
            Updates.RunStarts();
            Time.InPhysicsStep(true);
            Updates.RunFixed();
            Physics.Step(Time.PhysicsStep);
            Routines.Resume(WaitKind.PhysicsStep);
            Time.InPhysicsStep(false);
            physicsTime -= Time.PhysicsStep;
        }
        // Most frames fall between two steps. Until the next step is due, bodies move smoothly from their place before the latest step to
        // their place after it.
        var shareOfWay = (float)(physicsTime / Time.PhysicsStep);
        Physics.ShowBodies(shareOfWay);
    }
}
