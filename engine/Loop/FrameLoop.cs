namespace Kelvo.Engine;

/// <summary>One frame, always in this order. Both hosts run it.</summary>
public static class FrameLoop
{
    /// <summary>Game seconds that no physics step has covered yet; between two frames less than a step.</summary>
    private static double physicsTime;

    static FrameLoop() => Statics.OnReset(() =>
    {
        physicsTime = 0;
        InputReady = null;
    });

    /// <summary>Services do their work here, before the game sees the input; they subscribe once, for the life of the process.</summary>
    internal static event Action? InputRead;

    /// <summary>The pointer layer refreshes and sends its messages here.</summary>
    public static event Action? InputReady;

    /// <summary>
    /// Runs one frame; with <paramref name="draw"/> off only the GPU's work is left out. Starts come several times, since input and physics
    /// may make new objects.
    /// </summary>
    public static void Run(bool draw)
    {
        MainThread.Adopt();
        Time.NextFrame();
        Game.SplashFinished = true;
        EngineConsole.Deliver();
        SoundMix.NextFrame();
        InputState.NextFrame();
        InputRead.Raise();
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
        Updates.RunLate();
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
        physicsTime += Time.FrameLength * Time.Scale;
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
        var shareOfNextStep = (float)(physicsTime / Time.PhysicsStep);
        Physics.EndSteps(shareOfNextStep);
    }
}
