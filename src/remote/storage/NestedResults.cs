namespace Kelvo.ToolKit.Remote;

/// <summary>A list that an answer wraps with its length.</summary>
public interface INestedResults<T>
{
    string GetArrayField();
    string GetCountField();
    void SetArray(T[] array);
    void SetCount(uint count);
}

/// <summary>A record around a list, for readers of JSON that take no bare list.</summary>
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
