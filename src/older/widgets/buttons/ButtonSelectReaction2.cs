using Kelvo.Engine;
using Objects = System.Collections.Generic.IReadOnlyList<Kelvo.Engine.SceneObject>;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Has a list of objects for each purpose.</summary>
public sealed class ButtonSelectReaction2 : SelectReaction
{
    public List<SceneObject> scaleObjects = [], animObjects = [], alphaObjects = [];

    /// <summary>Adds this object to an empty list.</summary>
    public void CheckObjectList(ref List<SceneObject> list)
    {
        list ??= [];
        if (list.Count == 0) list.Add(SceneObject);
    }

    protected override (Objects, Objects, Objects) FindTargets()
    {
        CheckObjectList(ref scaleObjects);
        CheckObjectList(ref animObjects);
        CheckObjectList(ref alphaObjects);
        return (scaleObjects, animObjects, alphaObjects);
    }
}
