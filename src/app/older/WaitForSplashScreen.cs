using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Time stands still and some objects stay hidden until the engine's own start picture is gone.</summary>
public sealed class WaitForSplashScreen : Script
{
    /// <summary>Shows all objects afterwards, also those that were hidden before.</summary>
    public bool alwaysEnable;
    public SceneObject?[] objects = [];

    /// <summary>Which objects were shown before.</summary>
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
        {
            var o = objects[i];
            if (o) o.SetActive(alwaysEnable || states[i]);
        }
        Enabled = false;
    }

    protected override void OnDestroy() => LetTimeRun();

    private void LetTimeRun()
    {
        if (waits) Time.Scale = 1;
        waits = false;
    }
}
