using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Marks the point where a line begins. When the child touches the drawing elsewhere, the mark jumps, and the child hears a soft sound and
/// "Start here!". A mark that is hidden or shrunk does not answer.
/// </summary>
public sealed class StartsHere : Script
{
    private const float Reach = 130;

    /// <summary>A mark with a smaller scale than this counts as hidden.</summary>
    private const float Hidden = 0.5f;

    public Transform drawing = null!;

    /// <summary>The size of the area around the middle of the drawing. A touch outside this area is not meant for the drawing.</summary>
    public Vector2 room = new(700, 600);

    protected override void OnUpdate()
    {
        if (!InputMT.GetMouseButtonDown(0) || Transform.LocalScale.x < Hidden) return;
        var finger = Finger.Point;
        var aside = finger - (Vector2)drawing.Position;
        if (MathF.Abs(aside.x) > room.x / 2 || MathF.Abs(aside.y) > room.y / 2) return;
        if (Vector2.Distance(finger, Transform.Position) > Reach) Answer(SceneObject);
    }

    /// <summary>The line is said only when the narrator is silent, so that it never cuts the task short.</summary>
    public static void Answer(SceneObject start, string line = "START_HERE")
    {
        Audio.PlaySound("WRONG");
        // The size and place of the mark are set in every frame, so its children jump instead.
        foreach (var part in start.Transform.Children) part.Bounce();
        if (!Narrator.IsSpeaking) Narrator.SayNext(line);
    }
}

/// <summary>
/// Shows the child where a line begins, just as <see cref="StartsHere"/> does. For graphs that notice a wrong touch themselves.
/// </summary>
public sealed class ShowStart : InstantAction
{
    public OwnerVar target = new();
    public string line = "START_HERE";

    protected override void Work()
    {
        if (target.Value is { } start) StartsHere.Answer(start, line);
    }
}
