using System.Collections;

namespace Kelvo.Engine;

/// <summary>
/// A list that graphs can name. A field of this type takes a list of any kind. A field of the type <see cref="ArrayVar{T}"/> only takes a
/// list of the kind T.
/// </summary>
public class ArrayVar : Variable, IEnumerable<object?>
{
    private readonly IList items;

    /// <summary>Makes a list that is bound to nothing and always stays empty.</summary>
    public ArrayVar() : this(new List<object?>(), bound: false) { }

    public ArrayVar(IEnumerable<object?> items) : this(new List<object?>(items), bound: true) { }

    private protected ArrayVar(IList items, bool bound)
    {
        this.items = items;
        Bound = bound;
    }

    public virtual Type ElementKind => typeof(object);
    public override Type Kind => GetType();

    /// <summary>A greater length adds zeros to the list, or nulls to a list of objects.</summary>
    public int Length
    {
        get => items.Count;
        set
        {
            while (items.Count > value) items.RemoveAt(items.Count - 1);
            while (Bound && items.Count < value) items.Add(Values.Zero(ElementKind));
        }
    }

    public object? this[int index] { get => items[index]; set => items[index] = Fit(value); }

    /// <summary>The whole list. Setting it copies the elements of the new list.</summary>
    public override object? Boxed { get => items; set => Set(value as IEnumerable ?? Array.Empty<object>()); }

    internal override bool LacksObjects => Length > 0 && this.All(i => i == null);

    public void Add(object? item) => Insert(items.Count, item);

    public void Insert(int index, object? item)
    {
        if (Bound) items.Insert(index, Fit(item));
    }

    public void RemoveAt(int index) => items.RemoveAt(index);
    public void Clear() => items.Clear();

    public int IndexOf(object? item)
    {
        var wanted = Fit(item);
        for (var i = 0; i < items.Count; i++)
            if (IsSame(wanted, items[i])) return i;
        return -1;
    }

    public bool Contains(object? item) => IndexOf(item) >= 0;

    public void Shuffle()
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            var j = Rng.Range(0, i + 1);
            (items[i], items[j]) = (items[j], items[i]);
        }
    }

    /// <summary>Returns a fault when this list is written in an action and holds a text, but a list of objects is wanted.</summary>
    public override string? FaultAs(Type kind)
    {
        var writtenTexts = IsNamed ? [] : this.OfType<string>();
        return FirstFaultAs(VariableNotation.ElementOf(kind), writtenTexts.Select(text => new Var<string>(text)));
    }

    public void Set(IEnumerable elements)
    {
        // The elements may come from this list itself, so they are copied before the list is cleared.
        var copy = elements.Cast<object?>().ToArray();
        Clear();
        foreach (var element in copy) Add(element);
    }

    public IEnumerator<object?> GetEnumerator() => items.Cast<object?>().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();
    public override string ToString() => Bound ? string.Join(", ", this.Select(TextOf)) : "None";

    private object? Fit(object? item) => Values.Convert(item, ElementKind);

    /// <summary>
    /// A variable with a destroyed object reads as null, so null also finds a destroyed object. In a list of mixed values, the two values
    /// may be written differently.
    /// </summary>
    private static bool IsSame(object? wanted, object? element)
    {
        if (wanted == null) return element is null or EngineObject { Alive: false };
        return Equals(Values.Like(wanted, element), Values.Like(element, wanted));
    }
}

/// <summary>A list with elements of one kind.</summary>
public sealed class ArrayVar<T> : ArrayVar
{
    private readonly List<T> items;

    public ArrayVar() : this([], bound: false) { }
    public ArrayVar(IEnumerable<T> items) : this([.. items], bound: true) { }
    private ArrayVar(List<T> items, bool bound) : base(items, bound) => this.items = items;

    public override Type ElementKind => typeof(T);

    /// <summary>
    /// The list itself, which callers may change. A variable that is bound to nothing returns a new list each time, so that it stays empty.
    /// </summary>
    public List<T> Items => Bound ? items : [];

    public new T this[int index] { get => items[index]; set => items[index] = value; }

    public static implicit operator ArrayVar<T>(T[] items) => new(items);
    public static implicit operator ArrayVar<T>(List<T> items) => new(items);
}
