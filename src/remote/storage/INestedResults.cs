namespace Kelvo.ToolKit.Remote;

/// <summary>A record that contains a list and its length.</summary>
public interface INestedResults<T>
{
    /// <summary>Gives the name of the field that holds the list.</summary>
    string GetArrayField();

    /// <summary>Gives the name of the field that holds the length.</summary>
    string GetCountField();

    void SetArray(T[] array);
    void SetCount(uint count);
}
