using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>Knows how values of a type are copied and read from files.</summary>
internal abstract class Shape
{
    /// <summary><see cref="Copy"/> returns this for run-time state, which keeps the value that the constructor gave it.</summary>
    public static readonly object LeftOut = new();

    private static readonly ConcurrentDictionary<Type, Shape?> Known = new();

    /// <summary>Assigning such a value copies it.</summary>
    public virtual bool IsPlain => false;
    public abstract object? Copy(object value, Copier copier);

    /// <summary>
    /// Throws <see cref="AuthoringException"/> for what does not fit; <paramref name="present"/> is what new values are laid over.
    /// </summary>
    public abstract object? Read(YamlNode node, AuthoredReader reader, object? present);

    /// <summary>Returns null for what is never authored: listeners, tasks, streams, services and the like.</summary>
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
        if (Nullable.GetUnderlyingType(type) is { } inner) return Of(inner) is { } held ? new OptionalShape(held) : null;
        if (type.IsAssignableTo(typeof(EngineObject)) || type.IsInterface && !IsOfSystem(type)) return new ObjectShape(type);
        if (type.IsArray) return type.GetArrayRank() == 1 ? Generic(typeof(ArrayShape<>), type.GetElementType()!) : null;
        if (IsList(type)) return Generic(typeof(ListShape<>), type.GetGenericArguments());
        if (MapArguments(type) is { } arguments) return Generic(typeof(MapShape<,,>), [type, .. arguments]);
        return RecordShape.Fits(type) ? new RecordShape(type) : null;
    }

    private static bool IsList(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);

    protected static bool IsOfSystem(Type type) =>
        type.Namespace is "System" || type.Namespace?.StartsWith("System.", StringComparison.Ordinal) == true;

    /// <summary>Key and value type of the usual dictionary and of the game's own ones.</summary>
    private static Type[]? MapArguments(Type type)
    {
        if (type.IsAbstract || type.GetConstructor(Type.EmptyTypes) == null) return null;
        var map = type.GetInterfaces().FirstOrDefault(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IDictionary<,>));
        return map?.GetGenericArguments();
    }

    private static Shape? Generic(Type definition, params Type[] arguments) =>
        arguments.All(a => !a.IsAssignableTo(typeof(Delegate)) && !a.IsPointer)
            ? (Shape)Activator.CreateInstance(definition.MakeGenericType(arguments))!
            : null;

    /// <summary>The type's owner has registered this way of writing it.</summary>
    private sealed class OwnNotation(Shape inner, Type type, Func<YamlNode, Type, AuthoredReader, object?> read) : Shape
    {
        public override bool IsPlain => inner.IsPlain;
        public override object? Copy(object value, Copier copier) => inner.Copy(value, copier);
        public override object? Read(YamlNode node, AuthoredReader reader, object? present) => read(node, type, reader);
    }

    /// <summary>A value type that may be missing.</summary>
    private sealed class OptionalShape(Shape inner) : Shape
    {
        public override bool IsPlain => inner.IsPlain;
        public override object? Copy(object value, Copier copier) => inner.Copy(value, copier);
        public override object? Read(YamlNode node, AuthoredReader reader, object? present) =>
            node.IsEmpty || node is { Text: "none", Quoted: false } ? null : inner.Read(node, reader, present);
    }

    /// <summary>A field without a type: what the value is decides.</summary>
    private sealed class AnyShape : Shape
    {
        public override object? Copy(object value, Copier copier)
        {
            if (value.GetType() == typeof(object)) return LeftOut;
            return Of(value.GetType()) is { } shape ? shape.Copy(value, copier) : LeftOut;
        }

        public override object? Read(YamlNode node, AuthoredReader reader, object? present) => reader.ReadByLook(node);
    }
}

/// <summary>Objects, components, assets: references into a copied tree follow it, all others are shared.</summary>
internal sealed class ObjectShape(Type type) : Shape
{
    /// <summary>Interfaces don't follow the tree, since the object may be a service.</summary>
    public bool FollowsTree => !type.IsInterface;

    public override object? Copy(object value, Copier copier) => value is EngineObject o ? copier.CopyOrSame(o) : LeftOut;
    public override object? Read(YamlNode node, AuthoredReader reader, object? present) => reader.ReadObject(node, type);
}
