using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Stores the end and the control point of the curve on which the hero drops after a hit. The more steeply the hero came down, the deeper
/// it drops.
/// </summary>
public sealed class QY_SUPERHERO_GET_positionforAnim : InstantAction
{
    public Var<SceneObject?> player = new();
    public Var<Vector3> finishMove = new(), curvePoint = new();
    public Var<float> angle = new(), coefX = new(), coefY = new();

    protected override void Work()
    {
        if (player.Value?.Transform is not { Position: var from } hero) return;
        // The direction in which the hero flew: 270 is straight down, 360 is level, and 390 is 30 degrees upwards.
        var flown = angle.Or(hero.EulerAngles.z);
        var degrees = flown < 180 ? flown + 360 : flown;
        // The rise is 0 for straight down, and 1 for 30 degrees upwards.
        var rise = (degrees - 270) / 120;
        finishMove.Value = from + new Vector3(coefX.Value, (rise - 1) * coefY.Value, 0);
        // The factor 1.5 lifts the control point above both ends when the hero flew up, so that the hero drops in an arc.
        curvePoint.Value = from + new Vector3(rise * coefX.Value / 2, (1.5f * rise - 1) * coefY.Value, 0);
    }
}

/// <summary>
/// Stores the x that the camera must have, so that <see cref="needPositionX"/> lies on the edge of the view: on the left edge if
/// <see cref="needPositionX"/> is negative, and otherwise on the right edge.
/// </summary>
public sealed class QY_SUPERHERO_CAMERA_POSITION : InstantAction
{
    public Var<float> needPositionX = new(), rezultPosition = new();

    protected override void Work()
    {
        if (Camera.Main is not { } view) return;
        var toEdge = needPositionX.Value < 0 ? -view.HalfWidth : view.HalfWidth;
        rezultPosition.Value = needPositionX.Value - toEdge;
    }
}

/// <summary>Stores the distance between the middle of a food and the middle of its letter when they touch each other.</summary>
public sealed class QY_SUPERHERO_POSITIONX_LATTER : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<float> needPositionX = new();
    public Var<SceneObject?> food = new();

    protected override void Work()
    {
        if (food.Value.FirstChild()?.GetComponent<PolygonCollider2D>() is not { } outline) return;
        if (sceneObject.Get<RichText>() is not { } text) return;
        var textWidth = text.RenderedWidth * MathF.Abs(text.Transform.WorldScale.x);
        needPositionX.Value = (outline.Bounds.Size.x + textWidth) / 2;
    }
}
