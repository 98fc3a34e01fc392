using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Kelvo.Engine;

/// <summary>
/// The authored fields of a type, those of the base class first. Public fields and public automatic properties are always authored, others
/// only with <see cref="AuthoredAttribute"/>. Loading, copying and checking all use this description.
/// </summary>
internal sealed class AuthoredType
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private const int CopiesBeforeCompiling = 30;
    private static readonly ConcurrentDictionary<Type, AuthoredType> Known = new();

    private readonly Dictionary<string, AuthoredField> exact = [], byName = new(StringComparer.OrdinalIgnoreCase);
    private readonly Type type;
    private int copies;

    /// <summary>Compiled code that copies all simple fields. It is null until the type has been copied often enough.</summary>
    private volatile Action<object, object>? copySimple;

    /// <summary>The fields that <see cref="copySimple"/> copies and that refer to engine objects.</summary>
    private AuthoredField[] references = [];

    /// <summary>The fields that <see cref="copySimple"/> does not copy.</summary>
    private AuthoredField[] others = [];

    private AuthoredType(Type type)
    {
        this.type = type;
        List<AuthoredField> fields = [];
        HashSet<string> virtualNames = [];
        // The derived class is read first, because its properties replace those that they override. Its fields come last all the same.
        for (var t = type; t != null && !IsRoot(t); t = t.BaseType) fields.InsertRange(0, OwnFields(t, virtualNames));
        Fields = [.. fields];
        foreach (var field in Fields)
        {
            exact[field.Name] = field;
            byName[field.Name] = field;
        }
    }

    public AuthoredField[] Fields { get; }

    public static AuthoredType Of(Type type) => Known.GetOrAdd(type, static t => new(t));

    /// <summary>Takes the field with the exact name, or else one whose name differs only in upper and lower case.</summary>
    public AuthoredField? Find(string name) => exact.GetValueOrDefault(name) ?? byName.GetValueOrDefault(name);

    /// <summary>
    /// A class that is copied often gets compiled code for its simple fields. This code cannot write into a boxed struct.
    /// </summary>
    public void Copy(object from, object to, Copier copier)
    {
        if (copySimple == null && !type.IsValueType && Interlocked.Increment(ref copies) == CopiesBeforeCompiling) CompileCopy();
        if (copySimple == null)
        {
            foreach (var field in Fields) field.Copy(from, to, copier);
            return;
        }
        copySimple(from, to);
        foreach (var field in references) field.Redirect(from, to, copier);
        foreach (var field in others) field.Copy(from, to, copier);
    }

    private void CompileCopy()
    {
        var simple = Array.FindAll(Fields, IsSimple);
        var code = new DynamicMethod("Copy " + type.Name, null, [typeof(object), typeof(object)], type, skipVisibility: true);
        var il = code.GetILGenerator();
        // For each field, this is the code of "to.field = from.field". The arguments of the method are from and to. Nothing checks the
        // types in such code, so it needs no casts.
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
        // Other threads may copy at the same time. They use both lists as soon as copySimple is set, so it is set last.
        copySimple = code.CreateDelegate<Action<object, object>>();
    }

    /// <summary>A field is simple when its value can be assigned. A reference to an engine object is redirected afterwards.</summary>
    private static bool IsSimple(AuthoredField field)
    {
        if (field.Store == null) return false;
        return field.Shape.IsPlain || field.Shape is ObjectShape { IsAlwaysEngineObject: true };
    }

    private static bool IsRoot(Type type) => type == typeof(object) || type == typeof(ValueType) || type == typeof(EngineObject);

    private static IEnumerable<AuthoredField> OwnFields(Type type, HashSet<string> virtualNames)
    {
        var members = type.GetMembers(Own).Where(m => m is FieldInfo or PropertyInfo);
        // Reflection gives members in no fixed order. The lower three bytes of a token are a number that grows in the order of the source.
        // Fields and properties are counted apart, so a property may come before a field that is written above it.
        foreach (var member in members.OrderBy(m => m.MetadataToken & 0xffffff))
        {
            var isMadeByCompiler = member.Name.Contains('<');
            var isIndexer = member is PropertyInfo p && p.GetIndexParameters().Length > 0;
            if (isMadeByCompiler || isIndexer) continue;
            // A derived class has overridden this property, so only the overriding one counts.
            if (member is PropertyInfo { GetMethod.IsVirtual: true } && !virtualNames.Add(member.Name)) continue;
            // Members with this attribute are neither copied nor loaded.
            if (member.IsDefined(typeof(NotCopiedAttribute), inherit: false)) continue;
            if (Describe(type, member, member.IsDefined(typeof(AuthoredAttribute), inherit: false)) is { } field) yield return field;
        }
    }

    private static AuthoredField? Describe(Type owner, MemberInfo member, bool marked)
    {
        var backing = member as FieldInfo ?? owner.GetField($"<{member.Name}>k__BackingField", Own);
        // A notice needs no attribute. Files can always wire calls to it.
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
        // Files and copies write directly into the hidden field of the property. A setter that uses the keyword "field" may have further
        // code, which does not run then.
        if (backing != null) return new AuthoredField.OfField(property, backing, shape);
        if (!property.CanWrite || !property.CanRead)
            throw new InvalidOperationException($"{owner.Name}.{property.Name} is authored and needs a getter and a setter");
        if (owner.IsValueType) return new AuthoredField.OfStructProperty(property, shape);
        var kind = typeof(AuthoredField.OfProperty<,>).MakeGenericType(owner, property.PropertyType);
        return (AuthoredField)Activator.CreateInstance(kind, property, shape)!;
    }
}
