using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Limits on one axis. A limit that is left out limits nothing. If <c>min</c> is larger than <c>max</c>, every value becomes <c>max</c>.
/// </summary>
[AlsoNamed("QZ_Extr")]
public sealed class Extr
{
    public Var<float> min = float.MinValue, max = float.MaxValue;

    public float Clamp(float value) => MathF.Min(MathF.Max(value, min.Value), max.Value);
}

/// <summary>
/// Drags a knob inside a rectangle or along one axis. A tap and a drag send different events. In spite of its name, the action plays no
/// sound.
/// </summary>
public class WJ_SwitchSound : DragAction
{
    private const int TapFrames = 9;

    public enum Space { World, Local }

    /// <summary>If this event is given, it replaces <c>onMouseUp</c> when the child has only tapped the knob.</summary>
    public string? onTap;
    public Extr extrX = new(), extrY = new();

    /// <summary>A flagged axis stays fixed.</summary>
    public Var<bool> axisX = false, axisY = false;
    public Space space = Space.Local;

    private int frames;

    protected override string? ReleaseEvent => onTap != null && frames <= TapFrames ? onTap : onMouseUp;
    private PositionSpace Where => space == Space.Local ? PositionSpace.localposition : PositionSpace.position;

    protected override void Grab(Transform dragged) => frames = 0;
    protected override Vector3 GripOf(Transform dragged) => dragged.PlaceIn(Where);
    protected override void Tick() => frames++;

    protected override void Hold(Transform dragged, Vector2 wanted)
    {
        var place = dragged.PlaceIn(Where);
        // When both axes are flagged, only x stays fixed.
        var isXFixed = axisX.Value;
        var isYFixed = axisY.Value && !isXFixed;
        if (!isXFixed) place.x = extrX.Clamp(wanted.x);
        if (!isYFixed) place.y = extrY.Clamp(wanted.y);
        dragged.PutAt(place, Where);
    }
}

public sealed class QZ_SwitchSound : WJ_SwitchSound;

/// <summary>
/// Lets the finger drag its object inside a rectangle of the world, without a graph. A limit that is left out limits nothing. A dragged
/// object gets the depth 0.
/// </summary>
public sealed class PillowMove : Script
{
    public float _minPositionX = float.MinValue, _maxPositionX = float.MaxValue;
    public float _minPositionY = float.MinValue, _maxPositionY = float.MaxValue;

    private Vector2 offset;

    private void OnMouseDownMT() => offset = (Vector2)Transform.Position - Finger.Point;

    private void OnMouseDragMT()
    {
        var wanted = Finger.Point + offset;
        if (wanted.x > _minPositionX && wanted.x < _maxPositionX) Transform.Position = new(wanted.x, Transform.Position.y, 0);
        if (wanted.y > _minPositionY && wanted.y < _maxPositionY) Transform.Position = new(Transform.Position.x, wanted.y, 0);
        Transform.StopFalling();
    }
}
