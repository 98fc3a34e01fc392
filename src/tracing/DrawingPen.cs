/*
 * Keeps one clone of a template, which DrawingCurve moves while a finger draws, hides when the
 * touch ends and destroys with the finished stroke.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>The pen that is shown under the finger.</summary>
public sealed class DrawingPen
{
    private readonly SceneObject pen;

    private DrawingPen(SceneObject pen) => this.pen = pen;

    public static DrawingPen InitPen(Transform parent, SceneObject template)
    {
        var made = new DrawingPen(EngineObject.Clone(template, parent));
        // Without this, the pen could show before the first MovePen.
        made.HidePen();
        return made;
    }

    public void MovePen(Vector2 position, float z)
    {
        pen.SetActive(true);
        // Position and z are local to the stroke, the clone's parent.
        pen.Transform.LocalPosition = new(position.x, position.y, z);
    }

    public void HidePen() => pen.SetActive(false);

    public void DestroyPen() => EngineObject.Destroy(pen);
}
