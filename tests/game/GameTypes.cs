using System.Reflection;
using System.Text.RegularExpressions;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests;

/// <summary>The types of the game: in which file each lies, and which others it uses. A nested type counts as its outer one.</summary>
internal static partial class GameTypes
{
    private static readonly Dictionary<string, string> Files = FindFiles(SourceTree.Folder("src"));

    public static readonly Type[] All = [.. typeof(AppConfig).Assembly.GetTypes().Where(type => !type.IsNested && IsWritten(type))];

    /// <summary>The path below "src".</summary>
    public static string FileOf(Type type) => Files[NameOf(type)];

    /// <summary>
    /// The types that a type uses. They are read from the compiled code, so a member or a namespace that is named like a type raises no
    /// false alarm.
    /// </summary>
    public static IEnumerable<Type> UsedBy(Type type) => NamedIn(type).SelectMany(Pieces).Select(DeclarationOf).Where(IsWritten).Distinct();

    private static Dictionary<string, string> FindFiles(string root)
    {
        var files = new Dictionary<string, string>();
        foreach (var path in Directory.EnumerateFiles(root, "*.cs", SearchOption.AllDirectories))
        {
            if (SourceTree.IsBuilt(path)) continue;
            var text = File.ReadAllText(path);
            // The types of a namespace with braces are indented, and would not be found.
            Assert.DoesNotMatch(@"(?m)^namespace [^;\n]+$", text);
            var space = NamespaceDeclaration().Match(text).Groups[1].Value;
            foreach (Match type in TypeDeclaration().Matches(text))
            {
                // The compiler calls Pair<K, V> Pair`2.
                var parameters = type.Groups[2].Success ? $"`{type.Groups[2].Value.Split(',').Length}" : "";
                files[$"{space}.{type.Groups[1]}{parameters}"] = Path.GetRelativePath(root, path).Replace('\\', '/');
            }
        }
        return files;
    }

    /// <summary>Types that the compiler makes lie in no file.</summary>
    private static bool IsWritten(Type type) => Files.ContainsKey(NameOf(type));

    private static string NameOf(Type type) => $"{type.Namespace}.{type.Name}";

    /// <summary>The outermost type, without type arguments, as its file declares it.</summary>
    private static Type DeclarationOf(Type type) => type switch
    {
        { DeclaringType: { } outer } => DeclarationOf(outer),
        { IsGenericType: true } => type.GetGenericTypeDefinition(),
        _ => type,
    };

    private static IEnumerable<Type> NamedIn(Type type)
    {
        Type[] parents = [type.BaseType ?? typeof(object), .. type.GetInterfaces()];
        var fields = type.GetFields(CompiledCode.Declared).Select(field => field.FieldType);
        var results = type.GetMethods(CompiledCode.Declared).Select(method => method.ReturnType);
        var marks = type.GetMembers(CompiledCode.Declared).Append(type).SelectMany(member => member.CustomAttributes);
        var inMethods = CompiledCode.MethodsOf(type).SelectMany(NamedIn);
        var inNestedTypes = type.GetNestedTypes(CompiledCode.Declared).SelectMany(NamedIn);
        return [.. parents, .. fields, .. results, .. marks.Select(mark => mark.AttributeType), .. inMethods, .. inNestedTypes];
    }

    private static IEnumerable<Type> NamedIn(MethodBase method)
    {
        foreach (var parameter in method.GetParameters()) yield return parameter.ParameterType;
        foreach (var member in CompiledCode.MembersIn(method))
        {
            yield return member as Type ?? member.DeclaringType!;
            if (member is not MethodInfo { IsGenericMethod: true } called) continue;
            foreach (var argument in called.GetGenericArguments()) yield return argument;
        }
    }

    /// <summary>A type with its element and argument types. A type parameter stands for what it must derive from.</summary>
    private static IEnumerable<Type> Pieces(Type type) => type switch
    {
        { IsFunctionPointer: true } => [],
        { IsGenericParameter: true } => type.GetGenericParameterConstraints(),
        { HasElementType: true } => Pieces(type.GetElementType()!),
        { IsGenericType: true } => [type, .. type.GetGenericArguments().SelectMany(Pieces)],
        _ => [type],
    };

    [GeneratedRegex(@"^namespace ([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex NamespaceDeclaration();

    [GeneratedRegex(@"^(?:\[.*?\] )*(?:[a-z]+ )*(?:class|struct|interface|enum|record|delegate \S+) (\w+)(?:<(.+?)>)?", RegexOptions.Multiline)]
    private static partial Regex TypeDeclaration();
}
