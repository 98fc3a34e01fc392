using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Shows as much of a game's background as the window's shape allows, and never anything beyond it.</summary>
[Needs(typeof(Camera))]
public sealed class GameCamera : Script
{
    public Vector2 background = new(2752, 1536);

    protected override void OnEnable()
    {
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDisable() => Screen.Resized -= Fit;

    private void Fit()
    {
        var camera = GetComponent<Camera>()!;
        camera.Size = MathF.Min(background.y, background.x / camera.Aspect) / 2;
    }
}
