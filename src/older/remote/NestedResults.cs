namespace Kelvo.ToolKit.Remote;

/// <summary>A record that contains only a list, for JSON readers that cannot read a list by itself.</summary>
public sealed class Wrapper<T>
{
    public T[] array = [];
}

public sealed class NestedResults<T> : INestedResults<T>
{
    public uint count;
    public T[] results = [];

    public string GetArrayField() => nameof(results);
    public string GetCountField() => nameof(count);
    public void SetArray(T[] array) => results = array;
    public void SetCount(uint count) => this.count = count;
}
