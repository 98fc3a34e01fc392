using System.Reflection;
using System.Text.RegularExpressions;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests;

/// <summary>Reads the compiled code, so a member or a namespace that is named like a class raises no false alarm.</summary>
public partial class FolderOrderTests
{
    private static readonly string[] Order =
    [
        "core", "raster", "analytics", "remote", "app", "graphics", "widgets",
        "scenario", "content", "actions", "meshes", "pipes", "hinthand", "colouring", "tracing",
        "parents", "ads", "crosspromo", "shell", "appflow", "foodmap", "categorymap", "games", "devtools", "older",
    ];

    [Fact]
    public void A_folder_uses_only_the_folders_before_it_and_no_game_uses_another()
    {
        var homes = FindHomes(SourceTree.Folder("src"));
        Assert.Empty(homes.Values.Select(home => home.Folder).Except(Order));
        Home? HomeOf(Type type) => type.DeclaringType is { } outer ? HomeOf(outer) : homes.GetValueOrDefault(type.FullName!.Split('`')[0]);

        var faults = new SortedSet<string>();
        foreach (var type in typeof(AppConfig).Assembly.GetTypes())
        {
            if (HomeOf(type) is not { } user) continue;
            foreach (var used in UsedBy(type).SelectMany(Pieces).Distinct())
                if (HomeOf(used) is { } home && !user.MayUse(home)) faults.Add($"{user.File} uses {used.Name} of {home.File}");
        }
        Assert.True(faults.Count == 0, $"Let the earlier folder own an interface or event, or move the type:\n{string.Join('\n', faults)}");
    }

    /// <summary>The file of each top-level type by its full name; a partial type lives in the earliest of its folders.</summary>
    private static Dictionary<string, Home> FindHomes(string root) =>
        (from path in Directory.EnumerateFiles(root, "*.cs", SearchOption.AllDirectories)
         let home = new Home(Path.GetRelativePath(root, path).Replace('\\', '/'))
         where home.File.Contains('/') && home.Folder is not ("bin" or "obj")
         let text = File.ReadAllText(path)
         from type in TypeDeclaration().Matches(text)
         orderby home.Rank
         select (name: $"{NamespaceDeclaration().Match(text).Groups[1]}.{type.Groups[1]}".TrimStart('.'), home))
        .DistinctBy(found => found.name).ToDictionary();

    private static IEnumerable<Type> UsedBy(Type type) =>
    [
        type.BaseType ?? typeof(object), .. type.GetInterfaces(), .. type.GetFields(CompiledCode.Declared).Select(field => field.FieldType),
        .. type.GetMethods(CompiledCode.Declared).Select(method => method.ReturnType),
        .. CompiledCode.MethodsOf(type).SelectMany(UsedBy),
    ];

    private static IEnumerable<Type> UsedBy(MethodBase method)
    {
        foreach (var parameter in method.GetParameters()) yield return parameter.ParameterType;
        foreach (var member in CompiledCode.MembersIn(method))
        {
            yield return member as Type ?? member.DeclaringType!;
            if (member is not MethodInfo { IsGenericMethod: true } called) continue;
            foreach (var argument in called.GetGenericArguments()) yield return argument;
        }
    }

    /// <summary>A type with its element and argument types.</summary>
    private static IEnumerable<Type> Pieces(Type type) => type switch
    {
        { IsGenericParameter: true } or { IsFunctionPointer: true } => [],
        { HasElementType: true } => Pieces(type.GetElementType()!),
        { IsGenericType: true } => [type.GetGenericTypeDefinition(), .. type.GetGenericArguments().SelectMany(Pieces)],
        _ => [type],
    };

    [GeneratedRegex(@"^namespace ([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex NamespaceDeclaration();

    [GeneratedRegex(@"^(?:\[.*?\] )*(?:[a-z]+ )*(?:class|struct|interface|enum|record|delegate \S+) (\w+)", RegexOptions.Multiline)]
    private static partial Regex TypeDeclaration();

    private sealed record Home(string File)
    {
        public string Folder => File.Split('/')[0];
        public int Rank => Array.IndexOf(Order, Folder);

        /// <summary>Null for what all games share: the files of <c>games</c> itself and of <c>games/frame</c>.</summary>
        private string? Game => File.Split('/') is ["games", not "frame" and var game, _, ..] ? game : null;

        public bool MayUse(Home other) => other.Rank <= Rank && (Game == null || other.Game == null || Game == other.Game);
    }
}
