namespace Kelvo.Engine;

/// <summary>A reference to an object that may not exist yet. It knows the path of the object and the field that must refer to it.</summary>
internal sealed class LateReference(ValuePlace[] places, YamlNode node, Type wanted)
{
    public YamlNode Node => node;

    /// <summary>Finds the object and sets the field. Returns false and the problem when the object does not exist.</summary>
    public bool Apply(Component component, out string? problem)
    {
        if (ObjectPath.Find(component.SceneObject, node.Text!, wanted, out problem) is not { } found) return false;
        Set(component, 0, found);
        return true;
    }

    /// <summary>
    /// Called shortly before the component wakes. Its object is part of a scene then, so that paths into the scene can be followed.
    /// </summary>
    public static void ResolveAll(Component component)
    {
        var references = component.LateReferences;
        component.LateReferences = null;
        foreach (var reference in references ?? [])
            if (!reference.Apply(component, out var problem)) AuthoredReader.Report(reference.Node.Error(problem!));
    }

    /// <summary>Follows the places one by one from the component, and sets the value at the last place.</summary>
    private void Set(object owner, int step, object value)
    {
        if (step == places.Length - 1)
        {
            places[step].Set(owner, value);
            return;
        }
        if (places[step].Get(owner) is not { } inner) return;
        Set(inner, step + 1, value);
        // For a struct, Get returned a copy. The changed copy must be stored again.
        if (inner is ValueType) places[step].Set(owner, inner);
    }
}
