using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Time stands still and some objects stay hidden until the engine's own start picture is gone.</summary>
public sealed class WaitForSplashScreen : Script
{
    /// <summary>All are then shown afterwards, whatever they were before.</summary>
    public bool alwaysEnable;
    public SceneObject?[] objects = [];
    private bool[] states = [];
    private bool waits;

    protected override void OnWake()
    {
        waits = true;
        states = [.. objects.Select(o => o && o.ActiveSelf)];
        Time.Scale = 0;
        foreach (var o in objects)
            if (o) o.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (!Game.SplashFinished) return;
        LetTimeRun();
        for (var i = 0; i < objects.Length; i++)
            if (objects[i] is { Alive: true } o) o.SetActive(alwaysEnable || states[i]);
        Enabled = false;
    }

    protected override void OnDestroy() => LetTimeRun();

    private void LetTimeRun()
    {
        if (waits) Time.Scale = 1;
        waits = false;
    }
}
