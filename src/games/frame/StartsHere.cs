using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Marks the point where a line begins. Whoever touches the drawing elsewhere hears a soft sound and "Start here!", and sees the point
/// jump. While the mark is hidden or shrunk there is nothing to begin.
/// </summary>
public sealed class StartsHere : Script
{
    private const float Reach = 130, Hidden = 0.5f;

    /// <summary>The drawing, and the size of the area around its middle in which a touch is meant for it.</summary>
    public Transform drawing = null!;
    public Vector2 room = new(700, 600);

    protected override void OnUpdate()
    {
        if (!InputMT.GetMouseButtonDown(0) || Transform.LocalScale.x < Hidden) return;
        var finger = Finger.Point;
        var aside = finger - (Vector2)drawing.Position;
        if (MathF.Abs(aside.x) > room.x / 2 || MathF.Abs(aside.y) > room.y / 2) return;
        if (Vector2.Distance(finger, Transform.Position) > Reach) Answer(SceneObject);
    }

    public static void Answer(SceneObject start)
    {
        Audio.PlaySound("WRONG");
        // The mark itself follows the line in size and place, but what it shows is free to jump.
        foreach (var part in start.Transform.Children) part.Bounce();
        if (!Narrator.IsSpeaking) Narrator.SayNext("START_HERE");
    }
}

/// <summary>Gives the answer of <see cref="StartsHere"/>, for a graph that is told of the wrong touch.</summary>
public sealed class ShowStart : InstantAction
{
    public OwnerVar target = new();

    protected override void Work()
    {
        if (target.Value is { } start) StartsHere.Answer(start);
    }
}
