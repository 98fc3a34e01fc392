namespace Kelvo.Engine;

/// <summary>A reference to an object that may not exist yet: the field that it belongs in, and the path that was written.</summary>
internal sealed class LateReference(ValuePlace[] places, YamlNode node, Type wanted)
{
    public YamlNode Node => node;

    /// <summary>Returns false, and why, when there is no such object.</summary>
    public bool Apply(Component component, out string? problem)
    {
        if (ObjectPath.Find(component.SceneObject, node.Text!, wanted, out problem) is not { } found) return false;
        Set(component, 0, found);
        return true;
    }

    /// <summary>It runs when the component wakes, since it is part of a scene then.</summary>
    public static void ResolveAll(Component component)
    {
        var references = component.References;
        component.References = null;
        foreach (var reference in references ?? [])
            if (!reference.Apply(component, out var problem)) AuthoredReader.Report(reference.Node.Error(problem!));
    }

    private void Set(object owner, int step, object value)
    {
        if (step == places.Length - 1)
        {
            places[step].Set(owner, value);
            return;
        }
        if (places[step].Get(owner) is not { } inner) return;
        Set(inner, step + 1, value);
        // A struct was read as a copy, which has to be put back.
        if (inner is ValueType) places[step].Set(owner, inner);
    }
}
