namespace Kelvo.Engine;

/// <summary>
/// Builds the objects that a file describes. They do not wake yet. When an object has a template, the file changes a copy of the template.
/// </summary>
internal sealed class ObjectBuilder
{
    private readonly List<(Component component, LateReference reference)> allLate = [];

    /// <summary>
    /// All objects that come from templates. They are collected only while <see cref="AuthoredCheck"/> runs. During a game the set stays
    /// empty, and <see cref="CheckNewChild"/> reports nothing.
    /// </summary>
    private readonly HashSet<Transform> fromTemplates = [];
    private readonly AuthoredReader reader = AuthoredReader.ForTree();

    /// <summary>Builds the root objects of a scene. An object that cannot be built is reported and left out.</summary>
    public static SceneObject[] Scene(YamlNode file)
    {
        if (file.IsEmpty) return [];
        if (!file.IsList) throw file.Error("a scene is a list of objects");
        var builder = new ObjectBuilder();
        var roots = file.Items.Select(node => builder.Guarded(node, null)).OfType<SceneObject>().ToArray();
        builder.Complete(inScene: true);
        return roots;
    }

    public static SceneObject Template(AssetFile file)
    {
        var node = file.YamlWithAssets();
        if (!node.IsMap) throw node.Error("a template is one object, written as a map");
        var builder = new ObjectBuilder();
        // Assets that this file names may refer back to the template, so the template is published before its fields are read.
        var root = file.Publish(builder.Make(node, file.Name));
        builder.Write(root, node);
        builder.Complete(inScene: false);
        return root;
    }

    private SceneObject? Guarded(YamlNode node, SceneObject? parent)
    {
        try
        {
            var made = Make(node, "New Object");
            if (parent != null) made.Transform.SetParent(parent.Transform, keepWorld: false);
            Write(made, node);
            return made;
        }
        catch (Exception e)
        {
            AuthoredReader.Report(e, node);
            return null;
        }
    }

    private SceneObject Make(YamlNode node, string name)
    {
        if (!node.IsMap) throw node.Error("an object is written as a map, { name: …, with: … }");
        if (node["template"] is not { } template) return SceneObject.Dormant(node["name"]?.Text ?? name);
        var source = (SceneObject)AuthoredReader.ReadAsset(template, typeof(SceneObject))!;
        var copy = new Copier().Tree(source);
        if (AuthoredCheck.Running) fromTemplates.UnionWith(copy.GetComponentsInChildren<Transform>(includeInactive: true));
        return copy;
    }

    /// <summary>Changes an object as a map says.</summary>
    private void Write(SceneObject o, YamlNode map)
    {
        foreach (var (key, value) in map.Entries)
        {
            try { Write(o, key, value); }
            catch (Exception e) { AuthoredReader.Report(e, key); }
        }
    }

    private void Write(SceneObject o, YamlNode key, YamlNode value)
    {
        var t = o.Transform;
        switch (key.Text)
        {
            // Only the method Make reads the template.
            case "template": break;
            case "name": o.Name = reader.Read<string>(value)!; break;
            case "tag": o.Tag = reader.Read<string>(value)!; break;
            case "layer": o.Layer = ReadLayer(value); break;
            case "active": o.ActiveSelf = reader.Read<bool>(value); break;
            case "at": t.At = Replace(t.At, value); break;
            case "turn":
                // A single number turns the object within the picture, which is around the z axis.
                t.LocalEulerAngles = value.IsList ? Replace(t.LocalEulerAngles, value) : new(0, 0, ValueReaders.Number(value));
                break;
            case "scale": t.LocalScale = value.IsList ? Replace(t.LocalScale, value) : Vector3.One * ValueReaders.Number(value); break;
            // If the object already has a rectangle, AddComponent returns that rectangle.
            case "anchor": WriteAnchor(o.AddComponent<Rectangle>(), value); break;
            case "pivot": o.AddComponent<Rectangle>().Pivot = reader.Read<Vector2>(value); break;
            case "size": o.AddComponent<Rectangle>().SizeDelta = reader.Read<Vector2>(value); break;
            case "with": WriteComponents(o, value); break;
            case "children": WriteChildren(o, value); break;
            default: throw key.Error($"an object has no \"{key.Text}\"");
        }
    }

    private void WriteComponents(SceneObject o, YamlNode map)
    {
        if (!map.IsMap && !map.IsEmpty) throw map.Error("components are written as a map, { Component: { field: value } }");
        foreach (var (name, value) in map.Entries)
        {
            try
            {
                var type = TypeRegistry.Component(name.Text!) ?? throw name.Error(TypeRegistry.WhyNot(name.Text!, typeof(Component)));
                AuthoredReader.SuggestPlainName(name, type);
                var several = value.IsList ? value.Items : [value];
                for (var i = 0; i < several.Count; i++) WriteComponent(o, type, i, several[i]);
            }
            catch (Exception e) { AuthoredReader.Report(e, name); }
        }
    }

    /// <summary>
    /// Changes the component that the object already has, or else adds a new component. The index counts components of the same type.
    /// </summary>
    private void WriteComponent(SceneObject o, Type type, int index, YamlNode node)
    {
        var component = o.ComponentList.Where(c => c.GetType() == type).ElementAtOrDefault(index) ?? o.AddUnfitted(type);
        // The reader collects the references that it finds in this component.
        reader.Late.Clear();
        reader.Fill(component, node);
        foreach (var reference in reader.Late) allLate.Add((component, reference));
    }

    private void WriteChildren(SceneObject o, YamlNode list)
    {
        if (!list.IsList && !list.IsEmpty) throw list.Error("children are a list of objects");
        var present = o.Transform.Children.ToList();
        foreach (var node in list.Items)
        {
            var name = node["name"]?.Text;
            var child = name == null ? null : present.Find(c => c.Name == name);
            if (child is null)
            {
                CheckNewChild(o, node);
                Guarded(node, o);
                continue;
            }
            // When the list has the same name again, it means the next child with this name.
            present.Remove(child);
            if (node["template"] is { } template)
                AuthoredReader.Report(template.Error($"\"{name}\" is there already and cannot get a template; choose another name"));
            Write(child.SceneObject, node);
        }
    }

    /// <summary>
    /// Reports a new child that was probably meant to change an object of the template: one with the name of a deeper object, and one that
    /// is only turned, scaled or hidden, and would show nothing.
    /// </summary>
    private void CheckNewChild(SceneObject parent, YamlNode node)
    {
        if (!fromTemplates.Contains(parent.Transform) || node["template"] != null || node["name"] is not { } name) return;
        var belowChildren = parent.GetComponentsInChildren<Transform>(includeInactive: true)
            .Where(t => t != parent.Transform && t.Parent != parent.Transform);
        var meant = belowChildren.FirstOrDefault(t => t.Name == name.Text && fromTemplates.Contains(t));
        if (meant?.Parent is { } above)
            AuthoredReader.Report(name.Error($"the template has \"{name}\" below {above.Name}; write it there, or choose another name"));
        else if (node.Entries.Count > 1 && node.Entries.All(entry => entry.Key.Text is "name" or "active" or "turn" or "scale"))
            AuthoredReader.Report(name.Error($"the template has no child \"{name}\" to change"));
    }

    /// <summary>
    /// Looks up the references between objects of the tree, which all exist now. References into the scene wait until the object wakes.
    /// </summary>
    private void Complete(bool inScene)
    {
        foreach (var (component, reference) in allLate)
        {
            var text = reference.Node.Text!;
            // A path from the scene's root has to wait. Now it could lead to an object of the old scene, which is still open.
            if (ObjectPath.NeedsScene(text))
            {
                LeaveForWaking(component, reference);
                continue;
            }
            if (reference.Apply(component, out var problem)) continue;
            // A template has no parent until a copy of it is placed in a scene.
            var isParentUnknown = !inScene && text.StartsWith("parent", StringComparison.Ordinal);
            if (isParentUnknown) LeaveForWaking(component, reference);
            else AuthoredReader.Report(reference.Node.Error(problem!));
        }
        reader.RunHooks();
    }

    private static void LeaveForWaking(Component component, LateReference reference) =>
        component.LateReferences = [.. component.LateReferences ?? [], reference];

    /// <summary>
    /// An anchor is written as one point [x, y], as two corners [left, bottom, right, top], or as "fill" for the whole parent.
    /// </summary>
    private static void WriteAnchor(Rectangle r, YamlNode value)
    {
        if (value.Text == "fill")
        {
            r.AnchorMin = Vector2.Zero;
            r.AnchorMax = Vector2.One;
            r.SizeDelta = Vector2.Zero;
            return;
        }
        var n = ValueReaders.Vector(value, lengths: [2, 4]);
        r.AnchorMin = new(n[0], n[1]);
        // With one point, both corners are this point.
        r.AnchorMax = new(n[^2], n[^1]);
    }

    /// <summary>Replaces x and y. Without a third number, z stays as it is.</summary>
    private static Vector3 Replace(Vector3 present, YamlNode list)
    {
        var numbers = ValueReaders.Vector(list, lengths: [2, 3]);
        return new(numbers[0], numbers[1], numbers.Length > 2 ? numbers[2] : present.z);
    }

    private static int ReadLayer(YamlNode node)
    {
        var named = Layers.ByName(node.Text ?? "");
        if (named >= 0) return named;
        return int.TryParse(node.Text, out var number) && number is >= 0 and < 32
            ? number
            : throw node.Error($"there is no layer \"{node}\"");
    }
}
