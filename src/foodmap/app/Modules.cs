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

/// <summary>
/// A module that may be inactive until the start-up initializes it. A duplicate counts as initialized too, because the start-up waits until
/// each module is initialized.
/// </summary>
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

/// <summary>
/// The first module of the app's template. It has nothing left to do, because the engine injects the services into every scene by itself.
/// </summary>
public sealed class CreateSceneContext : KeptModule<CreateSceneContext>;

/// <summary>
/// Skips the given number of frames, but at least one. The present frame is not counted, and the routine goes on in the first frame after
/// the skipped ones.
/// </summary>
public sealed class WaitFrames(int frames) : IKeepsWaiting
{
    private readonly int lastSkippedFrame = Time.FrameCount + Math.Max(frames, 1);

    public bool KeepWaiting => Time.FrameCount <= lastSkippedFrame;
}

/// <summary>Clears locks and open views when its scene opens, so that none from the previous scene reaches the map.</summary>
public sealed class ResetAppState : Script
{
    protected override void OnEnable() => AppState.instance.ResetState();
}
