using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>
/// A call that a file wires to an event: <c>{ on: object, call: Component.Method, with: value }</c>. The call names a public method or a
/// settable property of a registered component or of the object itself, as in <c>SceneObject.SetActive</c>. Without a value, the method
/// gets the arguments of the event.
/// </summary>
public sealed class WiredCall : IAuthored
{
    [Authored] private SceneObject? on;
    [Authored] private string call = "";
    [Authored] private object? with;

    /// <summary>
    /// True when the file writes "with", even if the value is none. The field is marked as authored only so that copies of the call get it.
    /// </summary>
    [Authored] private bool hasValue;

    internal SceneObject? Target => on;

    void IAuthored.ReadFrom(YamlNode node, AuthoredReader reader)
    {
        var target = node["on"] ?? throw node.Error("\"on\" is missing: the object that is called");
        // The target may not exist yet. Put then sets the field later.
        reader.Put(this, nameof(on), target);
        var name = node["call"] ?? throw node.Error("\"call\" is missing: Component.Method");
        call = reader.Read<string>(name)!;
        var value = node["with"];
        if (Member.Of(call, hasArgument: value != null) is not { } member)
            throw name.Error($"no registered component has a public \"{call}\"");
        if (value == null) return;
        if (member.Parameters is not [var type, ..]) throw value.Error($"{call} takes no value");
        hasValue = true;
        reader.Put(this, nameof(with), value, type);
    }

    internal void Invoke(ReadOnlySpan<object?> arguments)
    {
        ReadOnlySpan<object?> given = hasValue ? [with] : arguments;
        if (!on || on.IsMarked || Member.Of(call, hasArgument: given.Length > 0) is not { } member) return;
        object? target = member.Owner == typeof(SceneObject) ? on : on.GetComponent(member.Owner);
        if (target == null) throw new InvalidOperationException($"{on.Name} has no {member.Owner.Name} for the wired call {call}");
        member.Call(target, given);
    }

    private sealed class Member(Type owner, MethodInfo method)
    {
        private static readonly ConcurrentDictionary<(string, bool), Member?> Known = new();

        private readonly MethodInvoker invoker = MethodInvoker.Create(method);
        private readonly object?[] defaults = [.. method.GetParameters().Select(p => p.HasDefaultValue ? p.DefaultValue : null)];

        public Type Owner => owner;
        public Type[] Parameters { get; } = [.. method.GetParameters().Select(p => p.ParameterType)];

        public static Member? Of(string call, bool hasArgument) =>
            Known.GetOrAdd((call, hasArgument), static key => Find(key.Item1, key.Item2));

        public void Call(object target, ReadOnlySpan<object?> given)
        {
            // The method may take fewer arguments than the event gives, or more. Missing arguments keep their default values.
            var all = defaults.ToArray();
            given[..Math.Min(given.Length, all.Length)].CopyTo(all);
            invoker.Invoke(target, all.AsSpan());
        }

        private static Member? Find(string call, bool hasArgument)
        {
            var dot = call.LastIndexOf('.');
            if (dot <= 0) return null;
            var typeName = call[..dot];
            var name = call[(dot + 1)..];
            var type = typeName == nameof(SceneObject) ? typeof(SceneObject) : TypeRegistry.Component(typeName);
            if (type == null) return null;
            var overloads = type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
                .Where(m => m.Name == name && !m.ContainsGenericParameters && m.DeclaringType != typeof(object))
                .ToArray();
            // An argument needs an overload with a parameter. An event has two arguments at most.
            var method = WithParameters(hasArgument ? 1 : 0) ?? WithParameters(hasArgument ? 0 : 1) ?? WithParameters(2)
                ?? type.GetProperty(name)?.GetSetMethod();
            return method == null ? null : new(type, method);

            MethodInfo? WithParameters(int count) => Array.Find(overloads, m => m.GetParameters().Length == count);
        }
    }
}
