using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Kelvo.Engine;

/// <summary>Gives a type further names, which files may use.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Enum, Inherited = false)]
public sealed class AlsoNamedAttribute(params string[] names) : Attribute
{
    public string[] Names => names;
}

/// <summary>
/// Marks a class that has the same simple name as another class. In files the simple name means the other class, and the marked class is
/// written with its namespace.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class YieldsNameAttribute : Attribute;

/// <summary>The types that authored files can name: public components, actions, data assets and the like.</summary>
public static class TypeRegistry
{
    private static readonly Lock Gate = new();
    private static readonly HashSet<Assembly> Assemblies = [];
    private static readonly Dictionary<string, Entry> Names = [];
    private static readonly ConcurrentDictionary<string, Type?> Components = new();

    static TypeRegistry() => Register(typeof(TypeRegistry).Assembly);

    /// <summary>
    /// Must be called once for each assembly except the engine's own. Register reads only the names. A type is loaded when code asks for
    /// it.
    /// </summary>
    public static void Register(Assembly assembly)
    {
        lock (Gate)
            if (Assemblies.Add(assembly)) Scan(assembly);
        Components.Clear();
    }

    public static Type? Component(string name) => Components.GetOrAdd(name, static n => Find(n, typeof(Component)));

    /// <summary>
    /// Finds a type by its simple or full name. Returns null for an unknown name. When several types share a simple name, the engine's type
    /// is taken first, and then a type outside all namespaces. If there is neither, the result is null.
    /// </summary>
    public static Type? Find(string name, Type kind)
    {
        var found = Named(name, kind);
        if (found.Length > 1) found = Array.FindAll(found, t => !t.IsDefined(typeof(YieldsNameAttribute)));
        if (found.Length <= 1) return found.FirstOrDefault();
        var ofEngine = Array.Find(found, t => t.Assembly == typeof(TypeRegistry).Assembly);
        if (ofEngine != null) return ofEngine;
        // This finds a type outside all namespaces, because its full name is the same as its simple name.
        return Array.Find(found, t => FullName(t) == name);
    }

    /// <summary>The second name of a type whose own name has a prefix, as in WJ_FollowMouse. Null when it has none.</summary>
    internal static string? PlainName(Type type) =>
        type.GetCustomAttribute<AlsoNamedAttribute>()?.Names.FirstOrDefault(name => !name.Contains('_'));

    /// <summary>Every registered type of a kind. This loads all types.</summary>
    public static Type[] All(Type kind)
    {
        lock (Gate)
            return OfKind(Names.Values.SelectMany(e => e.Types()), kind);
    }

    /// <summary>
    /// Finds any public class of the registered assemblies, also a static one. A <see cref="PlayScript"/> can name such classes, as in
    /// <c>Time::FrameCount</c>.
    /// </summary>
    internal static Type? Class(string name)
    {
        lock (Gate) return Assemblies.SelectMany(a => a.ExportedTypes).FirstOrDefault(t => t.Name == name);
    }

    /// <summary>The error message for a name for which <see cref="Find"/> returns null.</summary>
    internal static string WhyNot(string name, Type kind)
    {
        var named = Named(name, kind);
        if (named.Length > 1)
        {
            var choices = string.Join(" or ", named.Select(FullName));
            return $"several types are called \"{name}\"; write {choices}";
        }
        var wanted = kind == typeof(Component) ? "component" : kind.Name;
        var hint = SimilarName(name, kind) is { } similar ? $"; perhaps {similar} is meant" : "";
        return $"there is no {wanted} \"{name}\"{hint}";
    }

    private static string? SimilarName(string name, Type kind)
    {
        const int mostSlips = 2;
        lock (Gate)
        {
            var similar = Names.Keys.Where(known => Spelling.Slips(known, name) <= mostSlips);
            return similar.OrderBy(known => Spelling.Slips(known, name)).FirstOrDefault(known => Named(known, kind).Length > 0);
        }
    }

    private static Type[] Named(string name, Type kind)
    {
        var simpleName = name[(name.LastIndexOf('.') + 1)..];
        lock (Gate)
        {
            if (!Names.TryGetValue(simpleName, out var first)) return [];
            var types = first.Types();
            if (name != simpleName) types = types.Where(t => FullName(t) == name);
            return OfKind(types, kind);
        }
    }

    private static Type[] OfKind(IEnumerable<Type> types, Type kind) => [.. types.Where(t => t.IsAssignableTo(kind)).Distinct()];

    private static string FullName(Type type) => type.FullName!.Replace('+', '.');

    private static unsafe void Scan(Assembly assembly)
    {
        if (!assembly.TryGetRawMetadata(out var data, out var length)) throw new ArgumentException($"{assembly} has no type names");
        var reader = new MetadataReader(data, length);
        foreach (var handle in reader.TypeDefinitions)
        {
            var type = reader.GetTypeDefinition(handle);
            if (!CanBeMade(type) || !IsPublic(reader, type)) continue;
            var token = MetadataTokens.GetToken(handle);
            Add(reader.GetString(type.Name), assembly, token);
            foreach (var attribute in type.GetCustomAttributes())
                foreach (var name in FurtherNames(reader, reader.GetCustomAttribute(attribute))) Add(name, assembly, token);
        }
    }

    /// <summary>Types with the same name form a linked list, in which the new type comes first.</summary>
    private static void Add(string name, Assembly assembly, int token)
    {
        var others = Names.GetValueOrDefault(name);
        Names[name] = new(assembly.ManifestModule, token, next: others);
    }

    private static bool CanBeMade(TypeDefinition type) =>
        (type.Attributes & (TypeAttributes.Abstract | TypeAttributes.Interface)) == 0 && type.GetGenericParameters().Count == 0;

    private static bool IsPublic(MetadataReader reader, TypeDefinition type) => (type.Attributes & TypeAttributes.VisibilityMask) switch
    {
        TypeAttributes.Public => true,
        TypeAttributes.NestedPublic => IsPublic(reader, reader.GetTypeDefinition(type.GetDeclaringType())),
        _ => false,
    };

    private static string[] FurtherNames(MetadataReader reader, CustomAttribute attribute)
    {
        if (!reader.StringComparer.Equals(NameOf(reader, attribute), nameof(AlsoNamedAttribute))) return [];
        var value = reader.GetBlobReader(attribute.Value);
        // The array of names comes after two bytes that are the same for all attributes.
        value.ReadUInt16();
        var names = new string[value.ReadInt32()];
        for (var i = 0; i < names.Length; i++) names[i] = value.ReadSerializedString()!;
        return names;
    }

    /// <summary>The name of the attribute's class. The class may be in the same assembly or in another assembly.</summary>
    private static StringHandle NameOf(MetadataReader reader, CustomAttribute attribute)
    {
        if (attribute.Constructor.Kind == HandleKind.MethodDefinition)
        {
            var own = reader.GetMethodDefinition((MethodDefinitionHandle)attribute.Constructor);
            return reader.GetTypeDefinition(own.GetDeclaringType()).Name;
        }
        var owner = reader.GetMemberReference((MemberReferenceHandle)attribute.Constructor).Parent;
        return owner.Kind == HandleKind.TypeReference ? reader.GetTypeReference((TypeReferenceHandle)owner).Name : default;
    }

    private sealed class Entry(Module module, int token, Entry? next)
    {
        private Type? type;

        public IEnumerable<Type> Types()
        {
            for (var e = this; e != null; e = e.Next) yield return e.Type;
        }

        private Entry? Next => next;
        private Type Type => type ??= module.ResolveType(token);
    }
}
