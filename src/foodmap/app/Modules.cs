using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>A step of the app's start-up.</summary>
public interface IInitializeModule
{
    bool Initialized { get; }
    void Initialize();
}

public interface IRoutineRunner
{
    Routine? StartRoutine(IEnumerator steps);
}

/// <summary>A module that may wait inactive for its turn. A duplicate reports ready too, so that the start-up never waits for it.</summary>
public abstract class KeptModule<T> : KeptInstance<T>, IInitializeModule where T : KeptModule<T>
{
    public bool Initialized { get; private set; }

    public void Initialize()
    {
        if (Claim())
        {
            SceneObject.SetActive(true);
            Begin();
        }
        Initialized = true;
    }

    protected virtual void Begin() { }
}

/// <summary>The engine injects every scene before it wakes, so this module has only to report ready.</summary>
public sealed class CreateSceneContext : KeptModule<CreateSceneContext>;

/// <summary>Resumes in the first frame after the given number of frames, which is at least one.</summary>
public sealed class WaitFrames(int frames) : IKeepsWaiting
{
    private readonly int lastFrame = Time.FrameCount + Math.Max(frames, 1);

    public bool KeepWaiting => Time.FrameCount <= lastFrame;
}

public sealed class ResetAppState : Script
{
    protected override void OnEnable() => AppState.instance.ResetState();
}
