using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Switches the main camera's collider, which catches all touches in front of the scene.</summary>
/// <param name="flag">The name of a global that is true while the screen is locked.</param>
public abstract class ScreenLock(string? flag = null) : InstantAction
{
    public const string FreezeFlag = "JollyDishes/FreezeJD";

    public LockStatus Status;

    public enum LockStatus { Lock, Unlock }

    protected override void Work()
    {
        var locked = Status == LockStatus.Lock;
        if (Camera.Main?.GetComponent<Collider>() is { } shield) shield.Enabled = locked;
        else if (locked) Log.Warning("The main camera has no collider to lock the screen with");
        if (flag == null) return;
        Globals.Set(flag, locked);
        if (!locked) return;
        // Locking twice must not subscribe twice.
        Scenes.Unloaded -= Release;
        Scenes.Unloaded += Release;
    }

    /// <summary>
    /// Clears the global when the action's scene is unloaded, in case no other action has unlocked the screen. Otherwise, a locked game
    /// would freeze the next game.
    /// </summary>
    private void Release(Scene scene)
    {
        // When the owner has been destroyed, its scene is no longer known. The global is then cleared as soon as any scene is unloaded.
        if (Owner && Owner.Scene != scene) return;
        Scenes.Unloaded -= Release;
        Globals.Set(flag!, false);
    }
}

public sealed class WJ_LOCK_SCREEN : ScreenLock;
public sealed class JD1_WJ_LOCK_SCREEN() : ScreenLock(FreezeFlag);
public sealed class JD2_WJ_LOCK_SCREEN() : ScreenLock("JD2/BlockButtons");
public sealed class JD3_WJ_LOCK_SCREEN : ScreenLock;
