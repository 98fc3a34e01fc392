using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Makes a landscape endless. Items that are far away from the moving object jump in the direction of its movement.</summary>
[AlsoNamed("EndlessLandscape")]
public sealed class XJ_HELI_CHECKTRIGGER : Script
{
    /// <summary>How far an item jumps. An item that has drifted away by itself jumps by DrifterLap, and any other item by Lap.</summary>
    private const float Lap = 7000, DrifterLap = 6000;

    /// <summary>Has no effect.</summary>
    public string Tag = "";

    /// <summary>Has no effect.</summary>
    public Vector3 newPosition;
    public float prevXpos, curXpos;

    /// <summary>The children of this object are the items of the landscape.</summary>
    public SceneObject? GoHolder;

    /// <summary>The width of this object's box collider becomes the <see cref="distance"/>.</summary>
    public SceneObject? GoCamera;
    public SceneObject[] GoArray = [];

    /// <summary>
    /// An item that is farther away than this is moved. The distance must be at least Lap / 2. With a distance of 3000, an item 3100 behind
    /// would land 3900 ahead, and would be moved again and again.
    /// </summary>
    public float distance;

    protected override void OnStart()
    {
        // In the first OnUpdate, an object to the right of -1 counts as moving to the right, for old scenes.
        curXpos = -1;
        distance = GoCamera?.GetComponent<BoxCollider>()?.Size.x ?? Lap / 2;
        GoArray = [.. (GoHolder?.Transform.Children ?? []).Select(item => item.SceneObject)];
    }

    protected override void OnUpdate()
    {
        prevXpos = curXpos;
        curXpos = Transform.Position.x;
        foreach (var item in GoArray)
            if (item && MathF.Abs(item.Transform.Position.x - curXpos) > distance) item.Transform.Position += Vector3.Right * JumpOf(item);
    }

    private float JumpOf(SceneObject item)
    {
        // Even an item that is too far ahead jumps forward, for old scenes.
        if (curXpos != prevXpos) return MathF.Sign(curXpos - prevXpos) * Lap;
        // While the object stands still, only an item that drifts by itself can get far away. Such an item jumps back against its drift.
        var drift = item.GetComponent<Body>()?.Velocity.x ?? 0;
        return -MathF.Sign(drift) * DrifterLap;
    }
}
