using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Calls back after a wait, and runs routines for code that has no script of its own.</summary>
public static class VnRoutineHelper
{
    private const string HostName = "__coroutineHandler";
    private static Host? host;

    static VnRoutineHelper() => Statics.OnReset(() => host = null);

    public static IEnumerator WaitThenCallback(float seconds, Action? callback)
    {
        yield return Wait.Seconds(seconds);
        callback?.Invoke();
    }

    /// <summary>With 0 frames the callback runs at once.</summary>
    public static IEnumerator WaitThenCallback(int frames, Action? callback)
    {
        yield return Wait.Frames(frames);
        callback?.Invoke();
    }

    public static IEnumerator WaitEndOfFrameThenCallback(Action? callback)
    {
        yield return Wait.FrameEnd;
        callback?.Invoke();
    }

    public static Routine? StartRoutine(IEnumerator routine)
    {
        if (!host)
        {
            host = new SceneObject(HostName).AddComponent<Host>();
            Scenes.Keep(host.SceneObject);
        }
        return host.StartRoutine(routine);
    }

    public static void StopRoutine(Routine? routine)
    {
        // When the host has been destroyed, its routines have stopped already.
        if (host) routine?.Stop();
    }

    private sealed class Host : Script;
}
