using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>
/// Writes a number into a field or property by its name, also into a part of its value, as in "Tint.g". The code for each member is
/// compiled once.
/// </summary>
internal static class Setters
{
    private static readonly ConcurrentDictionary<(Type type, string path), Action<object, float>?> Known = new();

    /// <summary>Returns null when the member does not exist, or is not a number, a bool or an enum.</summary>
    public static Action<object, float>? Of(Type type, string path) =>
        Known.GetOrAdd((type, path), static key => Compile(key.type, key.path));

    private static Action<object, float>? Compile(Type type, string path)
    {
        var target = Expression.Parameter(typeof(object));
        var value = Expression.Parameter(typeof(float));
        var write = Write(Expression.Convert(target, type), path.Split('.'), value);
        return write == null ? null : Expression.Lambda<Action<object, float>>(write, target, value).Compile();
    }

    private static Expression? Write(Expression owner, ReadOnlySpan<string> names, Expression value)
    {
        if (Member(owner, names[0]) is not { } member) return null;
        if (names.Length == 1) return ValueFor(member.Type, value) is { } fitting ? Expression.Assign(member, fitting) : null;
        if (!member.Type.IsValueType) return Write(member, names[1..], value);
        // A change inside a struct needs three steps: copy the struct, change the copy, and store it again.
        var copy = Expression.Variable(member.Type);
        if (Write(copy, names[1..], value) is not { } change) return null;
        return Expression.Block(typeof(void), [copy], Expression.Assign(copy, member), change, Expression.Assign(member, copy));
    }

    private static MemberExpression? Member(Expression owner, string name)
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.IgnoreCase;
        for (var t = owner.Type; t != null; t = t.BaseType)
        {
            var alike = t.GetMember(name, MemberTypes.Field | MemberTypes.Property, all | BindingFlags.DeclaredOnly);
            // Two members may differ only in upper and lower case. The member with the exact spelling is then taken.
            foreach (var member in alike.OrderByDescending(m => m.Name == name))
                switch (member)
                {
                    case FieldInfo { IsInitOnly: false } f: return Expression.Field(owner, f);
                    case PropertyInfo { CanRead: true, CanWrite: true } p: return Expression.Property(owner, p);
                }
        }
        return null;
    }

    private static Expression? ValueFor(Type type, Expression value)
    {
        if (type == typeof(float)) return value;
        if (type == typeof(bool)) return Expression.GreaterThanOrEqual(value, Expression.Constant(0.5f));
        if (type == typeof(double)) return Expression.Convert(value, type);
        return type.IsPrimitive || type.IsEnum ? Expression.Convert(Round(value), type) : null;
    }

    private static Expression Round(Expression value) => Expression.Call(typeof(Mathf), nameof(Mathf.RoundToInt), null, value);
}
