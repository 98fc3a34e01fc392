using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Marks a value that a copy of the component gets, but that <see cref="EngineObject.CopySettings"/> leaves alone.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotASettingAttribute : Attribute;

/// <summary>Where a value is stored in its owner: in a field, in an item of a list, or in an entry of a map.</summary>
internal abstract class ValuePlace
{
    public abstract object? Get(object owner);

    /// <summary>The owner may be a boxed struct.</summary>
    public abstract void Set(object owner, object? value);
}

/// <summary>One field or property that files may set and that copies take over.</summary>
internal abstract class AuthoredField(MemberInfo member, Type type, Shape shape) : ValuePlace
{
    public MemberInfo Member => member;
    public string Name => member.Name;
    public Type Type => type;
    public Shape Shape => shape;
    public bool IsSetting { get; } = !member.IsDefined(typeof(NotASettingAttribute), inherit: true);

    /// <summary>
    /// The field that a copy may assign directly. Store is null for properties with code of their own. It is also null for a
    /// <see cref="Notice"/>, an event to which code can listen, because a copied component keeps the notice that it has made itself.
    /// </summary>
    public virtual FieldInfo? Store => null;

    public virtual void Copy(object from, object to, Copier copier)
    {
        var value = Get(from);
        var copy = value == null ? null : shape.Copy(value, copier);
        if (copy != Shape.LeftOut) Set(to, copy);
    }

    /// <summary>When the value refers to an object of the copied tree, makes the copy refer to the copy of that object.</summary>
    public void Redirect(object from, object to, Copier copier)
    {
        if (Get(from) is not EngineObject value) return;
        var copy = copier.CopyOrSame(value);
        if (copy != value) Set(to, copy);
    }

    /// <summary>A field, or an automatic property together with its hidden field.</summary>
    internal class OfField(MemberInfo member, FieldInfo store, Shape shape) : AuthoredField(member, store.FieldType, shape)
    {
        public override FieldInfo? Store => store;
        public override object? Get(object owner) => store.GetValue(owner);
        public override void Set(object owner, object? value) => store.SetValue(owner, value);
    }

    /// <summary>
    /// A notice. The component creates the notice itself and may already listen to it, so a copy takes over only the calls wired in the
    /// file.
    /// </summary>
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

        /// <summary>Most values are plain, and plain values are copied without boxing.</summary>
        public override void Copy(object from, object to, Copier copier)
        {
            if (plain) set((TOwner)to, get((TOwner)from));
            else base.Copy(from, to, copier);
        }
    }

    /// <summary>A property of a struct. Reflection changes the boxed struct itself, while a delegate would change a copy.</summary>
    internal sealed class OfStructProperty(PropertyInfo property, Shape shape) : AuthoredField(property, property.PropertyType, shape)
    {
        public override object? Get(object owner) => property.GetValue(owner);
        public override void Set(object owner, object? value) => property.SetValue(owner, value);
    }
}
