/*
 * Queues mouse events in InputState as if a hand had made them, and keeps the last place in At.
 */
namespace Kelvo.Engine;

/// <summary>A scripted mouse. Every call takes effect in the next frame.</summary>
public sealed class Pointer
{
    public Vector2 At { get; private set; }

    public void Move(Vector2 to)
    {
        At = to;
        InputState.Add(new(InputKind.MouseMove, 0, to));
    }

    public void Press(Vector2 at, int button = 0)
    {
        // Moving first also sets At, where a later Release without a Move lets go.
        Move(at);
        InputState.Add(new(InputKind.MouseDown, button, at));
    }

    public void Release(int button = 0) => InputState.Add(new(InputKind.MouseUp, button, At));
    public void Turn(float wheel) => InputState.Add(new(InputKind.Wheel, 0, new(0, wheel)));
}
