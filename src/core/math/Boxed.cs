namespace Kelvo.ToolKit.Core;

/// <summary>A value that all holders of the box share.</summary>
public sealed class Boxed<T>(T v)
{
    public T Value = v;

    public Boxed() : this(default!) { }

    public static implicit operator Boxed<T>(T value) => new(value);

    public static explicit operator T(Boxed<T> box) => box.Value;
}
