using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>
/// Allows downloaded scripts to call the method by name, with one text or without an argument. They can call no other methods.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MessageAttribute : Attribute;

/// <summary>
/// Calls methods by name for the game's own code and files, which may call any method. Private methods and those of base classes are found
/// too. Of two methods with the same name, a call with an argument prefers the one with a parameter, and a call without an argument the
/// other one.
/// </summary>
public static class Messages
{
    private static readonly ConcurrentDictionary<(Type, string, bool), (MethodInvoker invoker, Type[] parameters)?> Methods = new();

    /// <summary>Returns the method's result, or null when the target has no such method.</summary>
    public static object? Call(object target, string method, object? argument)
    {
        if (Find(target.GetType(), method, hasArgument: argument != null) is not { } found) return null;
        return found.parameters.Length == 0 ? found.invoker.Invoke(target) : found.invoker.Invoke(target, argument);
    }

    public static bool Has(Type type, string method) => Find(type, method, hasArgument: false) != null;

    /// <summary>Returns the type of the method's parameter, or null when it has none.</summary>
    public static Type? ParameterOf(Type type, string method, bool hasArgument) =>
        Find(type, method, hasArgument)?.parameters.FirstOrDefault();

    private static (MethodInvoker invoker, Type[] parameters)? Find(Type type, string method, bool hasArgument) =>
        Methods.GetOrAdd((type, method, hasArgument), static key => LookUp(key.Item1, key.Item2, key.Item3));

    private static (MethodInvoker invoker, Type[] parameters)? LookUp(Type type, string method, bool hasArgument)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var wantedParameters = hasArgument ? 1 : 0;
        for (var t = type; t != null && t != typeof(object); t = t.BaseType)
        {
            var overloads = Array.FindAll(t.GetMethods(own),
                m => m.Name == method && !m.ContainsGenericParameters && m.GetParameters().Length <= 1);
            if (overloads.Length == 0) continue;
            var chosen = Array.Find(overloads, m => m.GetParameters().Length == wantedParameters) ?? overloads[0];
            return (MethodInvoker.Create(chosen), [.. chosen.GetParameters().Select(p => p.ParameterType)]);
        }
        return null;
    }
}
