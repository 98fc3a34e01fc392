using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Shows as much of a game's background as the window's shape allows, and never anything beyond it.</summary>
[Needs(typeof(Camera))]
public sealed class GameCamera : Script
{
    public Vector2 background = new(2752, 1536);

    /// <summary>Stops a moving camera at the edges of the background.</summary>
    public bool staysInside;

    private float fittedAspect;

    private Camera View => field ??= GetComponent<Camera>()!;

    /// <summary>The camera's size without any zoom.</summary>
    public float WholeSize => MathF.Min(background.y, background.x / View.Aspect) / 2;

    protected override void OnEnable()
    {
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDisable() => Screen.Resized -= Fit;

    protected override void OnLateUpdate()
    {
        // An ad banner takes a part of the window, which changes the shape of the view.
        if (View.Aspect != fittedAspect) Fit();
        if (!staysInside) return;
        var at = Transform.Position;
        var room = Vector2.Max(background / 2 - View.HalfView(), Vector2.Zero);
        Transform.Position = new(Math.Clamp(at.x, -room.x, room.x), Math.Clamp(at.y, -room.y, room.y), at.z);
    }

    private void Fit()
    {
        View.Size = WholeSize;
        fittedAspect = View.Aspect;
    }
}
