using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>Knows how values of a type are copied and read from files.</summary>
internal abstract class Shape
{
    /// <summary>
    /// <see cref="Copy"/> returns this for a value that must not be copied, such as a service. The copy then keeps the value from its
    /// constructor.
    /// </summary>
    public static readonly object LeftOut = new();

    private static readonly ConcurrentDictionary<Type, Shape?> Known = new();

    /// <summary>True when the value needs no copying, because assigning it is enough.</summary>
    public virtual bool IsPlain => false;
    public abstract object? Copy(object value, Copier copier);

    /// <summary>
    /// Throws an <see cref="AuthoringException"/> when the node does not fit the type. If there is a <paramref name="present"/> record,
    /// only the fields that the node names are changed.
    /// </summary>
    public abstract object? Read(YamlNode node, AuthoredReader reader, object? present);

    /// <summary>Returns null for types that are never authored, such as delegates, tasks, streams and the classes of services.</summary>
    public static Shape? Of(Type type) => Known.GetOrAdd(type, static t => Find(t));

    private static Shape? Find(Type type)
    {
        if (Make(type) is not { } shape) return null;
        return ValueReaders.For(type) is { } read ? new OwnNotation(shape, type, read) : shape;
    }

    private static Shape? Make(Type type)
    {
        if (type.IsPointer || type.IsByRefLike || type.ContainsGenericParameters || type == typeof(nint) || type == typeof(nuint))
            return null;
        if (type == typeof(object)) return new AnyShape();
        if (ScalarShape.TryMake(type) is { } scalar) return scalar;
        if (Nullable.GetUnderlyingType(type) is { } inner) return Optional(Of(inner));
        // An interface may stand for a component or for a service. Only the value itself tells, so ObjectShape decides at each copy.
        if (type.IsAssignableTo(typeof(EngineObject)) || (type.IsInterface && !IsOfSystem(type))) return new ObjectShape(type);
        if (type.IsArray) return type.GetArrayRank() == 1 ? Generic(typeof(ArrayShape<>), type.GetElementType()!) : null;
        if (IsList(type)) return Generic(typeof(ListShape<>), type.GetGenericArguments());
        if (MapArguments(type) is { } arguments) return Generic(typeof(MapShape<,,>), [type, .. arguments]);
        return RecordShape.Fits(type) ? new RecordShape(type) : null;
    }

    private static OptionalShape? Optional(Shape? inner) => inner == null ? null : new(inner);

    private static bool IsList(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);

    protected static bool IsOfSystem(Type type) =>
        type.Namespace is "System" || type.Namespace?.StartsWith("System.", StringComparison.Ordinal) == true;

    /// <summary>The key type and value type, if the type is a dictionary or a class derived from one.</summary>
    private static Type[]? MapArguments(Type type)
    {
        if (type.IsAbstract || type.GetConstructor(Type.EmptyTypes) == null) return null;
        var map = type.GetInterfaces().FirstOrDefault(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IDictionary<,>));
        return map?.GetGenericArguments();
    }

    /// <summary>Makes the shape of a list or map. Lists and maps of delegates or pointers are never authored and have no shape.</summary>
    private static Shape? Generic(Type definition, params Type[] arguments) =>
        arguments.All(a => !a.IsAssignableTo(typeof(Delegate)) && !a.IsPointer)
            ? (Shape)Activator.CreateInstance(definition.MakeGenericType(arguments))!
            : null;

    /// <summary>The shape of a type for which <see cref="ValueReaders"/> has a reader.</summary>
    private sealed class OwnNotation(Shape inner, Type type, Func<YamlNode, Type, AuthoredReader, object?> read) : Shape
    {
        public override bool IsPlain => inner.IsPlain;
        public override object? Copy(object value, Copier copier) => inner.Copy(value, copier);
        public override object? Read(YamlNode node, AuthoredReader reader, object? present) => read(node, type, reader);
    }

    /// <summary>The shape of a value type that may be null.</summary>
    private sealed class OptionalShape(Shape inner) : Shape
    {
        public override bool IsPlain => inner.IsPlain;
        public override object? Copy(object value, Copier copier) => inner.Copy(value, copier);

        public override object? Read(YamlNode node, AuthoredReader reader, object? present)
        {
            var isNone = node.IsEmpty || node is { Text: "none", Quoted: false };
            return isNone ? null : inner.Read(node, reader, present);
        }
    }

    /// <summary>The shape of a field of the type object. The type of the value itself decides how it is copied.</summary>
    private sealed class AnyShape : Shape
    {
        public override object? Copy(object value, Copier copier)
        {
            // A plain object has no fields to copy, and the shape of its type would be AnyShape again, without end.
            if (value.GetType() == typeof(object)) return LeftOut;
            return Of(value.GetType()) is { } shape ? shape.Copy(value, copier) : LeftOut;
        }

        public override object? Read(YamlNode node, AuthoredReader reader, object? present) => reader.ReadByLook(node);
    }
}

/// <summary>The shape of references to scene objects, components and assets.</summary>
internal sealed class ObjectShape(Type type) : Shape
{
    /// <summary>False for interfaces, because a service may stand behind an interface.</summary>
    public bool IsAlwaysEngineObject => !type.IsInterface;

    public override object? Copy(object value, Copier copier) => value is EngineObject o ? copier.CopyOrSame(o) : LeftOut;
    public override object? Read(YamlNode node, AuthoredReader reader, object? present) => reader.ReadObject(node, type);
}
