namespace Kelvo.Engine;

/// <summary>
/// Builds object trees that do not wake yet. What a file writes lies over its template's objects, children matched by name.
/// </summary>
internal sealed class ObjectBuilder
{
    private readonly List<(Component component, LateReference reference)> late = [];

    /// <summary>This is filled only while all files are checked, since only <see cref="CheckDepth"/> asks for it.</summary>
    private readonly HashSet<Transform> fromTemplates = [];
    private readonly AuthoredReader reader = AuthoredReader.ForTree();

    /// <summary>The root objects of a scene; one that cannot be built is left out.</summary>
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

    /// <summary>Lays a map over an object.</summary>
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
            case "template": break;
            case "name": o.Name = reader.Read<string>(value)!; break;
            case "tag": o.Tag = reader.Read<string>(value)!; break;
            case "layer": o.Layer = ReadLayer(value); break;
            case "active": o.ActiveSelf = reader.Read<bool>(value); break;
            case "at": t.At = Over(t.At, value); break;
            case "turn": t.LocalEulerAngles = value.IsList ? Over(t.LocalEulerAngles, value) : new(0, 0, ValueReaders.Number(value)); break;
            case "scale": t.LocalScale = value.IsList ? Over(t.LocalScale, value) : Vector3.One * ValueReaders.Number(value); break;
            // An object has one rectangle: adding it again gives the one that is there.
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
                var several = value.IsList ? value.Items : [value];
                for (var i = 0; i < several.Count; i++) WriteComponent(o, type, i, several[i]);
            }
            catch (Exception e) { AuthoredReader.Report(e, name); }
        }
    }

    /// <summary>The component is the template's or one that another component needed, else a new one.</summary>
    private void WriteComponent(SceneObject o, Type type, int index, YamlNode node)
    {
        var component = o.ComponentList.Where(c => c.GetType() == type).ElementAtOrDefault(index) ?? o.AddComponent(type);
        reader.Late.Clear();
        reader.Fill(component, node);
        foreach (var reference in reader.Late) late.Add((component, reference));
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
                CheckDepth(o, node);
                Guarded(node, o);
                continue;
            }
            // A second child of this name means another one.
            present.Remove(child);
            Write(child.SceneObject, node);
        }
    }

    /// <summary>A new child that is named like a deeper object of the template was meant to change that one.</summary>
    private void CheckDepth(SceneObject parent, YamlNode node)
    {
        if (!fromTemplates.Contains(parent.Transform) || node["template"] != null || node["name"] is not { } name) return;
        var meant = parent.GetComponentsInChildren<Transform>(includeInactive: true)
            .FirstOrDefault(t => t.Name == name.Text && fromTemplates.Contains(t) && t != parent.Transform && t.Parent != parent.Transform);
        if (meant?.Parent is not { } above) return;
        AuthoredReader.Report(name.Error($"the template has \"{name}\" below {above.Name}; write it there, or choose another name"));
    }

    /// <summary>
    /// All objects are there: references within the tree are looked up, those into the scene wait until the object wakes.
    /// </summary>
    private void Complete(bool inScene)
    {
        foreach (var (component, reference) in late)
        {
            var text = reference.Node.Text!;
            // A path from the scene's root has to wait: the scene that is still open may have an object of that name too.
            if (ObjectPath.NeedsScene(text))
            {
                LeaveForWaking(component, reference);
                continue;
            }
            if (reference.Apply(component, out var problem)) continue;
            // A template's parent is not known until it is placed in a scene.
            var isParentUnknown = !inScene && text.StartsWith("parent", StringComparison.Ordinal);
            if (isParentUnknown) LeaveForWaking(component, reference);
            else AuthoredReader.Report(reference.Node.Error(problem!));
        }
        reader.RunHooks();
    }

    private static void LeaveForWaking(Component component, LateReference reference) =>
        component.References = [.. component.References ?? [], reference];

    /// <summary>A point, the lower left and the upper right one to stretch with the parent, or "fill" for all of it.</summary>
    private static void WriteAnchor(Rectangle r, YamlNode value)
    {
        if (value.Text == "fill")
        {
            r.AnchorMin = Vector2.Zero;
            r.AnchorMax = Vector2.One;
            r.SizeDelta = Vector2.Zero;
            return;
        }
        var n = ValueReaders.Vector(value, 2, 4);
        r.AnchorMin = new(n[0], n[1]);
        r.AnchorMax = new(n[^2], n[^1]);
    }

    /// <summary>Numbers that are left out stay as they are.</summary>
    private static Vector3 Over(Vector3 present, YamlNode list)
    {
        var numbers = ValueReaders.Vector(list, 2, 3);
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
