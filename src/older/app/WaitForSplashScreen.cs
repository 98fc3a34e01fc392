using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Stops time and hides some objects until the engine's own start picture is gone.</summary>
public sealed class WaitForSplashScreen : Script
{
    /// <summary>Shows all objects afterwards, also those that were hidden before.</summary>
    public bool alwaysEnable;
    public SceneObject?[] objects = [];

    /// <summary>For each object, whether it was shown before this script hid it.</summary>
    private bool[] states = [];
    private bool isTimeStopped;

    protected override void OnWake()
    {
        states = [.. objects.Select(o => o && o.ActiveSelf)];
        Time.Scale = 0;
        isTimeStopped = true;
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
        if (isTimeStopped) Time.Scale = 1;
        isTimeStopped = false;
    }
}
