using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>
/// A value that graphs can name. Actions have variables in their fields. A field of the type <c>Variable</c> takes a variable of any kind.
/// </summary>
public abstract class Variable
{
    private static readonly ConcurrentDictionary<Type, Func<object?, Variable>> Makers = new();

    /// <summary>The name is empty for a plain value in a field.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>
    /// True for a variable of a graph, and false for a value that is written in a field. An action may change a variable for good. It puts
    /// a written value back, so that it does the same each time.
    /// </summary>
    public bool IsNamed => Name != "";

    /// <summary>A variable that is not bound always has the value 0, false, "" or null. Writing a value has no effect.</summary>
    public bool Bound { get; protected init; }

    /// <summary>Makes a variable that is bound to nothing, for fields that take a variable of any kind.</summary>
    public static Variable Nothing => new Var<object?>();

    public abstract Type Kind { get; }

    /// <summary>The value as an object; written values are converted to the variable's kind.</summary>
    public abstract object? Boxed { get; set; }

    /// <summary>
    /// True while the value is null. The file may name an object that could not be found yet, because the scene was still being loaded.
    /// The machine looks for the object again when the scene is complete.
    /// </summary>
    internal virtual bool LacksObjects => Boxed == null;

    /// <summary>Returns the value for a comparison with another value, which may be written differently in a file.</summary>
    public object? BoxedLike(object? other) => Values.Like(Boxed, other);

    /// <summary>
    /// Returns a fault when this is a plain text but an object is wanted, because the text would silently become null. Returns null
    /// otherwise.
    /// </summary>
    public virtual string? FaultAs(Type kind)
    {
        if (!kind.IsAssignableTo(typeof(EngineObject))) return null;
        var isPlainText = this is Var<string> && !IsNamed;
        var text = TextOf(Boxed);
        if (!isPlainText || text == "") return null;
        var kindName = kind.IsAssignableFrom(typeof(SceneObject)) ? "object" : kind.Name;
        return $"\"{text}\" is a text here, not an object: name it in a variable of the kind {kindName}";
    }

    /// <summary>Returns the first fault that <see cref="FaultAs"/> finds in the variables, or null.</summary>
    public static string? FirstFaultAs(Type kind, IEnumerable<Variable> variables) =>
        variables.Select(variable => variable.FaultAs(kind)).FirstOrDefault(fault => fault != null);

    public override string ToString() => Bound ? TextOf(Boxed) : "None";

    /// <summary>Makes a variable of a kind that is only known at run time.</summary>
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
    private readonly T written = Zero;
    private T value = Zero;

    public Var() { }
    public Var(T value)
    {
        this.value = value;
        written = value;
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

    /// <summary>
    /// Changes a variable of a graph. A value that is written in an action stays, so that the action does the same at each visit.
    /// </summary>
    public void SetIfNamed(T value)
    {
        if (IsNamed) Value = value;
    }

    /// <summary>
    /// Gives a field back the value that is written in the action, if the action has changed it. A variable of a graph stays changed.
    /// </summary>
    public void PutBack()
    {
        if (!IsNamed) value = written;
    }

    /// <summary>Returns the value, or <paramref name="unbound"/> when the variable is bound to nothing.</summary>
    public T Or(T unbound) => Bound ? Value : unbound;

    /// <summary>
    /// Makes a variable with the present value, for work that goes on after the action. By then the graph may use its own variable for
    /// something else.
    /// </summary>
    public Var<T> Copy() => Bound ? new(Value) : new();

    public override Type Kind => typeof(T);
    public override object? Boxed { get => Value; set => Value = (T)Values.Convert(value, typeof(T))!; }

    public static implicit operator Var<T>(T value) => new(value);
}
