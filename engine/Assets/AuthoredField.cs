using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Copied with its component, but left alone by <see cref="EngineObject.CopySettings"/>.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotASettingAttribute : Attribute;

/// <summary>One field or property that files may set and copies carry over.</summary>
public abstract class AuthoredField(MemberInfo member, Type type)
{
    public string Name => member.Name;
    public Type Type => type;
    public MemberInfo Member => member;
    public bool IsSetting { get; } = !member.IsDefined(typeof(NotASettingAttribute), true);

    public abstract object? Get(object owner);

    /// <summary>The owner may be a boxed struct.</summary>
    public abstract void Set(object owner, object? value);

    internal sealed class OfField(MemberInfo member, FieldInfo field) : AuthoredField(member, field.FieldType)
    {
        public override object? Get(object owner) => field.GetValue(owner);
        public override void Set(object owner, object? value) => field.SetValue(owner, value);
    }

    internal sealed class OfProperty<TOwner, TValue>(PropertyInfo property) : AuthoredField(property, typeof(TValue)) where TOwner : class
    {
        private readonly Func<TOwner, TValue> get = property.GetGetMethod(true)!.CreateDelegate<Func<TOwner, TValue>>();
        private readonly Action<TOwner, TValue> set = property.GetSetMethod(true)!.CreateDelegate<Action<TOwner, TValue>>();
        public override object? Get(object owner) => get((TOwner)owner);
        public override void Set(object owner, object? value) => set((TOwner)owner, (TValue)value!);
    }

    internal sealed class OfStructProperty(PropertyInfo property) : AuthoredField(property, property.PropertyType)
    {
        public override object? Get(object owner) => property.GetValue(owner);
        public override void Set(object owner, object? value) => property.SetValue(owner, value);
    }
}
