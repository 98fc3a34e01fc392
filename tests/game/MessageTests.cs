/*
 * Checks the message handlers of components by reflection and by reading compiled code. Handlers
 * picks the private instance methods whose names look like messages; one test compares them with
 * the calls and string literals found in both assemblies, the other with the methods of their base
 * classes. Each failure lists the offending methods by name.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests;

/// <summary>Messages find their methods by name, so the compiler says nothing of one that is never sent or never arrives.</summary>
public sealed partial class MessageTests
{
    private static readonly Type[] Types = [.. typeof(Component).Assembly.GetTypes(), .. typeof(AppConfig).Assembly.GetTypes()];

    [Fact]
    public void A_handler_that_no_code_calls_has_a_name_that_is_sent()
    {
        var methods = Types.SelectMany(CompiledCode.MethodsOf).ToList();
        // A metadata token is unique only within its module, so the two are compared together.
        var called = methods.SelectMany(CompiledCode.MembersIn).Select(member => (member.Module, member.MetadataToken)).ToHashSet();
        // Every string literal counts as sent, whatever the code does with it.
        var sent = methods.SelectMany(CompiledCode.TextsIn).ToHashSet();
        Assert.Empty(
            from method in Handlers()
            where !called.Contains((method.Module, method.MetadataToken)) && !sent.Contains(method.Name)
            select $"{method.DeclaringType!.Name}.{method.Name}");
    }

    [Fact]
    public void No_handler_hides_one_of_its_base_class()
    {
        // Reflection does not return the private methods of a base class with those of a derived
        // one, so each ancestor is searched by itself. Only names are compared, so a different
        // parameter list counts as hiding too.
        Assert.Empty(
            from method in Handlers()
            from older in Ancestors(method.DeclaringType!)
            where older.GetMethods(CompiledCode.Declared).Any(other => other.Name == method.Name)
            select $"{method.DeclaringType!.Name}.{method.Name} hides that of {older.Name}");
    }

    /// <summary>
    /// The capital after "On" matters: OnTap is a handler, Once is not.
    /// </summary>
    private static IEnumerable<MethodInfo> Handlers() =>
        Types.Where(type => type.IsSubclassOf(typeof(Component)))
            .SelectMany(type => type.GetMethods(CompiledCode.Declared))
            .Where(method => method is { IsPrivate: true, IsStatic: false } && HandlerName().IsMatch(method.Name));

    private static IEnumerable<Type> Ancestors(Type type)
    {
        for (var older = type.BaseType; older != null; older = older.BaseType) yield return older;
    }

    [GeneratedRegex(@"^On[A-Z]\w*$")]
    private static partial Regex HandlerName();
}
