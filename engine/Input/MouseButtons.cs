namespace Kelvo.Engine;

/// <summary>
/// The buttons of the mouse: 0 left, 1 right, 2 middle. A small child presses any of them. So the left button counts as held from the press
/// of the first button to the release of the last one.
/// </summary>
internal sealed class MouseButtons : Presses<int>
{
    private const int Left = 0, Right = 1;

    private bool isRightAlone;

    /// <summary>
    /// Whether the right button is held, and no other one has been pressed meanwhile. A child who squeezes the mouse seldom releases both
    /// buttons at once, and the last one must not count as the right button alone.
    /// </summary>
    public bool IsOnlyRightHeld => isRightAlone && AnyHeld;

    public override bool Held(int button) => button == Left ? AnyHeld : base.Held(button);
    public override bool Pressed(int button) => button == Left ? AnyPressed && IsAllNew : base.Pressed(button);
    public override bool Released(int button) => button == Left ? AnyReleased && !AnyHeld : base.Released(button);

    public override void Press(int button)
    {
        isRightAlone = button == Right && !AnyHeld;
        base.Press(button);
    }
}
