using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Kelvo.Engine;

/// <summary>
/// The authored fields of a type, base class first: public fields and automatic properties, others only when marked.
/// The one description for loading, copying and checking.
/// </summary>
internal sealed class AuthoredType
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private const int CopiesBeforeCode = 30;
    private static readonly ConcurrentDictionary<Type, AuthoredType> Known = new();

    private readonly Dictionary<string, AuthoredField> exact = [], byName = new(StringComparer.OrdinalIgnoreCase);
    private readonly Type type;
    private int copied;

    /// <summary>Assigns all simple fields at once; null until the type was copied often enough to be worth it.</summary>
    private volatile Action<object, object>? copySimple;

    /// <summary>What is left to do after <see cref="copySimple"/>: references to redirect, and fields that are not simple.</summary>
    private AuthoredField[] references = [], others = [];

    private AuthoredType(Type type)
    {
        this.type = type;
        List<AuthoredField> fields = [];
        HashSet<string> settled = [];
        for (var t = type; t != null && t != typeof(object) && t != typeof(ValueType) && t != typeof(EngineObject); t = t.BaseType)
            fields.InsertRange(0, OwnFields(t, settled));
        Fields = [.. fields];
        foreach (var field in Fields)
        {
            exact[field.Name] = field;
            byName[field.Name] = field;
        }
    }

    public AuthoredField[] Fields { get; }

    public static AuthoredType Of(Type type) => Known.GetOrAdd(type, static t => new(t));

    /// <summary>Upper and lower case count only where two names differ in nothing else.</summary>
    public AuthoredField? Find(string name) => exact.GetValueOrDefault(name) ?? byName.GetValueOrDefault(name);

    /// <summary>Types that are copied again and again get code of their own for the simple fields.</summary>
    public void Copy(object from, object to, Copier copier)
    {
        if (copySimple == null && !type.IsValueType && Interlocked.Increment(ref copied) == CopiesBeforeCode) MakeCode();
        if (copySimple == null)
        {
            foreach (var field in Fields) field.Copy(from, to, copier);
            return;
        }
        copySimple(from, to);
        foreach (var field in references) field.Follow(from, to, copier);
        foreach (var field in others) field.Copy(from, to, copier);
    }

    private void MakeCode()
    {
        var simple = Fields.Where(f => f.Store != null && (f.Shape.IsPlain || f.Shape is ObjectShape { FollowsTree: true })).ToArray();
        var code = new DynamicMethod("Copy " + type.Name, null, [typeof(object), typeof(object)], type, skipVisibility: true);
        var il = code.GetILGenerator();
        foreach (var field in simple)
        {
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(OpCodes.Ldarg_0);
            il.Emit(OpCodes.Ldfld, field.Store!);
            il.Emit(OpCodes.Stfld, field.Store!);
        }
        il.Emit(OpCodes.Ret);
        references = [.. simple.Where(f => !f.Shape.IsPlain)];
        others = [.. Fields.Except(simple)];
        copySimple = code.CreateDelegate<Action<object, object>>();
    }

    private static IEnumerable<AuthoredField> OwnFields(Type type, HashSet<string> settled)
    {
        var members = type.GetMembers(Own).Where(m => m is FieldInfo or PropertyInfo);
        // Reflection promises no order. The lower bytes of the tokens number fields, and likewise properties, as the source has them.
        foreach (var member in members.OrderBy(m => m.MetadataToken & 0xffffff))
        {
            var isMadeByCompiler = member.Name.Contains('<');
            var isIndexer = member is PropertyInfo p && p.GetIndexParameters().Length > 0;
            if (isMadeByCompiler || isIndexer) continue;
            // An overriding property takes the place of the base property.
            if (member is PropertyInfo { GetMethod.IsVirtual: true } && !settled.Add(member.Name)) continue;
            if (member.IsDefined(typeof(NotCopiedAttribute), inherit: false)) continue;
            if (Describe(type, member, member.IsDefined(typeof(AuthoredAttribute), inherit: false)) is { } field) yield return field;
        }
    }

    private static AuthoredField? Describe(Type owner, MemberInfo member, bool marked)
    {
        var backing = member as FieldInfo ?? owner.GetField($"<{member.Name}>k__BackingField", Own);
        if (backing?.FieldType.IsAssignableTo(typeof(NoticeBase)) == true)
            return new AuthoredField.OfNotice(member, backing, Shape.Of(backing.FieldType)!);
        return member is FieldInfo field ? DescribeField(field, marked) : DescribeProperty(owner, (PropertyInfo)member, backing, marked);
    }

    private static AuthoredField.OfField? DescribeField(FieldInfo field, bool marked)
    {
        var isOpen = field.IsPublic && !field.IsInitOnly;
        if (!marked && !isOpen) return null;
        return Shape.Of(field.FieldType) is { } shape ? new AuthoredField.OfField(field, field, shape) : null;
    }

    private static AuthoredField? DescribeProperty(Type owner, PropertyInfo property, FieldInfo? backing, bool marked)
    {
        var isOpen = backing != null && property is { SetMethod.IsPublic: true, GetMethod.IsPublic: true };
        if (!marked && !isOpen) return null;
        if (Shape.Of(property.PropertyType) is not { } shape) return null;
        // Files and copies write straight into the property's field. If its setter does more than that, it does so only for code.
        if (backing != null) return new AuthoredField.OfField(property, backing, shape);
        if (!property.CanWrite || !property.CanRead)
            throw new InvalidOperationException($"{owner.Name}.{property.Name} is authored and needs a getter and a setter");
        if (owner.IsValueType) return new AuthoredField.OfStructProperty(property, shape);
        var kind = typeof(AuthoredField.OfProperty<,>).MakeGenericType(owner, property.PropertyType);
        return (AuthoredField)Activator.CreateInstance(kind, property, shape)!;
    }
}
