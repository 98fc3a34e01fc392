using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>
/// A value that graphs can name. As a field of an action it is absent (null), bound to nothing, or holds a value.
/// A field declared as <c>Variable</c> takes one of any kind.
/// </summary>
public abstract class Variable
{
    private static readonly ConcurrentDictionary<Type, Func<object?, Variable>> Makers = new();

    /// <summary>The name is empty for a plain value in a field.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>An unbound variable reads as 0, false, "" or no object, and what is written is dropped.</summary>
    public bool Bound { get; protected init; }

    /// <summary>Fields that take a variable of any kind begin with this one, which is bound to nothing.</summary>
    public static Variable Nothing => new Var<object?>();

    public abstract Type Kind { get; }

    /// <summary>The value as an object; written values are converted to the variable's kind.</summary>
    public abstract object? Boxed { get; set; }

    /// <summary>Holds null, or an array of nulls alone. That is no fault yet: objects may come only when the scene is complete.</summary>
    internal virtual bool LacksObjects => Boxed == null;

    /// <summary>The fault of a plain text that stands where an object is wanted, and would silently become nothing; else null.</summary>
    internal string? FaultAs(Type kind)
    {
        if (!kind.IsAssignableTo(typeof(EngineObject))) return null;
        var isPlainText = this is Var<string> && Name == "";
        var text = TextOf(Boxed);
        if (!isPlainText || text == "") return null;
        return $"\"{text}\" is a text here, not an object: name it in a variable of the kind object";
    }

    public override string ToString() => Bound ? TextOf(Boxed) : "None";

    /// <summary>A variable of the kind, with a value.</summary>
    internal static Variable Of(Type kind, object? value)
    {
        var make = Makers.GetOrAdd(kind, MakerOf);
        return make(value);
    }

    private static Func<object?, Variable> MakerOf(Type kind)
    {
        var make = typeof(Variable).GetMethod(nameof(Make), BindingFlags.Static | BindingFlags.NonPublic)!;
        return make.MakeGenericMethod(kind).CreateDelegate<Func<object?, Variable>>();
    }

    internal static string TextOf(object? value) => value switch
    {
        null => "",
        string text => text,
        EngineObject thing => thing.Alive ? thing.Name : "",
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString() ?? "",
    };

    private static Variable Make<T>(object? value) => new Var<T>((T)Values.Convert(value, typeof(T))!);
}

/// <summary>A value of one kind. In an action: <c>= 5</c> gives it a value, <c>= new()</c> binds it to nothing.</summary>
public sealed class Var<T> : Variable
{
    private static readonly T Zero = (T)Values.Zero(typeof(T))!;
    private T value = Zero;

    public Var() { }
    public Var(T value)
    {
        this.value = value;
        Bound = true;
    }

    /// <summary>A destroyed object reads as null.</summary>
    public T Value
    {
        get => value is EngineObject { Alive: false } ? default! : value;
        set
        {
            if (Bound) this.value = value;
        }
    }

    /// <summary>The value, or the given one when bound to nothing.</summary>
    public T Or(T unbound) => Bound ? Value : unbound;

    public override Type Kind => typeof(T);
    public override object? Boxed { get => Value; set => Value = (T)Values.Convert(value, typeof(T))!; }

    public static implicit operator Var<T>(T value) => new(value);
}
