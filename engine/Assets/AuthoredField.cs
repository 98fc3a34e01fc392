using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Copied with its component, but left alone by <see cref="EngineObject.CopySettings"/>.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotASettingAttribute : Attribute;

/// <summary>The place of a value inside its owner: a field, a list's item, a map's entry.</summary>
internal abstract class ValuePlace
{
    public abstract object? Get(object owner);

    /// <summary>The owner may be a boxed struct.</summary>
    public abstract void Set(object owner, object? value);
}

/// <summary>One field or property that files may set and copies carry over.</summary>
internal abstract class AuthoredField(MemberInfo member, Type type, Shape shape) : ValuePlace
{
    public MemberInfo Member => member;
    public string Name => member.Name;
    public Type Type => type;
    public Shape Shape => shape;
    public bool IsSetting { get; } = !member.IsDefined(typeof(NotASettingAttribute), inherit: true);

    /// <summary>
    /// The field that may be assigned directly. This is null for properties with code of their own, and for notices, which are never
    /// replaced.
    /// </summary>
    public virtual FieldInfo? Store => null;

    public virtual void Copy(object from, object to, Copier copier)
    {
        var value = Get(from);
        var copy = value == null ? null : shape.Copy(value, copier);
        if (copy != Shape.LeftOut) Set(to, copy);
    }

    /// <summary>Redirects a reference that was copied as it is to the corresponding object of the copied tree.</summary>
    public void Follow(object from, object to, Copier copier)
    {
        if (Get(from) is not EngineObject value) return;
        var copy = copier.Follow(value);
        if (copy != value) Set(to, copy);
    }

    /// <summary>A field, or the one behind an automatic property.</summary>
    internal class OfField(MemberInfo member, FieldInfo store, Shape shape) : AuthoredField(member, store.FieldType, shape)
    {
        public override FieldInfo? Store => store;
        public override object? Get(object owner) => store.GetValue(owner);
        public override void Set(object owner, object? value) => store.SetValue(owner, value);
    }

    /// <summary>The component creates its notices itself and may already listen to them, so only the wired calls are copied.</summary>
    internal sealed class OfNotice(MemberInfo member, FieldInfo store, Shape shape) : OfField(member, store, shape)
    {
        public override FieldInfo? Store => null;

        public override void Copy(object from, object to, Copier copier)
        {
            if (Get(from) is { } source && Get(to) is { } target) copier.Fields(source, target);
        }
    }

    /// <summary>A property with code of its own.</summary>
    internal sealed class OfProperty<TOwner, TValue>(PropertyInfo property, Shape shape) : AuthoredField(property, typeof(TValue), shape)
        where TOwner : class
    {
        private readonly Func<TOwner, TValue> get = property.GetGetMethod(true)!.CreateDelegate<Func<TOwner, TValue>>();
        private readonly Action<TOwner, TValue> set = property.GetSetMethod(true)!.CreateDelegate<Action<TOwner, TValue>>();
        private readonly bool plain = shape.IsPlain;

        public override object? Get(object owner) => get((TOwner)owner);
        public override void Set(object owner, object? value) => set((TOwner)owner, (TValue)value!);

        /// <summary>Plain values, which most are, go over without being boxed.</summary>
        public override void Copy(object from, object to, Copier copier)
        {
            if (plain) set((TOwner)to, get((TOwner)from));
            else base.Copy(from, to, copier);
        }
    }

    /// <summary>A property of a struct. Reflection writes into the boxed struct itself, which a delegate could not.</summary>
    internal sealed class OfStructProperty(PropertyInfo property, Shape shape) : AuthoredField(property, property.PropertyType, shape)
    {
        public override object? Get(object owner) => property.GetValue(owner);
        public override void Set(object owner, object? value) => property.SetValue(owner, value);
    }
}
