using System.Reflection;

namespace Kelvo.Engine;

/// <summary>
/// Reads and writes a value by path: "field.x" of any object, "Camera.size" of a scene object, "material._Color" of a renderer or its
/// object.
/// </summary>
public static class Members
{
    private const BindingFlags All = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.IgnoreCase
        | BindingFlags.DeclaredOnly;

    public static object? Get(object owner, string path) => Get(owner, path.Split('.'));

    /// <summary>The value is converted to the member's type.</summary>
    public static void Set(object owner, string path, object? value) => Set(owner, path.Split('.'), value);

    /// <summary>
    /// Returns what is wrong with a path that begins at a scene object; null when the types of its members show no fault.
    /// </summary>
    public static string? Fault(string path) => Follow(path).fault;

    /// <summary>Returns the type of the value at the end of such a path; <c>object</c> when the types of its members do not tell.</summary>
    public static Type KindAt(string path) => Follow(path).kind;

    private static (Type kind, string? fault) Follow(string path)
    {
        var type = typeof(SceneObject);
        var names = path.Split('.');
        foreach (var name in names)
        {
            // The types do not tell what a plain object or a material contains.
            var goesIntoMaterial = name.Equals("material", StringComparison.OrdinalIgnoreCase) && name != names[^1];
            if (type == typeof(object) || goesIntoMaterial) return (typeof(object), null);
            var component = type == typeof(SceneObject) ? TypeRegistry.Component(name) : null;
            var next = component ?? TypeOf(Find(type, name));
            // An abstract type without the value is no fault: the object in the game has a subclass, which may have the value.
            if (next == null) return (typeof(object), type.IsAbstract ? null : $"{type.Name} has no value \"{name}\"");
            type = Nullable.GetUnderlyingType(next) ?? next;
        }
        return (type, null);
    }

    private static Type? TypeOf(MemberInfo? member) => (member as FieldInfo)?.FieldType ?? (member as PropertyInfo)?.PropertyType;

    private static object? Get(object owner, ReadOnlySpan<string> names)
    {
        if (MaterialOf(owner, names) is { } material) return Part(ValueOf(material, names[1]), names[2..]);
        if (owner is SceneObject o && o.GetComponent(names[0]) is { } component) return Part(component, names[1..]);
        return Part(Read(owner, names[0]), names[1..]);
    }

    private static void Set(object owner, ReadOnlySpan<string> names, object? value)
    {
        if (MaterialOf(owner, names) is { } material) SetMaterial(material, names[1], names[2..], value);
        else if (names.Length == 1) Write(owner, names[0], value);
        else if (owner is SceneObject o && o.GetComponent(names[0]) is { } component) Set(component, names[1..], value);
        else if (Read(owner, names[0]) is { } inner)
        {
            Set(inner, names[1..], value);
            // Reading a struct copies it, so the changed copy has to be written back.
            if (inner is ValueType) Write(owner, names[0], inner);
        }
    }

    private static object? Part(object? value, ReadOnlySpan<string> names) =>
        value == null || names.Length == 0 ? value : Get(value, names);

    /// <summary>
    /// Returns the material when the path names one of its properties, and null otherwise. A path that ends with "material" means the
    /// renderer's own property of that name.
    /// </summary>
    private static Material? MaterialOf(object owner, ReadOnlySpan<string> names)
    {
        if (names.Length < 2 || !names[0].Equals("material", StringComparison.OrdinalIgnoreCase)) return null;
        var thing = owner as SceneObject ?? (owner as Component)?.SceneObject;
        var renderer = owner as Renderer ?? thing?.GetComponent<Renderer>();
        return renderer?.Material;
    }

    private static object? ValueOf(Material material, string property)
    {
        if (material.GetTexture(property) is { } texture) return texture;
        // A material stores numbers, vectors and colours alike, so only the name tells that the value is a colour.
        if (property.Contains("Color", StringComparison.Ordinal)) return material.GetColor(property);
        return material.GetVector(property);
    }

    private static void SetMaterial(Material material, string property, ReadOnlySpan<string> part, object? value)
    {
        if (part.Length > 0)
        {
            var whole = ValueOf(material, property)!;
            // A struct is boxed here, and Set changes the boxed struct itself.
            Set(whole, part, value);
            value = whole;
        }
        switch (value)
        {
            case null or Texture: material.SetTexture(property, (Texture?)value); break;
            case Color color: material.SetColor(property, color); break;
            case Vector4 vector: material.SetVector(property, vector); break;
            case Vector3 vector: material.SetVector(property, vector); break;
            case Vector2 vector: material.SetVector(property, vector); break;
            // A colour that is written in a graph comes as text.
            case string text when Color.TryParse(text, out var written): material.SetColor(property, written); break;
            default: material.SetFloat(property, (float)Values.Convert(value, typeof(float))!); break;
        }
    }

    private static object? Read(object owner, string name) => Find(owner.GetType(), name) switch
    {
        FieldInfo f => f.GetValue(owner),
        PropertyInfo p => p.GetValue(owner),
        _ => throw Missing(owner, name),
    };

    private static void Write(object owner, string name, object? value)
    {
        switch (Find(owner.GetType(), name))
        {
            case FieldInfo f: f.SetValue(owner, Values.Convert(value, f.FieldType)); break;
            case PropertyInfo { CanWrite: true } p: p.SetValue(owner, Values.Convert(value, p.PropertyType)); break;
            default: throw Missing(owner, name);
        }
    }

    private static MemberInfo? Find(Type type, string name)
    {
        for (var t = type; t != null; t = t.BaseType)
        {
            var alike = t.GetMember(name, MemberTypes.Field | MemberTypes.Property, All);
            // A private field is the last choice, because writing the field behind a property would skip the property's code.
            var best = alike.MinBy(m => (isPrivateField: m is FieldInfo { IsPublic: false }, differsInCase: m.Name != name));
            if (best != null) return best;
        }
        return null;
    }

    private static ArgumentException Missing(object owner, string name) => new($"{owner.GetType().Name} has no value \"{name}\"");
}

/// <summary>A value inside an object, to be read or written: an object or component, a path and the value.</summary>
public sealed class PropertyVar
{
    public Variable on = Variable.Nothing;
    public string path = "";
    public Variable value = Variable.Nothing;

    /// <summary>Without a path there is nothing to read or write.</summary>
    public bool IsSet => path.Length > 0;

    /// <summary>
    /// Writes the value into the property, of <paramref name="other"/> if that is given and of <see cref="on"/> otherwise.
    /// </summary>
    public void Set(EngineObject? other = null)
    {
        if (IsSet && (other ?? on.Boxed as EngineObject) is { Alive: true } target) Members.Set(target, path, value.Boxed);
    }

    /// <summary>
    /// Reads the property, of <paramref name="other"/> if that is given and of <see cref="on"/> otherwise, into <see cref="value"/>.
    /// </summary>
    public void Get(EngineObject? other = null)
    {
        if (IsSet && (other ?? on.Boxed as EngineObject) is { Alive: true } target) value.Boxed = Members.Get(target, path);
    }
}
