using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Switches the main camera's collider, which catches all touches in front of the scene.</summary>
/// <param name="flag">The name of a global that is true while the screen is locked.</param>
public abstract class ScreenLock(string? flag = null) : InstantAction
{
    public const string FreezeFlag = "JollyDishes/FreezeJD";

    /// <summary>For each global that is set, the lock that has set it last.</summary>
    private static readonly Dictionary<string, ScreenLock> Holders = [];

    public LockStatus Status;

    private Scene? lockedScene;

    static ScreenLock() => Statics.OnReset(Holders.Clear);

    public enum LockStatus { Lock, Unlock }

    protected override void Work()
    {
        var locked = Status == LockStatus.Lock;
        if (Camera.Main?.GetComponent<Collider>() is { } shield) shield.Enabled = locked;
        else if (locked) Log.Warning("The main camera has no collider to lock the screen with");
        if (flag == null) return;
        Globals.Set(flag, locked);
        Holders.Remove(flag);
        if (!locked) return;
        Holders[flag] = this;
        lockedScene = Owner.Scene;
        // Locking twice must not subscribe twice.
        Scenes.Unloaded -= Release;
        Scenes.Unloaded += Release;
    }

    /// <summary>Clears the global when the locked scene is unloaded. Otherwise, a locked game would freeze the next game.</summary>
    private void Release(Scene scene)
    {
        if (scene != lockedScene) return;
        Scenes.Unloaded -= Release;
        // Another action may have unlocked the screen, or locked it anew, since then.
        if (Holders.GetValueOrDefault(flag!) != this) return;
        Holders.Remove(flag!);
        Globals.Set(flag!, false);
    }
}

public sealed class WJ_LOCK_SCREEN : ScreenLock;
public sealed class JD1_WJ_LOCK_SCREEN() : ScreenLock(FreezeFlag);
public sealed class JD2_WJ_LOCK_SCREEN() : ScreenLock("JD2/BlockButtons");
public sealed class JD3_WJ_LOCK_SCREEN : ScreenLock;
