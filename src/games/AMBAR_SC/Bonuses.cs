using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A flying thing that bursts when it is tapped and then changes the game for a while. The change is undone when the thing is destroyed.
/// </summary>
public abstract class BarnBonus : Script
{
    /// <summary>The duration of the bonus in seconds.</summary>
    public float continuance = 10;

    private bool taken;

    protected abstract void Begin();
    protected abstract void Undo();

    protected override void OnDestroy()
    {
        if (taken) Undo();
    }

    private void OnMouseDownMT()
    {
        if (taken) return;
        taken = true;
        Begin();
        Destroy(GetComponent<JD2_QZ_StrangeMovement>());
        GetComponent<QZ_AMBAR_SplashEffect>()?.Enabled = true;
    }
}

/// <summary>A bonus that makes the foods look out more often.</summary>
[AlsoNamed("PeepingBonus")]
public sealed class QZ_AMBAR_SwitchOftenLookOut : BarnBonus
{
    public float frequancyMultiplier = 1.5f;

    /// <summary>The number of the level start whose waits this bonus has changed.</summary>
    private int levelStart;

    private float Factor => frequancyMultiplier == 0 ? 1 : frequancyMultiplier;

    protected override void Begin()
    {
        levelStart = BarnLevel.Starts;
        StartRoutine(MakeOftenLookOutRoutine());
    }

    protected override void Undo()
    {
        // A level that has begun meanwhile has set its own waits, which stay as they are.
        if (levelStart == BarnLevel.Starts) ChangeWaits(wait => wait * Factor);
    }

    private IEnumerator MakeOftenLookOutRoutine()
    {
        ChangeWaits(wait => wait / Factor);
        yield return Wait.Seconds(continuance);
        Destroy(SceneObject);
    }

    private static void ChangeWaits(Func<float, float> change)
    {
        string[] names = [BarnGlobals.WaitFrom, BarnGlobals.WaitTo];
        foreach (var name in names)
        {
            var wait = Globals.Get<float>(name);
            Globals.Set(name, change(wait));
        }
    }
}

/// <summary>During this bonus every press throws a copy of the bullet. The state machine of the copy moves it to the target.</summary>
[AlsoNamed("ThrowingBonus")]
public sealed class QZ_AMBAR_SwitchShootMode : BarnBonus
{
    private static readonly Vector3 BelowScreen = new(0, -1300, 1);

    public SceneObject? bullet;

    /// <summary>True while the bonus lasts.</summary>
    public bool enabled;
    public Vector3 targetPos;
    public SceneObject? bulletInstance;

    /// <summary>The seconds since the bonus began. A value from the scene file is ignored.</summary>
    public float time;

    protected override void OnStart() => time = 0;
    protected override void Begin() => Switch(true);
    protected override void Undo() => Switch(false);

    protected override void OnUpdate()
    {
        if (!enabled) return;
        time += Time.Delta;
        if (InputMT.GetMouseButtonDown(0)) Throw();
        if (time >= continuance) Destroy(SceneObject);
    }

    private void Switch(bool on)
    {
        enabled = on;
        // When one bonus ends, a later one may still last.
        Globals.Set(BarnGlobals.Throwing, Search.All<QZ_AMBAR_SwitchShootMode>().Any(bonus => bonus.enabled));
    }

    private void Throw()
    {
        if (!Camera.Main || !bullet) return;
        targetPos = Camera.Main.ScreenRay(InputMT.mousePosition).origin with { z = 1 };
        Globals.Set(BarnGlobals.ThrowTarget, targetPos);
        bulletInstance = Clone(bullet, BelowScreen, bullet.Transform.Rotation);
        bulletInstance.SetActive(true);
    }
}
