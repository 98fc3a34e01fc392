namespace Kelvo.Engine;

/// <summary>Puts a value into a variable.</summary>
public sealed class SetValue : RepeatableAction
{
    public Variable store = Variable.Nothing, value = Variable.Nothing;

    public override string? Check() => value.FaultAs(store.Kind);
    protected override void Work() => store.Boxed = value.Boxed;
}

/// <summary>
/// Starts from <see cref="left"/> and applies the operations that are given, in the order of the fields. Vectors are calculated part by
/// part. When <see cref="join"/> holds texts, they are added to the text of <see cref="left"/>, and nothing is calculated.
/// </summary>
public sealed class Calculate : RepeatableAction
{
    public Variable store = Variable.Nothing, left = Variable.Nothing;
    public Variable add = Variable.Nothing, subtract = Variable.Nothing, multiply = Variable.Nothing, divide = Variable.Nothing;
    public Variable remainder = Variable.Nothing, min = Variable.Nothing, max = Variable.Nothing;

    /// <summary>Parts of a vector to replace.</summary>
    public Var<float> x = new(), y = new(), z = new();

    /// <summary>The part of the result that is stored: all, x, y, z, or the vector's length.</summary>
    public VectorPart part;
    public List<Variable> join = [];

    protected override void Work()
    {
        if (join.Count > 0)
        {
            store.Boxed = (left.Bound ? left.ToString() : "") + string.Concat(join);
            return;
        }
        var value = Arithmetic.Read(left.Boxed);
        Apply(add, (a, b) => a + b);
        Apply(subtract, (a, b) => a - b);
        Apply(multiply, (a, b) => a * b);
        // A division by zero changes nothing.
        Apply(divide, (a, b) => b == 0 ? a : a / b);
        Apply(remainder, (a, b) => b == 0 ? a : a % b);
        // The smaller number is kept, so "min" is an upper limit. In the same way, "max" is a lower limit.
        Apply(min, Math.Min);
        Apply(max, Math.Max);
        if (x.Bound) value.x = x.Value;
        if (y.Bound) value.y = y.Value;
        if (z.Bound) value.z = z.Value;
        store.Boxed = Arithmetic.Write(value, part, store.Kind);

        void Apply(Variable right, Func<double, double, double> operation)
        {
            if (right.Bound) value = Arithmetic.Each(value, Arithmetic.Read(right.Boxed), operation);
        }
    }
}

public enum VectorPart { All, X, Y, Z, Length }

/// <summary>Compares numbers, texts, flags, vectors, colours or objects.</summary>
public sealed class Compare : RepeatableAction
{
    public Variable left = Variable.Nothing, right = Variable.Nothing;
    public Var<float> tolerance = 0f;
    public string? less, equal, greater;

    /// <summary>This event is sent for values that differ, unless a "less" or "greater" event was sent for them.</summary>
    public string? different;
    public Var<bool> storeEqual = new();

    public override string? Check() => storeEqual.Bound ? null : SendsNothing(less, equal, greater, different);

    protected override void Work()
    {
        var value = left.Boxed;
        // The order is null for two values that differ but are neither less nor greater, such as two objects.
        int? order = Arithmetic.Compare(value, right.BoxedLike(value), tolerance.Value);
        storeEqual.Value = order == 0;
        var sent = order switch { 0 => equal, < 0 => less, > 0 => greater, null => null };
        if (order != 0 && string.IsNullOrEmpty(sent)) sent = different;
        Send(sent);
    }
}
